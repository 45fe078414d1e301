#pragma once

#include <string>

namespace engine {

// The phone's language, its vibration motor and its browser.
class Device {
public:
    // Returns the ISO code of the player's language in lower case, such as "en". A few codes have three
    // letters.
    static std::string languageCode();

    // Returns the number of the player's language in the list of consent texts; 0 for English and for
    // languages without a text of their own.
    static int language();

    // Makes the phone vibrate; the phone decides what the two numbers mean. Does nothing until
    // `setVibrationEnabled(true)` is called.
    static void vibrate(int first, int second);
    static void setVibrationEnabled(bool enabled);

    // Shows a web page. Returns false when the phone could not show it.
    static bool openURL(const std::string& address);
};

}  // namespace engine
