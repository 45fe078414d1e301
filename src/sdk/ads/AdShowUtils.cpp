/*
 * Leaves preloading, model reloading and pausing without effect; `readSection` adds nothing to the
 * pages passed in.
 */
#include "sdk/ads/AdShowUtils.h"

namespace ad {

void AdShowUtils::preloadAllAdWithPageCheckFalse() {}

void AdShowUtils::reloadModel() {}

void AdShowUtils::onPause() {}

void AdShowUtils::readSection(const json11::Json& /*section*/, AdPages& /*pages*/) {}

void AdShowUtils::preloadAllAd() {}

}  // namespace ad
