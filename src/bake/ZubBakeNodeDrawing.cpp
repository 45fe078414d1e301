// How a ZubBakeNode is drawn.
#include <algorithm>

#include "bake/CommandBuff.h"
#include "bake/ZubBakeNode.h"
#include "bake/ZubMixAnimationBakeModel.h"
#include "engine/drawing/SpriteFrame.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/drawing/TextureCache.h"
#include "engine/services/Log.h"

using namespace engine;

// ---- Pictures

void ZubBakeNode::setTexture(Texture* texture) {
    // Setting the same texture again must stop here, or the next step would take a texture that
    // stays in use out of the cache.
    if (texture == texture_) return;
    TextureCache::getInstance()->remove(texture_);
    texture_ = texture;
}

// The skin is kept by slot name, so it can be set before `playStates_` has any slot to mark.
// Clearing `vertsReady` makes the next `fillSlot` write all vertex data anew. A fade needs no
// mark, since `drawMixBake` works out the coordinates in each frame.
void ZubBakeNode::changeSlotTex(const std::string& slotName, const ZubSkinInfo& skin) {
    slotSkins_[slotName] = skin;
    for (BKAE_FRAME_PLAY& play : playStates_) {
        if (play.slotName == slotName) play.vertsReady = false;
    }
}

void ZubBakeNode::addBigTexMap(const std::string& name, Texture* texture) {
    log("%s", name.c_str());
    RefPtr<Texture>& kept = bigTextures_[name];
    if (kept) TextureCache::getInstance()->remove(kept);
    kept = texture;
}

void ZubBakeNode::removeBigTexMap(const std::string& name) {
    log("%s", name.c_str());
    const auto found = bigTextures_.find(name);
    if (found == bigTextures_.end()) return;
    // Has to come before `erase`, which destroys the reference that `found` leads to.
    TextureCache::getInstance()->remove(found->second);
    bigTextures_.erase(found);
}

// Returns the texture that the slot shows. `own` is the one that was recorded for it, or null.
Texture* ZubBakeNode::findTexture(const ZubSlotBakeModel& slot, Texture* own) const {
    const auto skin = slotSkins_.find(slot.getSlotName());
    if (skin != slotSkins_.end()) {
        // A skin comes first, then the texture of the node, then the recorded one. A skin whose
        // frame is not in the cache counts as no skin here.
        if (const SpriteFrame* frame = SpriteFrameCache::getInstance()->find(skin->second.frameName))
            return frame->getTexture();
    }
    return texture_ ? texture_.get() : own;
}

// ---- Vertices

void ZubBakeNode::fillSlot(ZubSlotBakeModel& slot, BKAE_FRAME_PLAY& play, Vec2 offset, Vertex* vertices) {
    static const ZubSkinInfo none;
    const auto skin = slotSkins_.find(slot.getSlotName());
    if (updateCalUV) play.vertsReady = false;
    slot.getTriangles(frameIndex_, play, offset, frameFraction_, vertices, true,
                      skin == slotSkins_.end() ? none : skin->second);
}

// Returns what each slot shows now. If this node follows another one, the vertices are not moved to it.
std::map<int, BKAE_FRAME_PLAY> ZubBakeNode::getPose() {
    std::map<int, BKAE_FRAME_PLAY> pose;
    for (const auto& [key, slot] : model_->getSlotArr()) {
        BKAE_FRAME_PLAY& play = pose[key];
        slot->initBKAE_FRAME_PLAY(play);
        // `getTriangles` writes through a bare pointer, so the buffer first gets room for the
        // largest mesh of the slot. `play.vertCount` is read only after the filling, to cut off
        // the vertices that this frame does not use.
        play.verts.resize(static_cast<size_t>(slot->getLargestVertCount()));
        fillSlot(*slot, play, {}, play.verts.data());
        play.verts.resize(static_cast<size_t>(play.vertCount));
        if (slot->getFrameSkip(frameIndex_)) play.hide();
    }
    return pose;
}

