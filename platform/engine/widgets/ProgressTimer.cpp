/*
 * Turns a percentage into a mesh of triangles that covers part of a sprite's picture. The first
 * change of the percentage builds the mesh; from then on, a new sprite, type, midpoint or rate
 * rebuilds it through `updateVertices`. A bar is one polygon and a clock is a row of triangles;
 * `addPolygon` trims both and gives them texture coordinates. `draw` only colours the finished
 * vertices and hands them to the renderer.
 */
#include "engine/widgets/ProgressTimer.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/drawing/Renderer.h"
#include "engine/drawing/Sprite.h"

namespace engine {

namespace {

// Returns where a ray leaves the box. The ray begins at `from`, inside the box or on its edge.
Vec2 boxEdge(Size box, Vec2 from, float angle) {
    // An upright or level ray may run along an edge of the box. Rounding errors would lead it out of the box.
    const auto exact = [](float part) { return std::abs(part) < 1e-6f ? 0 : part; };
    const Vec2 way(exact(std::sin(angle)), exact(std::cos(angle)));  // `angle` counts clockwise from the top
    // These are the distances along the ray to the upright and to the level edge it heads for; the
    // nearer one ends it. Infinity leaves the choice to the other axis. In a box of 100 by 50, a
    // ray from the centre at 45 degrees gets about 70.7 and 35.4, and so ends at (75, 50).
    const float x = way.x > 0 ? (box.width - from.x) / way.x : way.x < 0 ? -from.x / way.x : INFINITY;
    const float y = way.y > 0 ? (box.height - from.y) / way.y : way.y < 0 ? -from.y / way.y : INFINITY;
    return from + way * std::max(0.f, std::min(x, y));
}

// Returns the polygon without the part where `distance` is below 0. Each call cuts off what lies beyond one
// edge of a rectangle.
template <class Distance>
std::vector<Vec2> cut(const std::vector<Vec2>& corners, Distance distance) {
    std::vector<Vec2> result;
    for (size_t i = 0; i < corners.size(); ++i) {
        const Vec2 a = corners[i], b = corners[(i + 1) % corners.size()];
        const float da = distance(a), db = distance(b);
        if (da >= 0) result.push_back(a);
        // Where an edge crosses the border, the crossing point becomes a corner. With distances 3
        // and -1 it lies 3/4 of the way from `a` to `b`. The signs differ, so the divisor is not
        // 0. A corner exactly on the border counts as kept and may be added twice, which only
        // yields a triangle without area.
        if ((da < 0) != (db < 0)) result.push_back(a + (b - a) * (da / (da - db)));
    }
    return result;
}

}  // namespace

ProgressTimer::ProgressTimer() = default;
ProgressTimer::~ProgressTimer() = default;

bool ProgressTimer::init(Sprite* sprite) {
    setAnchorPoint({0.5f, 0.5f});
    setSprite(sprite);
    return true;
}

void ProgressTimer::setSprite(Sprite* sprite) {
    sprite_ = sprite;
    setContentSize(sprite ? sprite->getContentSize() : Size());
    if (hasVertices_) updateVertices();
}

void ProgressTimer::setType(Type type) {
    type_ = type;
    if (hasVertices_) updateVertices();
}

void ProgressTimer::setPercentage(float percentage) {
    percentage = std::clamp(percentage, 0.f, 100.f);
    // A new timer is at 0, so setting 0 on it builds nothing and the other setters still have no
    // mesh to refresh.
    if (!(percentage != percentage_)) return;
    percentage_ = percentage;
    updateVertices();
}

void ProgressTimer::setMidpoint(Vec2 midpoint) {
    midpoint_ = Vec2(std::clamp(midpoint.x, 0.f, 1.f), std::clamp(midpoint.y, 0.f, 1.f));
    if (hasVertices_) updateVertices();
}

void ProgressTimer::setBarChangeRate(Vec2 rate) {
    barChangeRate_ = rate;
    if (hasVertices_) updateVertices();
}

void ProgressTimer::setSpriteFrame(SpriteFrame* frame) {
    if (!sprite_ || !frame) return;
    sprite_->setSpriteFrame(frame);
    resetBySpriteFrame();
}

void ProgressTimer::resetBySpriteFrame() {
    if (!sprite_) return;
    setProgramState(nullptr);
    setContentSize(sprite_->getContentSize());
    if (hasVertices_) updateVertices();
}

// ---- Vertices, in points of the untrimmed picture

void ProgressTimer::updateVertices() {
    // Both lists are emptied even if there is no picture to show, so that `draw` finds no indices
    // and stops.
    hasVertices_ = true;
    vertices_.clear();
    indices_.clear();
    if (sprite_ && sprite_->getSpriteFrame()) type_ == Type::Bar ? addBar() : addClock();
}

void ProgressTimer::addBar() {
    const Size box = sprite_->getContentSize();
    const auto part = [this](float length, float middle, float rate) {
        // A rate of 0 shows the full length at any percentage, a rate of 1 just the percentage.
        // The hidden rest is split around the midpoint: with length 200, middle 0.5, rate 1 and 25
        // percent, 0.25 is shown, from 75 to 125. With middle 0 it is 0 to 50.
        const float shown = 1 - rate + rate * percentage_ / 100;
        return std::pair(length * middle * (1 - shown), length * (middle * (1 - shown) + shown));
    };
    const auto [left, right] = part(box.width, midpoint_.x, barChangeRate_.x);
    const auto [bottom, top] = part(box.height, midpoint_.y, barChangeRate_.y);
    addPolygon({{left, bottom}, {right, bottom}, {right, top}, {left, top}});
}

// Adds a triangle for each stretch of the box's edge that the clock's hand has passed.
void ProgressTimer::addClock() {
    constexpr float fullTurn = 2 * std::numbers::pi_v<float>;
    const Size box = sprite_->getContentSize();
    const Vec2 center(box.width * midpoint_.x, box.height * midpoint_.y);
    const float hand = fullTurn * percentage_ / 100;

    std::vector<float> angles{0, hand};
    // The corners passed by the hand become angles too, so that each triangle ends on one straight
    // edge and none cuts off a corner. For a square with a central midpoint, 25 percent gives the
    // angles 0, 45 and 90 degrees, hence two triangles.
    for (const Vec2 corner :
         {Vec2(box.width, box.height), Vec2(box.width, 0), Vec2(0, 0), Vec2(0, box.height)}) {
        const Vec2 way = corner - center;
        // With x as the first argument, the angle counts clockwise from the top, as in `boxEdge`.
        // Corners to the left come out negative and get a full turn added: -135 degrees becomes
        // 225.
        const float angle = std::atan2(way.x, way.y);
        const float positive = angle < 0 ? angle + fullTurn : angle;
        if (positive < hand) angles.push_back(positive);
    }
    std::sort(angles.begin(), angles.end());
    for (size_t i = 1; i < angles.size(); ++i) {
        addPolygon({center, boxEdge(box, center, angles[i - 1]), boxEdge(box, center, angles[i])});
    }
}

// Adds a convex part of the box, without the border that the sheet has trimmed off the picture.
void ProgressTimer::addPolygon(std::vector<Vec2> corners) {
    const SpriteFrame* frame = sprite_->getSpriteFrame();
    const Size box = sprite_->getContentSize();
    Rect picture = frame->getTrimmedRect();
    // The trimmed area is mirrored within the whole box. If it spans 10 to 70 of a width of 100,
    // it spans 30 to 90 when flipped.
    if (sprite_->isFlippedX()) picture.origin.x = box.width - picture.getMaxX();
    if (sprite_->isFlippedY()) picture.origin.y = box.height - picture.getMaxY();
    // An empty area has nothing to show, and its size is a divisor below.
    if (!(picture.size.width > 0) || !(picture.size.height > 0)) return;
    corners = cut(corners, [&](Vec2 p) { return p.x - picture.getMinX(); });
    corners = cut(corners, [&](Vec2 p) { return picture.getMaxX() - p.x; });
    corners = cut(corners, [&](Vec2 p) { return p.y - picture.getMinY(); });
    corners = cut(corners, [&](Vec2 p) { return picture.getMaxY() - p.y; });

    const size_t first = vertices_.size();
    for (const Vec2 corner : corners) {
        Vec2 place((corner.x - picture.origin.x) / picture.size.width,
                   (corner.y - picture.origin.y) / picture.size.height);
        // The corner is already mirrored on screen, so its place in the frame is turned back to
        // find the matching texel.
        if (sprite_->isFlippedX()) place.x = 1 - place.x;
        if (sprite_->isFlippedY()) place.y = 1 - place.y;
        Vertex& vertex = vertices_.emplace_back();
        vertex.position = Vec3(corner.x, corner.y, 0);
        vertex.texCoord = frame->getTexCoord(place);
    }
    // A fan around the first corner fills the polygon, which works because it is convex. Four
    // corners give the triangles 0, 1, 2 and 0, 2, 3, counted from `first`. If fewer than three
    // corners are left, no triangle is added.
    for (size_t i = first + 2; i < vertices_.size(); ++i) {
        for (const size_t index : {first, i - 1, i}) indices_.push_back(static_cast<uint16_t>(index));
    }
}

// ---- Look

void ProgressTimer::setCascadeOpacityEnabled(bool cascade) {
    // `setSprite` does not make the sprite a child, so the timer passes opacity changes on to it
    // directly.
    if (sprite_) sprite_->setCascadeOpacityEnabled(cascade);
    Node::setCascadeOpacityEnabled(cascade);
}

void ProgressTimer::updateDisplayedOpacity(uint8_t parentShown) {
    if (sprite_) sprite_->updateDisplayedOpacity(parentShown);
    Node::updateDisplayedOpacity(parentShown);
}

// Colours the vertices: multiplies the sprite's own colour and opacity by those of the timer.
void ProgressTimer::colorVertices() {
    const Color3 own = sprite_->getColor(), shown = getDisplayedColor();
    const int alpha = sprite_->getOpacity() * getDisplayedOpacity() / 255;
    // If the sprite's opacity also scales its colours, each channel is multiplied by the combined
    // alpha. Two opacities of 128 give an alpha of 64, and a white channel then drops from 255 to
    // 64.
    const int factor = sprite_->isOpacityModifyRGB() ? alpha : 255;
    const auto part = [factor](int a, int b) { return static_cast<uint8_t>(a * b / 255 * factor / 255); };
    const Color4 color(part(own.r, shown.r), part(own.g, shown.g), part(own.b, shown.b),
                       static_cast<uint8_t>(alpha));
    for (Vertex& vertex : vertices_) vertex.color = color;
}

void ProgressTimer::draw(Renderer* renderer, const Mat4& transform, uint32_t flags) {
    if (!sprite_ || indices_.empty()) return;
    // Colours are worked out at each draw, because a change of colour or opacity does not rebuild
    // the vertices.
    colorVertices();
    const Triangles triangles{vertices_.data(), indices_.data(), static_cast<int>(vertices_.size()),
                              static_cast<int>(indices_.size())};
    command_.init(getGlobalZOrder(), sprite_->getTexture(), getProgramState(), sprite_->getBlendFunc(),
                  triangles, transform, flags);
    renderer->addCommand(&command_);
}

}  // namespace engine
