/*
 * Applies one look or one title to several states of a button, so that it does not change when the
 * state does. The frame name is looked up once and the result shared by the three background
 * states.
 */
#include "ui/qj/button.h"

#include "engine/drawing/SpriteFrame.h"
#include "engine/labels/Label.h"
#include "ui/qj/sprite.h"

using namespace engine;

namespace qj::button {

void setControlButtonImgName(ControlButton* button, const std::string& frame) {
    SpriteFrame* const found = sprite::getSpriteFrameU(frame);
    setControlButtonImg(button, found, found, found);
}

void setControlButtonImg(ControlButton* button, SpriteFrame* normal, SpriteFrame* highlighted,
                         SpriteFrame* disabled) {
    button->setBackgroundSpriteFrameForState(normal, Control::Normal);
    button->setBackgroundSpriteFrameForState(highlighted, Control::Highlighted);
    button->setBackgroundSpriteFrameForState(disabled, Control::Disabled);
}

void unifyTitle(ControlButton* button, const std::string& title, bool fit) {
    for (const auto state : {Control::Disabled, Control::Highlighted, Control::Normal, Control::Selected}) {
        button->setTitleForState(title, state);
    }
    // Measured after the titles are set, so the size follows the new text: a title of 100 by 20
    // gives 120 by 24.
    const Label* const label = button->getTitleLabel();
    if (fit && label) button->setPreferredSize(label->getContentSize() * 1.2f);
}

}  // namespace qj::button