void ZubBakeNode::mergeTwoVert(Vertex* a, const Vertex* b, int count, Vec2 offset) const {
    if (count == 0) return;
    // The first pair of vertices decides for the whole slot: if their colours are equal, all
    // colours of `a` stay as they are.
    const bool colorsDiffer = a->color != b->color;
    const auto mix = [this](uint8_t from, uint8_t to) {
        return static_cast<uint8_t>(static_cast<float>(from) +
                                    static_cast<float>(to - from) * frameFraction_);
    };
    for (int i = 0; i < count; ++i) {
        Vec3& place = a[i].position;
        // `place.x` on the right is still the old value. With 10 in `a`, 20 in `b`, a fraction of
        // 0.25 and an offset of 3, the result is 10 + 3 + 2.5 = 15.5. The offset is added in full,
        // whatever the fraction.
        place.x += offset.x + (b[i].position.x - place.x) * frameFraction_;
        place.y += offset.y + (b[i].position.y - place.y) * frameFraction_;
        if (!colorsDiffer) continue;
        const Color4 from = a[i].color, to = b[i].color;
        a[i].color = {mix(from.r, to.r), mix(from.g, to.g), mix(from.b, to.b), mix(from.a, to.a)};
    }
}

// Returns what a slot's own colour becomes with the colour and opacity of this node.
Color4 ZubBakeNode::tint(Color4 own, BlendFunc blend) const {
    const Color3 shown = getDisplayedColor();
    const int opacity = getDisplayedOpacity();
    // The renderer multiplies colours by their opacity with this source factor only.
    const int strength = blend.src == BlendFunc::straight.src ? 255 : opacity;
    // Each division rounds down: a value of 200 with colour 128 and share 128 gives 200 * 128 /
    // 255 = 100, then 100 * 128 / 255 = 50.
    const auto mix = [](int value, int color, int share) {
        return static_cast<uint8_t>(value * color / 255 * share / 255);
    };
    return {mix(own.r, shown.r, strength), mix(own.g, shown.g, strength), mix(own.b, shown.b, strength),
            mix(own.a, 255, opacity)};
}

// ---- Drawing

void ZubBakeNode::draw(Renderer* renderer, const Mat4& transform, uint32_t flags) {
    if (selfDraw_) drawSelfFunc(renderer, transform, flags);
}

void ZubBakeNode::drawSelfFunc(Renderer* renderer, const Mat4& transform, uint32_t flags) {
    if (!model_) return;
    if (std::exchange(needFirstUpdate_, false)) {
        // All nodes share `isDrawing_`. Putting back the former value instead of false keeps it
        // true when this call happens inside the first update of another node.
        const bool before = std::exchange(isDrawing_, true);
        updateSelfFunc(0, false);
        isDrawing_ = before;
    }
    if (totalFrames_ < 1) return;
    if (model_->isMixAnimation()) {
        drawMixBake(renderer, transform, flags);
    } else {
        drawBake(renderer, transform, flags);
    }
}

Vec2 ZubBakeNode::getDrawOffset() const {
    return fatherNode_ ? fatherNode_->getFatherBoneOffset(fatherBoneName_) + disPos_ : Vec2();
}

Mat4 ZubBakeNode::getDrawTransform(Mat4 transform) const {
    if (flipX_) {
        // `transform` is a copy, so the caller's matrix keeps its direction. The draw methods pass
        // that one on to attached nodes, which therefore do not take over the flip.
        for (size_t i = 0; i < 4; ++i) transform.m[i] = -transform.m[i];
    }
    return transform;
}

// Draws the node that is attached to the slot, if there is one.
void ZubBakeNode::drawAttached(const BKAE_FRAME_PLAY& play, Renderer* renderer, const Mat4& transform,
                               uint32_t flags) {
    if (!play.hasAttachNode) return;
    const auto attached = attachNodes_.find(play.slotName);
    // The pointer is weak: the entry can outlive the attached node, and then nothing is drawn.
    if (attached != attachNodes_.end() && attached->second)
        attached->second->drawSelfFunc(renderer, transform, flags);
}

