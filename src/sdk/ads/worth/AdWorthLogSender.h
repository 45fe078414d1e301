#pragma once

#include <string>

namespace ad {

// The log of what ads earn. It only stores the player's last country.
struct AdWorthLogSender {
    static void onAdWorthCountryGot(const std::string& country);
};

}  // namespace ad
