#include "ui/qj/sprite.h"

#include "engine/drawing/SpriteFrameCache.h"
#include "engine/drawing/TextureCache.h"

using namespace engine;

namespace qj::sprite {

SpriteFrame* getSpriteFrameU(const std::string& name) {
    SpriteFrame* const frame = SpriteFrameCache::getInstance()->find(name);
    return frame ? frame : SpriteFrame::create(TextureCache::getInstance()->load(name));
}

Sprite* getSpriteU(const std::string& name) {
    SpriteFrame* const frame = SpriteFrameCache::getInstance()->find(name);
    return frame ? Sprite::create(frame) : Sprite::create(name);
}

bool setSpriteU(Sprite* sprite, const std::string& name) {
    SpriteFrame* const frame = getSpriteFrameU(name);
    if (frame) sprite->setSpriteFrame(frame);
    return frame;
}

void spSetColor4b(Sprite* sprite, Color4 color) {
    sprite->setColor({color.r, color.g, color.b});
    sprite->setOpacity(color.a);
}

}  // namespace qj::sprite