void ZubBakeNode::drawBake(Renderer* renderer, const Mat4& transform, uint32_t flags) {
    const Mat4 ownTransform = getDrawTransform(transform);
    const Vec2 offset = getDrawOffset();
    // `getSlotByDrawOrder` gives the order in which slots are drawn before a frame is reached. Once this
    // frame is reached, the order may change, so the next frame is asked about.
    const int orderFrame = frameFraction_ < 1 ? frameIndex_ : frameIndex_ + 1;
    for (int i = 0; i < model_->getSlotCount(); ++i) {
        ZubSlotBakeModel& slot = *model_->getSlotByDrawOrder(i, orderFrame);
        BKAE_FRAME_PLAY& play = playStates_[static_cast<size_t>(slot.getSlotIndex())];
        // Stands before the two tests below, so an attached node is drawn even in frames in which
        // its slot is not.
        drawAttached(play, renderer, transform, flags);
        if (!slot.slotShoudBeDrawSlot()) continue;
        if (slot.getFrameSkip(frameIndex_)) {
            slot.setFrameSkip(frameIndex_, play);
            continue;
        }
        std::vector<Vertex>& vertices = vertMap_[static_cast<size_t>(play.vertBufferIndex)];
        fillSlot(slot, play, offset, vertices.data());
        if (play.slotName == "slot_duihua") speechPos_ = offset;
        const Triangles triangles{vertices.data(), play.indices, play.vertCount, play.indexCount};
        const BlendFunc blend = slot.getBlendFunc(frameIndex_);
        const Color4 color = tint(play.color, blend);
        // The slot has one colour for the frame, so it is worked out once. It is written in every
        // frame, also when `vertsReady` holds, because the colour or opacity of the node may have
        // changed.
        for (Vertex& vertex : vertices) vertex.color = color;
        Texture* const texture = findTexture(slot, slot.getTexture(frameIndex_));
        CommandBuff::getInstance()->addCommand(renderer, getGlobalZOrder(), texture, getProgramState(), blend,
                                               triangles, ownTransform, flags);
    }
}

void ZubBakeNode::drawMixBake(Renderer* renderer, const Mat4& transform, uint32_t flags) {
    auto* const mix = static_cast<ZubMixAnimationBakeModel*>(model_.get());
    const Mat4 ownTransform = getDrawTransform(transform);
    const Vec2 offset = getDrawOffset();
    for (const int key : mix->getMixBakeFrameArrAllKey()) {
        drawAttached(playStates_[static_cast<size_t>(key)], renderer, transform, flags);
        const Triangles triangles = mix->getTriangles(key, currentFrame_);
        // The offset and the tint go straight into the vertices that `getTriangles` points to. It
        // has to write them anew for each draw, or both would add up from frame to frame.
        for (int i = 0; i < triangles.vertexCount; ++i) {
            Vertex& vertex = triangles.vertices[i];
            vertex.position.x += offset.x;
            vertex.position.y += offset.y;
            vertex.color = tint(vertex.color, mix->getBlendFunc(key));
        }

        // Slot names and skin coordinates come from the animation that is being faded in, so it
        // must hold a slot for each key of the fade.
        const ZubSlotBakeModel& slot = *mix->getNextAnimation()->findSlotFromKey(key);
        const auto skin = slotSkins_.find(slot.getSlotName());
        if (triangles.vertexCount > 0 && skin != slotSkins_.end() && !skin->second.frameName.empty()) {
            const std::vector<Vec2> coordinates = calUV(slot.getUvArray().front(), skin->second);
            // Mesh and skin may differ in size. With 4 coordinates and 6 vertices, the last 2
            // vertices keep their own coordinates.
            const size_t count = std::min(coordinates.size(), static_cast<size_t>(triangles.vertexCount));
            for (size_t i = 0; i < count; ++i) triangles.vertices[i].texCoord = coordinates[i];
        }
        Texture* const texture = findTexture(slot, mix->getTexture(key));
        CommandBuff::getInstance()->addCommand(renderer, getGlobalZOrder(), texture, getProgramState(),
                                               mix->getBlendFunc(key), triangles, ownTransform, flags);
    }
}
