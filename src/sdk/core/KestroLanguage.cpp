#include "sdk/core/KestroLanguage.h"

#include "engine/services/Device.h"

KestroLanguage* KestroLanguage::getInstance() {
    static auto* const only = new KestroLanguage;
    return only;
}

void KestroLanguage::init() {
    const int language = engine::Device::language();
    const auto* texts = &consentTexts[0];
    for (const auto& own : consentTexts) {
        if (own.language == language) texts = &own;
    }
    _privacyDes = texts->sentence;
    _privacyLink = texts->link;
    _privacyButton = texts->button;
}
