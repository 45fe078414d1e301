#pragma once

#include <string>

namespace ad {

// Stores the player's country whenever it is found.
struct AdWorthLogSender {
    static void onAdWorthCountryGot(const std::string& country);
};

}  // namespace ad
