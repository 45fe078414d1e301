#pragma once
// Finds pictures by name. The name is that of a sprite frame, or else of an image file.

#include <string>

#include "engine/base/Color.h"
#include "engine/drawing/Sprite.h"

namespace qj::sprite {

engine::SpriteFrame* getSpriteFrameU(const std::string& name);  // the picture, or null if there is none
engine::Sprite* getSpriteU(const std::string& name);
// Changes the sprite's picture. Returns false and changes nothing when there is no picture of this name.
bool setSpriteU(engine::Sprite* sprite, const std::string& name);
// Sets the sprite's colour, and its opacity to the colour's alpha.
void spSetColor4b(engine::Sprite* sprite, engine::Color4 color);

}  // namespace qj::sprite
