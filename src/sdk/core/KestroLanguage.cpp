#include "sdk/core/KestroLanguage.h"

#include "engine/services/Device.h"
#include "sdk/core/ConsentTexts.h"

KestroLanguage* KestroLanguage::getInstance() {
    static auto* const only = new KestroLanguage;
    return only;
}

void KestroLanguage::init() {
    const int language = engine::Device::language();
    for (const auto& texts : consentTexts) {
        if (texts.language != language) continue;
        _privacyDes = texts.sentence;
        _privacyLink = texts.link;
        _privacyButton = texts.button;
    }
}
