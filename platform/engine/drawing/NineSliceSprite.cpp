#include "engine/drawing/NineSliceSprite.h"

#include <algorithm>

#include "engine/drawing/Renderer.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/drawing/TextureCache.h"

namespace engine {

namespace {

// One of the four lines that divide the picture along an axis. `inPicture` tells where the line lies in the
// picture, from 0 to 1, and `inNode` where it lies in the node, in points.
struct GridLine {
    float inPicture, inNode;
};
using GridLines = std::array<GridLine, 4>;

// Returns the grid lines across one axis. `box` is the length of the untrimmed picture and `shown` that of
// the node. The trimmed picture begins at `start` in the untrimmed one and is `length` long. `near` and `far`
// are the insets at both ends.
GridLines placeLines(float start, float length, float box, float shown, float near, float far) {
    if (near + far > box) {
        const float both = near + far;
        near *= box / both;
        far *= box / both;
    }
    const float shrink = near + far > shown ? shown / (near + far) : 1;
    const float farStart = box - far;

    // Returns where the point x of the untrimmed picture lies in the node. If the insets leave no middle
    // part, both edges of the picture meet at one x, but may lie apart in the node. For this x, `second`
    // chooses the start of the far edge instead of the end of the near edge.
    const auto place = [&](float x, bool second) {
        if (second ? x < near : x <= near) return x * shrink;
        if (second ? x >= farStart : x > farStart) return shown - (box - x) * shrink;
        const float middle = shown - (near + far) * shrink;
        return near * shrink + (x - near) / (farStart - near) * middle;
    };
    const float end = start + length;
    const std::array<float, 4> inBox = {start, std::clamp(near, start, end), std::clamp(farStart, start, end),
                                        end};
    GridLines lines;
    for (size_t i = 0; i < lines.size(); ++i)
        lines[i] = {length > 0 ? (inBox[i] - start) / length : 0, place(inBox[i], i >= 2)};
    return lines;
}

std::array<uint16_t, 54> makeIndices() {
    std::array<uint16_t, 54> indices;
    size_t next = 0;
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            const int corner = row * 4 + column;
            for (const int vertex : {corner, corner + 1, corner + 4, corner + 5, corner + 4, corner + 1})
                indices[next++] = static_cast<uint16_t>(vertex);
        }
    }
    return indices;
}

}  // namespace

NineSliceSprite* NineSliceSprite::createWithFrameName(const std::string& name) {
    return create(SpriteFrameCache::getInstance()->findOrLoad(name));
}

NineSliceSprite::NineSliceSprite() {
    setAnchorPoint({0.5f, 0.5f});
}

bool NineSliceSprite::init(SpriteFrame* frame) {
    if (!frame) return false;
    setSpriteFrame(frame);
    setContentSize(frame->getOriginalSize());
    return true;
}

bool NineSliceSprite::init(const std::string& file) {
    return init(SpriteFrame::create(TextureCache::getInstance()->load(file)));
}

void NineSliceSprite::setSpriteFrame(SpriteFrame* frame) {
    if (frame) frame_ = frame;
    dirty_ = true;
}

void NineSliceSprite::setContentSize(Size size) {
    Node::setContentSize(size);
    dirty_ = true;
}

void NineSliceSprite::setInset(Side side, float points) {
    insets_[side] = std::max(points, 0.0f);
    dirty_ = true;
}

float NineSliceSprite::getInset(Side side) const {
    if (insets_[side] >= 0 || !frame_) return std::max(insets_[side], 0.0f);
    const Size size = frame_->getOriginalSize();
    return (side == Left || side == Right ? size.width : size.height) / 3;
}

void NineSliceSprite::updateVertices() {
    dirty_ = false;
    const Rect picture = frame_->getTrimmedRect();
    const Size box = frame_->getOriginalSize(), size = getContentSize();
    const GridLines columns = placeLines(picture.getMinX(), picture.size.width, box.width, size.width,
                                         getInset(Left), getInset(Right));
    const GridLines rows = placeLines(picture.getMinY(), picture.size.height, box.height, size.height,
                                      getInset(Bottom), getInset(Top));

    Color4 color(getDisplayedColor(), getDisplayedOpacity());
    if (frame_->getTexture()->hasPremultipliedAlpha()) color = color.premultiplied();
    Vertex* vertex = vertices_.data();
    for (const GridLine& row : rows) {
        for (const GridLine& column : columns) {
            vertex->position = {column.inNode, row.inNode, 0};
            vertex->color = color;
            vertex->texCoord = frame_->getTexCoord({column.inPicture, row.inPicture});
            ++vertex;
        }
    }
}

void NineSliceSprite::draw(Renderer* renderer, const Mat4& transform, uint32_t flags) {
    if (!frame_) return;
    if (dirty_) updateVertices();
    static std::array<uint16_t, 54> indices = makeIndices();
    Texture* const texture = frame_->getTexture();
    const BlendFunc blend = texture->hasPremultipliedAlpha() ? BlendFunc::premultiplied : BlendFunc::straight;
    command_.init(getGlobalZOrder(), texture, getProgramState(), blend,
                  {vertices_.data(), indices.data(), static_cast<int>(vertices_.size()),
                   static_cast<int>(indices.size())},
                  transform, flags);
    renderer->addCommand(&command_);
}

}  // namespace engine
