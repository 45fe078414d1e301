/*
 * Writes the given country to the store, unless the same non-empty text is already kept there.
 */
#include "sdk/ads/worth/AdWorthLogSender.h"

#include "sdk/core/Parts.h"

namespace ad {

void AdWorthLogSender::onAdWorthCountryGot(const std::string& country) {
    constexpr char countryKey[] = "adwls_w12";
    if (country.empty() || store().getText(countryKey) != country) store().setText(countryKey, country);
}

}  // namespace ad
