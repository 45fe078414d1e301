/*
 * Centres the button's anchor point and passes its preferred size on as its content size.
 */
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
