/*
 * Ties the property names of a scene file to setters of sprites, nine-slice sprites and progress
 * timers. A loader first creates its node, then the values read from the file go through the
 * entries of its table, as a method pointer or a small lambda. The tables are function-local
 * statics: the first call builds them, and later calls return the same object. Building one asks
 * the base loader for its table first, so a frame action sprite leads through SpriteLoader to
 * NodeLoader.
 */
#include "lumora/reader/SpriteLoader.h"

#include "engine/drawing/NineSliceSprite.h"
#include "engine/widgets/ProgressTimer.h"

using namespace engine;

namespace lumora {

const PropertyTable& SpriteLoader::getProperties() const {
    using namespace kinds;
    static const PropertyTable table(
        {
            {spriteFrame, "displayFrame",
             [](Sprite& sprite, SpriteFrame* frame) { sprite.setSpriteFrame(frame); }},
            {flip, "flip",
             [](Sprite& sprite, lumora::Flip flip) {
                 // The two axes are set separately, so a false value also undoes an earlier flip
                 // on that axis.
                 sprite.setFlippedX(flip.x);
                 sprite.setFlippedY(flip.y);
             }},
            {blendFunc, "blendFunc", &Sprite::setBlendFunc},
            {check, "useMaterial", &Sprite::setMaterialEnable},
            {materialBall, "materialBall",
             [](Sprite& sprite, const lumora::MaterialBall& ball) {
                 // The path must be set before the material is fetched, because the parameters
                 // below go to the material that the sprite holds after this call. Without a
                 // material they are dropped.
                 sprite.setCustomMaterial(ball.materialBallPath);
                 SpriteMaterial* const material = sprite.getCustomMaterial();
                 if (!material) return;
                 for (const auto& [name, value] : ball.params) material->setParamFloat(name, value);
             }},
        },
        &NodeLoader::getProperties());
    return table;
}

const PropertyTable& WqFrameActionSpriteLoader::getProperties() const {
    using namespace kinds;
    static const PropertyTable table(
        {
            {string, "frameNamePrefix", &WqFrameActionSprite::setFrameNamePrefix},
            {byte, "frameIndex", &WqFrameActionSprite::setFrameIndex},
        },
        &SpriteLoader::getProperties());
    return table;
}

const PropertyTable& TiledPolygonSpriteLoader::getProperties() const {
    static const PropertyTable table(
        {{kinds::pbVertsFile, "pbVertsFile", &TiledPolygonSprite::setPbvertsFile}},
        &SpriteLoader::getProperties());
    return table;
}

Node* Scale9SpriteLoader::createNode(Node* /*parent*/, ZUBReader* /*reader*/) {
    NineSliceSprite* sprite = NineSliceSprite::create();
    // This is the starting anchor point. It is set before the properties of the file are parsed.
    if (sprite) sprite->setAnchorPoint({0, 0});
    return sprite;
}

const PropertyTable& Scale9SpriteLoader::getProperties() const {
    using namespace kinds;
    // This table builds on NodeLoader, not on SpriteLoader. "blendFunc" and "contentSize" are
    // listed without a setter, so these two entries change nothing on the sprite.
    static const PropertyTable table(
        {
            {spriteFrame, "spriteFrame", &NineSliceSprite::setSpriteFrame},
            {blendFunc, "blendFunc"},
            {size, "contentSize"},
            {size, "preferedSize", &NineSliceSprite::setPreferredSize},
            {number, "insetLeft", &NineSliceSprite::setInsetLeft},
            {number, "insetTop", &NineSliceSprite::setInsetTop},
            {number, "insetRight", &NineSliceSprite::setInsetRight},
            {number, "insetBottom", &NineSliceSprite::setInsetBottom},
        },
        &NodeLoader::getProperties());
    return table;
}

Node* ProgressTimerLoader::createNode(Node* /*parent*/, ZUBReader* /*reader*/) {
    // The timer starts with an empty sprite, which "displayFrame" replaces once the file supplies
    // a frame.
    return ProgressTimer::create(Sprite::create());
}

const PropertyTable& ProgressTimerLoader::getProperties() const {
    using namespace kinds;
    static const PropertyTable table(
        {
            {integerLabeled, "type",
             [](ProgressTimer& timer, int type) {
                 // Other numbers are ignored before the cast: a type of 2 leaves the timer's type
                 // as it was.
                 if (type == 0 || type == 1) timer.setType(static_cast<ProgressTimer::Type>(type));
             }},
            {point, "midpoint", &ProgressTimer::setMidpoint},
            {point, "barChangeRate", &ProgressTimer::setBarChangeRate},
            {number, "percentage", &ProgressTimer::setPercentage},
            {spriteFrame, "displayFrame",
             [](ProgressTimer& timer, SpriteFrame* frame) {
                 // A null frame keeps the sprite that the timer already has.
                 if (frame) timer.setSprite(Sprite::create(frame));
             }},
        },
        &NodeLoader::getProperties());
    return table;
}

}  // namespace lumora
