// A node's place and look: transform, conversions, opacity and colour.

#include "engine/events/Touch.h"
#include "engine/scene/Node.h"

namespace engine {
namespace {

constexpr float radiansPerDegree = 3.14159265358979f / 180;

// Returns a right-handed rotation about one of the axes.
Quaternion turn(Vec3 axis, float degrees) {
    // A quaternion holds half the angle: 90 degrees about z gives (0, 0, 0.707, 0.707). The axis
    // must have length 1.
    const float half = degrees * radiansPerDegree / 2;
    const Vec3 v = axis * std::sin(half);
    return {v.x, v.y, v.z, std::cos(half)};
}

// Scales one byte by another, with 255 as the neutral value. The product is an int, so it cannot
// overflow, and the division rounds down: 128 under 128 gives 64.
uint8_t shownPart(uint8_t own, uint8_t parent) {
    return static_cast<uint8_t>(own * parent / 255);
}

}  // namespace

// ---- Place

void Node::setPosition(Vec2 position) {
    // Like the other setters of place, this only marks the cached matrix as stale; the next
    // getNodeToParentTransform rebuilds it once for however many changes.
    position_ = position;
    transformChanged();
}

void Node::setPosition(float x, float y) {
    position_ = {x, y};
    transformChanged();
}

void Node::setPositionX(float x) {
    position_.x = x;
    transformChanged();
}

void Node::setPositionY(float y) {
    position_.y = y;
    transformChanged();
}

void Node::setPositionZ(float z) {
    positionZ_ = z;
    transformChanged();
}

void Node::setScale(float scale) {
    scale_ = {scale, scale, scale};
    transformChanged();
}

void Node::setScale(float x, float y) {
    scale_.x = x;
    scale_.y = y;
    transformChanged();
}

void Node::setScaleX(float scale) {
    scale_.x = scale;
    transformChanged();
}

void Node::setScaleY(float scale) {
    scale_.y = scale;
    transformChanged();
}

void Node::setRotation(float degrees) {
    rotationX_ = rotationY_ = degrees;
    transformChanged();
}

void Node::setRotationSkewX(float degrees) {
    rotationX_ = degrees;
    transformChanged();
}

void Node::setRotationSkewY(float degrees) {
    rotationY_ = degrees;
    transformChanged();
}

void Node::setRotation3D(Vec3 degrees) {
    // The x and y angles follow the right-hand rule, whereas z becomes the clockwise rotation that
    // setRotation uses.
    tilt_ = {degrees.x, degrees.y};
    rotationX_ = rotationY_ = degrees.z;
    transformChanged();
}

Quaternion Node::getRotationQuaternion() const {
    // The minus turns clockwise degrees into the right-handed angle that turn expects. Only
    // rotationX_ is read, so a different rotationY_ does not show in the result.
    return turn({0, 0, 1}, -rotationX_) * turn({0, 1, 0}, tilt_.y) * turn({1, 0, 0}, tilt_.x);
}

void Node::setSkewX(float degrees) {
    skew_.x = degrees;
    transformChanged();
}

void Node::setSkewY(float degrees) {
    skew_.y = degrees;
    transformChanged();
}

void Node::setContentSize(Size size) {
    contentSize_ = size;
    transformChanged();
}

void Node::setAnchorPoint(Vec2 anchor) {
    anchor_ = anchor;
    transformChanged();
}

Vec2 Node::getAnchorPointInPoints() const {
    return {contentSize_.width * anchor_.x, contentSize_.height * anchor_.y};
}

void Node::setIgnoreAnchorPointForPosition(bool ignore) {
    ignoreAnchor_ = ignore;
    transformChanged();
}

// Returns the transform from this node to its parent. It moves a point by the anchor, then skews, scales and
// turns it, and then adds the node's position.
Mat4 Node::getNodeToParentTransform() const {
    if (toParentKnown_) return toParent_;

    // The node's two axes after skew and scale. Each axis is then turned by its own angle.
    const float skewX = std::tan(skew_.x * radiansPerDegree), skewY = std::tan(skew_.y * radiansPerDegree);
    // Skew comes before scale: with skew_.x at 45 degrees and a scale of (2, 1), axisY is (2, 1).
    const Vec2 axisX(scale_.x, scale_.y * skewY), axisY(scale_.x * skewX, scale_.y);
    const float cosX = std::cos(rotationX_ * radiansPerDegree),
                sinX = std::sin(rotationX_ * radiansPerDegree);
    const float cosY = std::cos(rotationY_ * radiansPerDegree),
                sinY = std::sin(rotationY_ * radiansPerDegree);
    Mat4 turned;
    // Columns hold the images of the axes. At 90 degrees x goes to (0, -1) and y to (1, 0), which
    // is clockwise.
    turned.m[0] = cosY;
    turned.m[1] = -sinY;
    turned.m[4] = sinX;
    turned.m[5] = cosX;
    if (tilt_ != Vec2()) {
        Mat4 tilted;
        tilted.SetTR({}, turn({0, 1, 0}, tilt_.y) * turn({1, 0, 0}, tilt_.x));
        turned = turned * tilted;
    }

    const auto image = [&turned](Vec3 v) { return turned.transformDirection(v); };
    const Vec3 x = image({axisX.x, axisX.y, 0}), y = image({axisY.x, axisY.y, 0}),
               z = image({0, 0, scale_.z});
    const Vec2 anchor = getAnchorPointInPoints();
    // The anchor stays the pivot either way. With size (100, 50), anchor (0.5, 0.5) and position
    // (200, 100), the unscaled corner lands at (150, 75), or at (200, 100) when the anchor is
    // ignored; at scale 2 these become (100, 50) and (150, 75).
    const Vec2 place = ignoreAnchor_ ? position_ + anchor : position_;
    const Vec3 origin = Vec3(place.x, place.y, positionZ_) - x * anchor.x - y * anchor.y;
    toParent_.m = {x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, origin.x, origin.y, origin.z, 1};
    toParentKnown_ = true;
    return toParent_;
}

Mat4 Node::getNodeToWorldTransform() const {
    Mat4 transform = getNodeToParentTransform();
    for (const Node* node = parent_; node; node = node->parent_) {
        // The parent stands on the left because its transform acts after the child's.
        transform = node->getNodeToParentTransform() * transform;
    }
    return transform;
}

Mat4 Node::getWorldToNodeTransform() const {
    Mat4 inverse;
    getNodeToWorldTransform().inverse(inverse);
    return inverse;
}

Rect Node::getBoundingBox() const {
    // The result is in the parent's coordinates and covers only this node's content size, not its
    // children.
    return transformRect({{}, contentSize_}, getNodeToParentTransform());
}

Vec2 Node::convertToWorldSpace(Vec2 point) const {
    return getNodeToWorldTransform().transformPoint(point);
}

Vec2 Node::convertToWorldSpaceAR(Vec2 point) const {
    return convertToWorldSpace(point + getAnchorPointInPoints());
}

Vec2 Node::convertToNodeSpace(Vec2 point) const {
    Mat4 inverse;
    // A scale of 0 leaves no inverse; the far point then lies outside ordinary hit areas.
    if (!getNodeToWorldTransform().inverse(inverse)) return {-1e9f, -1e9f};
    return inverse.transformPoint(point);
}

Vec2 Node::convertTouchToNodeSpace(const Touch* touch) const {
    return convertToNodeSpace(touch->getLocation());
}

// ---- Look

void Node::setVisible(bool visible) {
    // Children keep their own flag, so isVisible says nothing of hidden ancestors.
    visible_ = visible;
}

void Node::setOpacity(int opacity) {
    opacity_ = static_cast<uint8_t>(opacity);
    // The parent's shown value counts only if the parent cascades; otherwise 255 leaves the node's
    // own opacity unchanged.
    updateDisplayedOpacity(parent_ && parent_->cascadeOpacity_ ? parent_->displayedOpacity_ : 255);
}

void Node::setColor(Color3 color) {
    color_ = color;
    updateDisplayedColor(parent_ && parent_->cascadeColor_ ? parent_->displayedColor_ : Color3::white);
}

void Node::updateDisplayedOpacity(uint8_t parentShown) {
    displayedOpacity_ = shownPart(opacity_, parentShown);
    updateColor();
    // A node that does not cascade ends the spread here, so its children keep what they show.
    if (cascadeOpacity_) showOpacityBelow(displayedOpacity_);
}

void Node::updateDisplayedColor(Color3 parentShown) {
    displayedColor_ = {shownPart(color_.r, parentShown.r), shownPart(color_.g, parentShown.g),
                       shownPart(color_.b, parentShown.b)};
    updateColor();
    if (cascadeColor_) showColorBelow(displayedColor_);
}

void Node::setCascadeOpacityEnabled(bool cascade) {
    if (cascadeOpacity_ == cascade) return;
    cascadeOpacity_ = cascade;
    // Switching off hands 255 down, so the children return to their own opacity instead of keeping
    // the dimmed value.
    showOpacityBelow(cascade ? displayedOpacity_ : 255);
}

void Node::setCascadeColorEnabled(bool cascade) {
    if (cascadeColor_ == cascade) return;
    cascadeColor_ = cascade;
    showColorBelow(cascade ? displayedColor_ : Color3::white);
}

void Node::showOpacityBelow(uint8_t shown) {
    for (Node* child : children_) child->updateDisplayedOpacity(shown);
    for (Node* child : protectedChildren_) child->updateDisplayedOpacity(shown);
}

void Node::showColorBelow(Color3 shown) {
    for (Node* child : children_) child->updateDisplayedColor(shown);
    // Protected children are kept in a list of their own, so they need a second loop.
    for (Node* child : protectedChildren_) child->updateDisplayedColor(shown);
}

}  // namespace engine
