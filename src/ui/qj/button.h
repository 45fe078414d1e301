#pragma once
// Sets the pictures and titles of a button for its states.

#include <string>

#include "engine/widgets/ControlButton.h"

namespace qj::button {

void setControlButtonImgName(engine::ControlButton* button, const std::string& frame);
void setControlButtonImg(engine::ControlButton* button, engine::SpriteFrame* normal,
                         engine::SpriteFrame* highlighted, engine::SpriteFrame* disabled);

// Sets the title for all states. With `fit` the button becomes a little larger than its title.
void unifyTitle(engine::ControlButton* button, const std::string& title, bool fit);

}  // namespace qj::button
