#include "engine_ext/EXControlButton.h"

using engine::Control;

bool EXControlButton::init() {
    if (!Control::init()) return false;
    setAnchorPoint({0.5f, 0.5f});
    return true;
}

void EXControlButton::setPreferredSize(engine::Size size) {
    preferredSize_ = size;
    setContentSize(size);
}

void EXControlButton::setEnabled(bool enabled) {
    Control::setEnabled(enabled);
    zoom();
}

void EXControlButton::setSelected(bool selected) {
    Control::setSelected(selected);
    zoom();
}

void EXControlButton::setHighlighted(bool highlighted) {
    Control::setHighlighted(highlighted);
    zoom();
}

void EXControlButton::zoom() {
    zoom_.show(this, zoomOnTouchDown_ && getState() == Highlighted ? scaleRatio_ : 1);
}

void EXControlButton::onExit() {
    Control::onExit();
    zoom_.finish(this);
}
