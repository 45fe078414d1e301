#pragma once
// A window on larger content that is dragged with the finger.

#include "engine/scene/Node.h"

namespace engine {

class Event;
class ScrollView;
class Touch;
class TouchListener;

class ScrollViewDelegate {
public:
    virtual ~ScrollViewDelegate() = default;
    virtual void scrollViewDidScroll(ScrollView* /*view*/) {}  // after every change of the offset
    virtual void scrollViewDidZoom(ScrollView* /*view*/) {}
};

// Children given to the view stand in its container, whose position is the content offset. Content size
// means the container's, with its scale.
class ScrollView : public Node {
public:
    enum Direction : int { Horizontal = 0, Vertical = 1, Both = 2 };

    static ScrollView* create() { return createObject<ScrollView>(Size(200, 200), nullptr); }
    static ScrollView* create(Size viewSize, Node* container = nullptr) {
        return createObject<ScrollView>(viewSize, container);
    }
    ScrollView();
    ~ScrollView() override;
    using Node::init;
    bool init(Size viewSize, Node* container);

    // Whether all scroll views around the node show the place of the touch.
    static bool isShownAt(const Node* node, const Touch* touch);

    virtual void setViewSize(Size size);
    Size getViewSize() const { return viewSize_; }
    void setContentSize(Size size) override;
    Size getContentSize() const override;

    void setContainer(Node* container);
    Node* getContainer() const { return container_; }
    void updateInsets();  // after the container was replaced

    virtual void setDirection(int direction) { direction_ = direction; }
    int getDirection() const { return direction_; }
    void setClippingToBounds(bool clipping) { clipping_ = clipping; }
    bool isClippingToBounds() const { return clipping_; }
    void setBounceable(bool bounces) { bounces_ = bounces; }
    bool isBounceable() const { return bounces_; }

    // With bouncing any offset is taken, without it the offset is clamped.
    virtual void setContentOffset(Vec2 offset);
    void setContentOffset(Vec2 offset, float seconds);
    Vec2 getContentOffset() const;
    Vec2 minContainerOffset() const;
    Vec2 maxContainerOffset() const;

    // How far the content may be pulled past its start and its end; -1 sets no limit.
    void setMapMinOffset(float distance) { mapMinOffset_ = distance; }
    float getMapMinOffset() const { return mapMinOffset_; }
    void setMapMaxOffset(float distance) { mapMaxOffset_ = distance; }
    float getMapMaxOffset() const { return mapMaxOffset_; }
    bool checkIsCanMove(Vec2 offset) const;  // true: the offset lies past one of the two limits

    void setDelegate(ScrollViewDelegate* delegate) { delegate_ = delegate; }
    ScrollViewDelegate* getDelegate() const { return delegate_; }

    bool isDragging() const { return dragging_; }
    bool isTouchMoved() const { return touchMoved_; }

    using Node::addChild;
    void addChild(Node* child) override;
    void addChild(Node* child, int z) override;
    void addChild(Node* child, int z, int tag) override;
    void addChild(Node* child, int z, const std::string& name) override;

    virtual bool onTouchBegan(Touch* touch, Event* event);
    virtual void onTouchMoved(Touch* touch, Event* event);
    virtual void onTouchEnded(Touch* touch, Event* event);
    virtual void onTouchCancelled(Touch* touch, Event* event);

    void visit(Renderer* renderer, const Mat4& parentTransform, uint32_t parentFlags) override;
    void onExit() override;

protected:
    bool isTouchInside(const Touch* touch) const;

    // Called after every change of the offset, before the delegate.
    virtual void offsetChanged() {}

private:
    Size viewSize_;
    RefPtr<Node> container_;
    RefPtr<TouchListener> touchListener_;
    ScrollViewDelegate* delegate_ = nullptr;
    int direction_ = Both;
    bool clipping_ = true;
    bool bounces_ = true;
    float mapMinOffset_ = -1, mapMaxOffset_ = -1;
    bool dragging_ = false;
    bool touchMoved_ = false;
};

}  // namespace engine
