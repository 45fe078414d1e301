#pragma once

#include <string>

#include "sdk/core/ConsentTexts.h"

// The texts with which the game asks for consent to its privacy policy.
class KestroLanguage {
public:
    static KestroLanguage* getInstance();  // the first call chooses the texts in the device's language

    void init();

    inline static std::string _privacyDes = consentTexts[0].sentence;
    inline static std::string _privacyLink = consentTexts[0].link;
    inline static std::string _privacyButton = consentTexts[0].button;

private:
    KestroLanguage() { init(); }
};
