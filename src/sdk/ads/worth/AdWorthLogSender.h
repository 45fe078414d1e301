#pragma once

#include <string>

namespace ad {

// The log of what ads earn. It keeps nothing but the player's last country.
struct AdWorthLogSender {
    static void onAdWorthCountryGot(const std::string& country);
};

}  // namespace ad
