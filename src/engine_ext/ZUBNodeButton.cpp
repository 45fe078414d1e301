#include "engine_ext/ZUBNodeButton.h"

namespace lumora {

// ---- Touches. The sound is played first, because listeners of the touch may remove the button.

bool ZUBNodeButton::onTouchBegan(engine::Touch* touch, engine::Event* event) {
    if (!claimsTouch(touch)) return false;
    touchDownSound_.play();
    return EXControlButton::onTouchBegan(touch, event);
}

void ZUBNodeButton::onTouchEnded(engine::Touch* touch, engine::Event* event) {
    if (isTouchInside(touch)) touchUpInsideSound_.play();
    EXControlButton::onTouchEnded(touch, event);
}

void ZUBNodeButton::Sound::play() const {
    if (event.empty() || bank.empty()) return;
    zubprotocol::ZubAudio::getInstance()->playAudio(event, bank, flag, params);
}

}  // namespace lumora
