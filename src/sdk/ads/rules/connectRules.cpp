/*
 * Fills the rule callbacks held by AdServices with lambdas that pass their arguments on to AdRule,
 * so callers can ask the rules through AdServices alone.
 */
#include "sdk/ads/rules/connectRules.h"

#include "sdk/ads/AdServices.h"
#include "sdk/ads/rules/AdRule.h"

namespace ad {

void connectRules() {
    using Text = const std::string&;

    auto& ads = AdServices::connected().rules;
    // The lambdas fetch AdRule when they are called, so connecting does not construct it.
    ads.updateGroup = [] { AdRule::getInstance()->updateGroup(); };
    ads.getBoundPrice = [](AdShowType showType, AdType adType, Text adId) {
        return AdRule::getInstance()->getBoundPrice(showType, adType, adId);
    };
    ads.adShowTypeStopShow = [](AdShowType showType) {
        return AdRule::getInstance()->adShowTypeStopShow(showType);
    };
    ads.stopPreload = [](AdShowType showType, AdType adType, Text adId) {
        return AdRule::getInstance()->stopPreload(showType, adType, adId);
    };
}

}  // namespace ad
