#pragma once
// Pictures by name: a sprite frame's, else an image file's.

#include <string>

#include "engine/base/Color.h"
#include "engine/drawing/Sprite.h"

namespace qj::sprite {

engine::SpriteFrame* getSpriteFrameU(const std::string& name);  // or null
engine::Sprite* getSpriteU(const std::string& name);
bool setSpriteU(engine::Sprite* sprite, const std::string& name);  // false, and no change, without a picture
void spSetColor4b(engine::Sprite* sprite, engine::Color4 color);   // alpha is the opacity

}  // namespace qj::sprite
