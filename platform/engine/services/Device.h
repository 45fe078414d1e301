#pragma once
// The phone's language, its vibration motor and its browser.

#include <string>

namespace engine {

class Device {
public:
    // ISO code in lower case, two letters for nearly all.
    static std::string languageCode();

    // The same as the number that the consent texts go by; 0 is English and all that have none of their own.
    static int language();

    // Hands both numbers on to the phone. Ignored until vibration is switched on.
    static void vibrate(int first, int second);
    static void setVibrationEnabled(bool enabled);

    // Shows a web page. False when the phone did not.
    static bool openURL(const std::string& address);
};

}  // namespace engine
