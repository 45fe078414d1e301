// How a slot records its frames: a value is stored only when it differs from that of the frame before.
#include <algorithm>

#include "bake/ZubSlotBakeModel.h"

using engine::Triangles;
using engine::Vec2;

namespace {

// Returns whether two lists have the same length and look equal. Only their first, middle and last values are
// compared, since different meshes differ in one of these.
template <class Value>
bool looksEqual(const std::vector<Value>& a, const std::vector<Value>& b) {
    if (a.size() != b.size()) return false;
    return a.empty() ||
           (a.front() == b.front() && a.back() == b.back() && a[a.size() / 2] == b[a.size() / 2]);
}

// Returns the corner with numbers of 16 bits, as bake files store them. Higher bits are lost.
BAKE_POS_INT toPlace(int x, int y) {
    return {static_cast<int16_t>(x), static_cast<int16_t>(y)};
}

}  // namespace

void ZubSlotBakeModel::note(BakeChange change) {
    if (!frameChangeArr_.empty()) frameChangeArr_.back() |= change;
}

template <class Value, class Equal>
void ZubSlotBakeModel::record(std::vector<Value>& values, Value value, BakeChange change, Equal equal) {
    if (!values.empty()) {
        if (equal(values.back(), value)) return;
        note(change);
    }
    values.push_back(std::move(value));
}

void ZubSlotBakeModel::bakeFrameInfo(const std::string& frameKey, const std::string& textureName,
                                     engine::Texture* texture, engine::BlendFunc blend,
                                     const Triangles& triangles) {
    if (!texture || triangles.vertexCount == 0) return bakeFrameSkip();

    // A different number of corners means a different mesh, whatever the key says.
    const bool isNew = frameKey != frameKey_ || uvArray_.empty() ||
                       uvArray_.back().size() != static_cast<size_t>(triangles.vertexCount);
    frameKey_ = frameKey;
    slotTexName_ = textureName;
    if (isNew) record(textureArray_, engine::RefPtr(texture), BAKE_CHANGE_TEXTURE, std::equal_to<>());
    record(blendFuncArray_, blend, BAKE_CHANGE_BLEND, std::equal_to<>());
    recordPlaces(triangles);
    const engine::Color4 color = triangles.vertices[0].color;
    record(colorArray_, engine::Color3{color.r, color.g, color.b}, BAKE_CHANGE_COLOR, std::equal_to<>());
    record(alphaArray_, color.a, BAKE_CHANGE_ALPHA, std::equal_to<>());
    if (isNew) recordMesh(triangles);
}

void ZubSlotBakeModel::recordPlaces(const Triangles& triangles) {
    Places places;
    for (int i = 0; i < triangles.vertexCount; ++i) {
        const int x = static_cast<int>(triangles.vertices[i].position.x);
        const int y = static_cast<int>(triangles.vertices[i].position.y);
        maxXPos_ = std::max(maxXPos_, x);
        maxYPos_ = std::max(maxYPos_, y);
        minXPos_ = std::min(minXPos_, x);
        minYPos_ = std::min(minYPos_, y);
        places.push_back(toPlace(x, y));
    }
    record(posArray_, std::move(places), BAKE_CHANGE_POS, std::equal_to<>());
}

void ZubSlotBakeModel::recordMesh(const Triangles& triangles) {
    Coordinates coordinates;
    for (int i = 0; i < triangles.vertexCount; ++i) coordinates.push_back(triangles.vertices[i].texCoord);
    record(uvArray_, std::move(coordinates), BAKE_CHANGE_UV, looksEqual<Vec2>);
    record(indicesArray_, Indices(triangles.indices, triangles.indices + triangles.indexCount),
           BAKE_CHANGE_INDICES, looksEqual<uint16_t>);
}

void ZubSlotBakeModel::finishBake() {
    bakeFinish_ = true;
    drawSlot_ = drawSlot_ && !textureArray_.empty();
    initBakeFrameInfos();
}
