#pragma once
// Changes the look of buttons and labels: text, text size, pictures. The target is a label, or a control
// button, which changes in all its states. Other targets stay as they are.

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

// Sets the pictures of a control button for its states. For an empty name, the normal picture is used. If a
// picture is missing, its state keeps the old one.
void setBackground(engine::Ref* target, const std::string& normal, const std::string& highlighted,
                   const std::string& disabled, const std::string& selected);

// Returns the picture of this name, or null. The names "CompoButton::DebugButtonRed", "…Black", "…Grey" and
// "…Empty" give plain colours.
engine::SpriteFrame* getSpriteFrameU(const std::string& name);

using Pixels = std::array<engine::Color4, 4>;  // 2 × 2 pixels
void cacheImage(const std::string& name, const Pixels& pixels);

}  // namespace compo
