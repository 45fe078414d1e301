#include "engine_ext/ZUBNodeButton.h"

namespace lumora {

bool ZUBNodeButton::init() {
    if (!Control::init()) return false;
    setAnchorPoint({0.5f, 0.5f});
    return true;
}

void ZUBNodeButton::setPreferredSize(engine::Size size) {
    preferredSize_ = size;
    setContentSize(size);
}

void ZUBNodeButton::setEnabled(bool enabled) {
    Control::setEnabled(enabled);
    zoom();
}

void ZUBNodeButton::setSelected(bool selected) {
    Control::setSelected(selected);
    zoom();
}

void ZUBNodeButton::setHighlighted(bool highlighted) {
    Control::setHighlighted(highlighted);
    zoom();
}

void ZUBNodeButton::zoom() {
    zoom_.show(this, zoomOnTouchDown_ && getState() == Highlighted ? scaleRatio_ : 1);
}

void ZUBNodeButton::onExit() {
    Control::onExit();
    zoom_.finish(this);
}

void ZUBNodeButton::sendEvent(EventType event) {
    if (event == TouchDown) touchDownSound_.play();
    if (event == TouchUpInside) touchUpInsideSound_.play();
    Control::sendEvent(event);
}

void ZUBNodeButton::Sound::play() const {
    if (event.empty() || bank.empty()) return;
    zubprotocol::ZubAudio::getInstance()->playAudio(event, bank, flag, params);
}

}  // namespace lumora
