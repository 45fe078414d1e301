#pragma once
// The texts with which the game asks for consent to its privacy policy.

#include <string>

class KestroLanguage {
public:
    static KestroLanguage* getInstance();  // the first call puts the texts into the device's language

    void init();

    inline static std::string _privacyDes =
        "To continue, you need to confirm that you have read and agree to our Privacy Policy";
    inline static std::string _privacyLink = "Privacy Policy";
    inline static std::string _privacyButton = "Accept";

private:
    KestroLanguage() { init(); }
};
