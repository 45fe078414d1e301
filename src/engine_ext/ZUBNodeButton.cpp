#include "engine_ext/ZUBNodeButton.h"

namespace lumora {

// The sounds come first: whoever hears of the touch may take the button off.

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
