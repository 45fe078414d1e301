/*
 * Turns a picture into a textured quad for the renderer. Files, textures and frame names are all
 * resolved to a frame, from which `setSpriteFrame` takes content size and default blend function.
 * Changes of frame, mirroring or colour only mark the quad as dirty, and `draw` rebuilds it once,
 * however many there were. `draw` then fills the sprite's own command and adds it to the renderer
 * by pointer. An enabled material swaps its program state in just before that.
 */
#include "engine/drawing/Sprite.h"

#include <utility>

#include "engine/drawing/Renderer.h"
#include "engine/drawing/SpriteBatchNode.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/drawing/TextureCache.h"
#include "engine/files/FileUtils.h"
#include "engine/scene/Director.h"

namespace engine {

Sprite* Sprite::createWithFrameName(const std::string& name) {
    return create(SpriteFrameCache::getInstance()->findOrLoad(name));
}

Sprite::Sprite() {
    setAnchorPoint({0.5f, 0.5f});
}

bool Sprite::init() {
    return true;
}

bool Sprite::init(const std::string& file) {
    return init(TextureCache::getInstance()->load(file));
}

bool Sprite::init(Texture* texture) {
    setTexture(texture);
    // With a null texture the result is false, but a picture from an earlier call stays.
    return texture;
}

bool Sprite::init(SpriteFrame* frame) {
    setSpriteFrame(frame);
    return frame;
}

// ---- Picture

void Sprite::setSpriteFrame(const std::string& name) {
    setSpriteFrame(SpriteFrameCache::getInstance()->findOrLoad(name));
}

void Sprite::setSpriteFrame(SpriteFrame* frame) {
    if (!frame) return;
    const Texture* before = getTexture();
    holdFrame(frame);
    // Frames of one sheet share a texture, so stepping through them keeps the blend function and
    // opacity setting that a caller has chosen.
    if (getTexture() != before) takeDefaultBlendFunc();
    setContentSize(frame->getOriginalSize());
    quadDirty_ = true;
}

void Sprite::setTexture(const std::string& file) {
    setTexture(TextureCache::getInstance()->load(file));
}

void Sprite::setTexture(Texture* texture) {
    setSpriteFrame(SpriteFrame::create(texture));
}

void Sprite::holdFrame(SpriteFrame* frame) {
    if (frame == frame_) return;
    frame_ = frame;
    // Keeps the material's texture parameters in step with the frame. `setCustomMaterial` does the
    // same, so frame and material may be set in either order.
    if (material_ && frame) material_->setParamsTexture(frame);
}

// Takes the blend function that suits the texture, unless a caller has set a special one.
void Sprite::takeDefaultBlendFunc() {
    // A special blend function also protects the opacity setting below from being changed.
    if (blend_ != BlendFunc::premultiplied && blend_ != BlendFunc::straight) return;
    const bool premultiplied = getTexture()->hasPremultipliedAlpha();
    blend_ = premultiplied ? BlendFunc::premultiplied : BlendFunc::straight;
    setOpacityModifyRGB(premultiplied);
}

void Sprite::setFlippedX(bool flipped) {
    flippedX_ = flipped;
    quadDirty_ = true;
}

void Sprite::setFlippedY(bool flipped) {
    flippedY_ = flipped;
    quadDirty_ = true;
}

void Sprite::setOpacityModifyRGB(bool modify) {
    opacityModifiesColor_ = modify;
    quadDirty_ = true;
}

void Sprite::updateColor() {
    quadDirty_ = true;
}

bool Sprite::isDrawnInBatch() const {
    return dynamic_cast<const SpriteBatchNode*>(getParent());
}

// ---- Program and material

GLProgramState* Sprite::getProgramState() const {
    GLProgramState* own = Node::getProgramState();
    return own ? own : GLProgramState::getStock();
}

void Sprite::setCustomMaterial(SpriteMaterial* material) {
    if (material == material_) return;
    material_ = material;
    if (material_ && frame_) material_->setParamsTexture(frame_);
}

void Sprite::setCustomMaterial(const std::string& name) {
    if (!FileUtils::getInstance()->fileExists(name)) {
        // The sprite's own program state comes back at the next `stepMaterial`, not here.
        material_.reset();
    } else if (SpriteMaterial* material = SpriteMaterial::load(name)) {
        setCustomMaterial(material);
    }
}

void Sprite::stepMaterial(bool takeBlendFunc) {
    if (!material_ || !materialEnabled_) {
        // Hands the state back once. Later calls find `ownProgramState_` empty and leave the
        // program state alone.
        if (ownProgramState_) setProgramState(ownProgramState_);
        ownProgramState_.reset();
        return;
    }
    const float seconds = Director::getInstance()->getDeltaTime();
    for (const Technique* technique : material_->getTechniques()) {
        for (const Pass* pass : technique->getPasses()) {
            if (GLProgramState* state = pass->getProgramState()) {
                // Saved only before the first switch. Otherwise a second pass would store the
                // first pass's state as the sprite's own. If several passes have a state, the last
                // one stays set.
                if (!ownProgramState_) ownProgramState_ = getProgramState();
                setProgramState(state);
                if (takeBlendFunc && material_->useBlendFunc()) setBlendFunc(material_->getBlendFunc());
            }
            material_->updateUniformTime(seconds);
        }
    }
}

// ---- Vertices

void Sprite::updateExpandVecWithRect(Vec2 low, Vec2 high, bool flipX, bool flipY, float shade) {
    // Swapping the ends reverses the direction: with u from 0 to 1, a flip gives the left corners
    // 1 and the right ones 0.
    if (flipX) std::swap(low.x, high.x);
    if (flipY) std::swap(low.y, high.y);
    const auto set = [shade](Vertex& corner, float u, float v) {
        corner.extra[0] = u;
        corner.extra[1] = v;
        corner.extra[2] = shade;
        corner.extra[3] = 0;
    };
    set(quad_.topLeft, low.x, low.y);
    set(quad_.bottomLeft, low.x, high.y);
    set(quad_.topRight, high.x, low.y);
    set(quad_.bottomRight, high.x, high.y);
}

void Sprite::updateQuad() {
    quadDirty_ = false;
    const Rect picture = frame_->getTrimmedRect();
    const Size box = frame_->getOriginalSize();
    // Mirrors the trimmed picture within the untrimmed box, so its transparent border changes
    // sides. In a box 100 wide, a picture from 10 to 40 moves to 60 to 90.
    const float left = flippedX_ ? box.width - picture.getMaxX() : picture.getMinX();
    const float bottom = flippedY_ ? box.height - picture.getMaxY() : picture.getMinY();

    Color4 color(getDisplayedColor(), getDisplayedOpacity());
    if (opacityModifiesColor_) color = color.premultiplied();
    const auto set = [&](Vertex& corner, float x, float y) {
        corner.position = {left + x * picture.size.width, bottom + y * picture.size.height, 0};
        corner.color = color;
        // The corners keep their places and only the texture coordinates are mirrored: when
        // flipped in x, the left corners show the picture's right edge.
        corner.texCoord = frame_->getTexCoord({flippedX_ ? 1 - x : x, flippedY_ ? 1 - y : y});
    };
    set(quad_.topLeft, 0, 1);
    set(quad_.bottomLeft, 0, 0);
    set(quad_.topRight, 1, 1);
    set(quad_.bottomRight, 1, 0);
}

void Sprite::draw(Renderer* renderer, const Mat4& transform, uint32_t flags) {
    // The texture test comes first, because without a frame there is no size to ask for.
    if (!getTexture() || !renderer->isVisible(frame_->getOriginalSize(), transform)) return;
    // Must precede `command_.init`, which reads the program state and blend function set here. As
    // invisible sprites have already returned, their material's time stands still.
    stepMaterial();
    if (quadDirty_) updateQuad();
    // Two triangles share corners 1 and 2, so four vertices serve six indices.
    static uint16_t indices[] = {0, 1, 2, 3, 2, 1};
    command_.init(getGlobalZOrder(), getTexture(), getProgramState(), blend_, {&quad_.topLeft, indices, 4, 6},
                  transform, flags);
    renderer->addCommand(&command_);
}

}  // namespace engine
