#include "sdk/ads/worth/AdWorthLogSender.h"

#include "engine/files/UserStore.h"

namespace ad {

void AdWorthLogSender::onAdWorthCountryGot(const std::string& country) {
    constexpr char countryKey[] = "adwls_w12";
    engine::UserStore& store = *engine::UserStore::getInstance();
    if (country.empty() || store.getText(countryKey) != country) store.setText(countryKey, country);
}

}  // namespace ad
