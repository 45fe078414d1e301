#pragma once
// Changes the look of labels and control buttons: text, text size, pictures. A control button changes in all
// its states. Other nodes stay as they are.

#include <array>
#include <string>

#include "engine/base/Color.h"
#include "engine/base/Ref.h"

namespace engine {
class SpriteFrame;
}

namespace compo {

void setTitle(engine::Ref* target, const std::string& title, bool resize);
void setFontSize(engine::Ref* target, float size);

// Sets a control button's picture for each state. A state whose name is empty gets the normal picture. A
// state whose picture does not exist keeps its old picture.
void setBackground(engine::Ref* target, const std::string& normal, const std::string& highlighted,
                   const std::string& disabled, const std::string& selected);

// Returns the picture of this name, or null. The names "CompoButton::DebugButtonRed", "…Black", "…Grey" and
// "…Empty" give plain colours.
engine::SpriteFrame* getSpriteFrameU(const std::string& name);

using Pixels = std::array<engine::Color4, 4>;  // 2 × 2 pixels
void cacheImage(const std::string& name, const Pixels& pixels);

}  // namespace compo
