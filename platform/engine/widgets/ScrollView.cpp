#include "engine/widgets/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "engine/base/EngineConfig.h"
#include "engine/scene/ColorLayer.h"
#include "engine/widgets/TouchArea.h"

namespace engine {

namespace {

constexpr float dragThreshold = 7;  // a finger drags the content only after it has moved this many points
constexpr float speedKept = 0.95f;  // the share of a glide's speed that is left after 1/60 s
constexpr float slowestGlide = 15;  // points a second; a slower glide ends
constexpr float moveBackSeconds = 0.15f;

}  // namespace

ScrollView::ScrollView() = default;
ScrollView::~ScrollView() = default;

bool ScrollView::init(Size viewSize, Node* container) {
    viewArea_ = ColorLayer::create(Color4::white, viewSize.width, viewSize.height);
    if (!viewArea_ || !ClippingNode::init(viewArea_)) return false;
    if (!container) {
        container = Node::create();
        container->setCascadeColorEnabled(true);
        container->setCascadeOpacityEnabled(true);
    }
    setContainer(container);
    setViewSize(viewSize);
    listenToTouches(this);
    return true;
}

bool ScrollView::isShownAt(const Node* node, const Touch* touch) {
    if (!isShown(node)) return false;
    while ((node = node->getParent())) {
        const auto* view = dynamic_cast<const ScrollView*>(node);
        if (view && !Rect({}, view->viewSize_).containsPoint(view->convertTouchToNodeSpace(touch)))
            return false;
    }
    return true;
}

// ---- Sizes and container

void ScrollView::setViewSize(Size size) {
    viewSize_ = size;
    Node::setContentSize(size);  // the anchor point refers to the size of the view
    viewArea_->setContentSize(size);
    updateInsets();
}

void ScrollView::setContentSize(Size size) {
    container_->setContentSize(size);
    updateInsets();
}

Size ScrollView::getContentSize() const {
    return container_ ? container_->getContentSize() : Size();
}

Size ScrollView::getScaledContentSize() const {
    const Size size = getContentSize();
    return {size.width * container_->getScaleX(), size.height * container_->getScaleY()};
}

void ScrollView::setContainer(Node* container) {
    if (!container || container == container_) return;
    const RefPtr<Node> old = container_;
    container_ = container;
    if (old) ClippingNode::removeChild(old);
    container->setIgnoreAnchorPointForPosition(false);
    container->setAnchorPoint({0, 0});
    ClippingNode::addChild(container);
}

void ScrollView::setClippingToBounds(bool clipping) {
    setStencil(clipping ? viewArea_.get() : nullptr);
}

void ScrollView::addChild(Node* child) {
    container_->addChild(child);
}
void ScrollView::addChild(Node* child, int z) {
    container_->addChild(child, z);
}
void ScrollView::addChild(Node* child, int z, int tag) {
    container_->addChild(child, z, tag);
}
void ScrollView::addChild(Node* child, int z, const std::string& name) {
    container_->addChild(child, z, name);
}

void ScrollView::removeChild(Node* child, bool cleanup) {
    if (child != container_) return container_->removeChild(child, cleanup);
    ClippingNode::removeChild(child, cleanup);
}
void ScrollView::removeChild(int tag, bool cleanup) {
    container_->removeChild(tag, cleanup);
}
void ScrollView::removeChild(const std::string& name, bool cleanup) {
    container_->removeChild(name, cleanup);
}
void ScrollView::removeAllChildren(bool cleanup) {
    container_->removeAllChildren(cleanup);
}

// ---- Offset

// Returns the smallest offset that keeps the content in its bounds. For a container without a height, the
// vertical offset is 0: its children start at the view's lower edge.
Vec2 ScrollView::minContainerOffset() const {
    const Size content = getScaledContentSize();
    return {std::min(0.f, viewSize_.width - content.width),
            content.height > 0 ? viewSize_.height - content.height : 0};
}

Vec2 ScrollView::maxContainerOffset() const {
    return {0, std::max(0.f, minContainerOffset().y)};
}

Vec2 ScrollView::clamped(Vec2 offset) const {
    const Vec2 low = minContainerOffset(), high = maxContainerOffset();
    return {std::clamp(offset.x, low.x, high.x), std::clamp(offset.y, low.y, high.y)};
}

Vec2 ScrollView::getContentOffset() const {
    return container_->getPosition();
}

void ScrollView::updateInsets() {
    applyOffset(clamped(getContentOffset()));

    // Content that was on its way goes on from here, in the time that is left.
    moveStart_ = getContentOffset();
    moveEnd_ = clamped(moveEnd_);
    moveSeconds_ -= moveTime_;
    moveTime_ = 0;
}

void ScrollView::setContentOffset(Vec2 offset) {
    if (motion_ != Motion::Held) motion_ = Motion::Still;
    applyOffset(offset);
}

void ScrollView::setContentOffset(Vec2 offset, float seconds) {
    if (!(seconds > 0)) return setContentOffset(offset);
    if (bounces_ && checkIsCanMove(offset)) return;
    moveTo(bounces_ ? offset : clamped(offset), seconds);
}

bool ScrollView::checkIsCanMove(Vec2 offset) const {
    if (direction_ != Horizontal && direction_ != Vertical) return false;
    const bool horizontal = direction_ == Horizontal;
    const float place = horizontal ? offset.x : offset.y;
    const Size content = getScaledContentSize();
    const float end = horizontal ? viewSize_.width - content.width : viewSize_.height - content.height;
    return (mapMinOffset_ != -1 && place > mapMinOffset_) ||
           (mapMaxOffset_ != -1 && place < end - mapMaxOffset_);
}

void ScrollView::applyOffset(Vec2 offset) {
    if (direction_ == Horizontal && EngineConfig::isScrollViewContentOffsetForceLessThanZero()) {
        offset.x = std::min(offset.x, 0.f);
    }
    if (!bounces_) {
        offset = clamped(offset);
    } else if (checkIsCanMove(offset)) {
        return;
    }
    if (offset == getContentOffset()) return;
    container_->setPosition(offset);
    offsetChanged();
    if (delegate_) delegate_->scrollViewDidScroll(this);
}

// ---- Movement

void ScrollView::start(Motion motion) {
    motion_ = motion;
    schedule(&ScrollView::step);
}

void ScrollView::step(float seconds) {
    switch (motion_) {
        case Motion::Still:
            unschedule(&ScrollView::step);
            break;
        case Motion::Held:  // the speed is averaged, because some frames bring no touch event
            if (seconds > 0) speed_ = (speed_ + (getContentOffset() - lastOffset_) * (1 / seconds)) * 0.5f;
            lastOffset_ = getContentOffset();
            break;
        case Motion::Gliding:
            glide(seconds);
            break;
        case Motion::Moving: {
            moveTime_ += seconds;
            const float share = std::min(1.f, moveTime_ / moveSeconds_);
            if (share == 1) motion_ = Motion::Still;
            applyOffset(share == 1 ? moveEnd_ : moveStart_ + (moveEnd_ - moveStart_) * share);
            break;
        }
    }
}

void ScrollView::glide(float seconds) {
    const Vec2 next = getContentOffset() + speed_ * seconds;
    if (bounces_ && checkIsCanMove(next)) return moveBack();
    applyOffset(next);
    if (motion_ != Motion::Gliding) return;  // the delegate has ended the glide by setting an offset
    speed_ *= std::pow(speedKept, seconds * 60);
    if (speed_.length() < slowestGlide || clamped(next) != next) moveBack();
}

// Moves the content back into its bounds if it is outside.
void ScrollView::moveBack() {
    motion_ = Motion::Still;
    const Vec2 offset = getContentOffset();
    if (clamped(offset) != offset) moveTo(clamped(offset), moveBackSeconds);
}

void ScrollView::moveTo(Vec2 offset, float seconds) {
    moveStart_ = getContentOffset();
    moveEnd_ = offset;
    moveTime_ = 0;
    moveSeconds_ = seconds;
    start(Motion::Moving);
}

// ---- Touches

Vec2 ScrollView::alongDirection(Vec2 way) const {
    return {direction_ == Vertical ? 0 : way.x, direction_ == Horizontal ? 0 : way.y};
}

bool ScrollView::onTouchBegan(Touch* touch, Event* /*event*/) {
    if (motion_ == Motion::Held || !isShownAt(this, touch)) return false;
    const Vec2 point = convertTouchToNodeSpace(touch);
    if (!Rect({}, viewSize_).containsPoint(point)) return false;
    touchStart_ = lastTouch_ = point;
    touchMoved_ = false;
    speed_ = {};
    lastOffset_ = getContentOffset();
    start(Motion::Held);
    return true;
}

void ScrollView::onTouchMoved(Touch* touch, Event* /*event*/) {
    const Vec2 point = convertTouchToNodeSpace(touch);
    if (!touchMoved_ && alongDirection(point - touchStart_).length() <= dragThreshold) return;
    touchMoved_ = true;
    const Vec2 way = alongDirection(point - lastTouch_);
    lastTouch_ = point;
    applyOffset(getContentOffset() + way);
}

void ScrollView::onTouchEnded(Touch* /*touch*/, Event* /*event*/) {
    // The speed is reckoned as if the last movement of the content had taken 1/60 s.
    const Vec2 latest = getContentOffset() - lastOffset_;
    if (latest != Vec2()) speed_ = (speed_ + latest * 60) * 0.5f;
    if (speed_.length() < slowestGlide) return moveBack();
    start(Motion::Gliding);
}

void ScrollView::onTouchCancelled(Touch* /*touch*/, Event* /*event*/) {
    moveBack();
}

// Also ends the present touch: outside the scene, the view is not told when the finger goes up.
void ScrollView::onExit() {
    ClippingNode::onExit();
    if (motion_ == Motion::Still || motion_ == Motion::Moving) return;
    motion_ = Motion::Still;
    updateInsets();
}

}  // namespace engine
