#include "bake/ZubSlotBakeModel.h"

#include <algorithm>

using engine::Vec2;
using engine::Vertex;

void ZubSlotBakeModel::initBakeFrameInfos() {
    frameInfos_.clear();
    frameInfos_.reserve(frameChangeArr_.size());
    BakeFrameInfo info;
    for (const uint8_t changes : frameChangeArr_) {
        const auto count = [changes](BakeChange change) { return (changes & change) != 0; };
        info.textureIndex += count(BAKE_CHANGE_TEXTURE);
        info.blendFuncIndex += count(BAKE_CHANGE_BLEND);
        info.colorIndex += count(BAKE_CHANGE_COLOR);
        info.alphaIndex += count(BAKE_CHANGE_ALPHA);
        info.uvIndex += count(BAKE_CHANGE_UV);
        info.indicesIndex += count(BAKE_CHANGE_INDICES);
        info.posIndex += count(BAKE_CHANGE_POS);
        info.skipCount += count(BAKE_CHANGE_SKIP);
        frameInfos_.push_back(info);
    }
}

const BakeFrameInfo& ZubSlotBakeModel::getInfo(int frame) const {
    static const BakeFrameInfo first;
    if (frameInfos_.empty()) return first;
    return frameInfos_[static_cast<size_t>(std::clamp(frame, 1, getFrameCount()) - 1)];
}

int ZubSlotBakeModel::getVertCount() const {
    return posArray_.empty() ? 0 : static_cast<int>(posArray_.front().size());
}

int ZubSlotBakeModel::getLargestVertCount() const {
    size_t largest = 0;
    for (const Places& places : posArray_) largest = std::max(largest, places.size());
    return static_cast<int>(largest);
}

// ---- The values of a frame

void ZubSlotBakeModel::initBKAE_FRAME_PLAY(BKAE_FRAME_PLAY& play) const {
    play = BKAE_FRAME_PLAY();
    play.slotName = slotName_;
    if (!colorArray_.empty()) play.color = engine::Color4(colorArray_.front());
    if (!alphaArray_.empty()) play.color.a = alphaArray_.front();
}

bool ZubSlotBakeModel::getFrameSkip(int frame) const {
    if (frameChangeArr_.empty()) return true;
    return frameChangeArr_[static_cast<size_t>(std::clamp(frame, 1, getFrameCount()) - 1)] & BAKE_CHANGE_SKIP;
}

void ZubSlotBakeModel::setFrameSkip(int frame, BKAE_FRAME_PLAY& play) const {
    if (getFrameSkip(frame)) play.skipCount = std::min(play.skipCount + 1, std::max(getFrameCount() - 1, 0));
}

bool ZubSlotBakeModel::isUVChange(int frame) const {
    return frame > 1 && uvArray_.size() != 1 && getInfo(frame).uvIndex != getInfo(frame - 1).uvIndex;
}

engine::Texture* ZubSlotBakeModel::getTexture(int frame) const {
    if (textureArray_.empty()) return nullptr;
    // A slot from a file may have been given fewer textures than were recorded.
    const auto index = static_cast<size_t>(getInfo(frame).textureIndex);
    return textureArray_[std::min(index, textureArray_.size() - 1)];
}

engine::BlendFunc ZubSlotBakeModel::getBlendFunc(int frame) const {
    return blendFuncArray_.empty() ? engine::BlendFunc()
                                   : blendFuncArray_[static_cast<size_t>(getInfo(frame).blendFuncIndex)];
}

void ZubSlotBakeModel::getTriangles(int frame, BKAE_FRAME_PLAY& play) {
    play.verts.resize(static_cast<size_t>(getLargestVertCount()));
    getTriangles(frame, play, {}, 0, play.verts.data(), false, {});
}

void ZubSlotBakeModel::getTriangles(int frame, BKAE_FRAME_PLAY& play, Vec2 offset, float mix,
                                    Vertex* vertices, bool interpolate, const ZubSkinInfo& skin) {
    if (posArray_.empty()) {
        play.vertCount = play.indexCount = 0;
        return;
    }
    const BakeFrameInfo& info = getInfo(frame);
    const Places& places = posArray_[static_cast<size_t>(info.posIndex)];
    const size_t count = places.size();
    // When the number of vertices has changed, some may have no colour and texture coordinates yet.
    if (play.vertCount != static_cast<int>(count)) play.vertsReady = false;
    play.vertCount = static_cast<int>(count);

    // A slot that was hidden in the frame before does not come from where it was last seen.
    const bool onTheWay = interpolate && mix != 0 && frame > 1 && !getFrameSkip(frame - 1);
    const Places& before = onTheWay ? posArray_[static_cast<size_t>(getInfo(frame - 1).posIndex)] : places;
    for (size_t i = 0; i < count; ++i) {
        Vec2 place(places[i].x, places[i].y);
        if (i < before.size()) {
            const Vec2 from(before[i].x, before[i].y);
            place = from + (place - from) * mix;
        }
        vertices[i].position.x = offset.x + place.x;
        vertices[i].position.y = offset.y + place.y;
    }

    // Texture coordinates, indices and colours are written again only when they may have changed.
    if (!play.vertsReady || uvArray_.size() > 1) {
        const Coordinates& own = uvArray_[static_cast<size_t>(info.uvIndex)];
        const Coordinates skinned = skin.frameName.empty() ? Coordinates() : calUV(own, skin);
        const Coordinates& shown = skin.frameName.empty() ? own : skinned;
        for (size_t i = 0; i < count; ++i) vertices[i].texCoord = shown[i];
    }
    if (!play.vertsReady || indicesArray_.size() > 1) {
        Indices& indices = indicesArray_[static_cast<size_t>(info.indicesIndex)];
        play.indices = indices.data();
        play.indexCount = static_cast<int>(indices.size());
    }
    if (!play.vertsReady || colorArray_.size() > 1 || alphaArray_.size() > 1) {
        play.color = engine::Color4(colorArray_[static_cast<size_t>(info.colorIndex)],
                                    alphaArray_[static_cast<size_t>(info.alphaIndex)]);
        for (size_t i = 0; i < count; ++i) vertices[i].color = play.color;
    }
    play.vertsReady = true;
}

std::vector<Vec2> calUV(const std::vector<Vec2>& coordinates, const ZubSkinInfo& skin) {
    const Vec2 start = skin.uvStart, end = skin.uvEnd;
    if (coordinates.size() == 4) return {end, {start.x, end.y}, start, {end.x, start.y}};
    const Vec2 scale(skin.uvSize.x / skin.uvSourceSize.x, skin.uvSize.y / skin.uvSourceSize.y);
    std::vector<Vec2> mapped;
    for (const Vec2 own : coordinates) mapped.push_back(start + own * scale);
    return mapped;
}
