#include "ui/qj/sprite.h"

#include "engine/drawing/LogOnce.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/drawing/TextureCache.h"

using namespace engine;

namespace qj::sprite {

// Does not return the substitute that the texture cache has for missing pictures: a node then keeps the
// picture that it shows.
SpriteFrame* getSpriteFrameU(const std::string& name) {
    if (SpriteFrame* const frame = SpriteFrameCache::getInstance()->find(name)) return frame;
    Texture* const file = TextureCache::getInstance()->loadOwn(name);
    if (!file) logOnce("There is no picture " + name);
    return SpriteFrame::create(file);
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
