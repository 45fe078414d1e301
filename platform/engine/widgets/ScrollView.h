#pragma once

#include "engine/drawing/ClippingNode.h"
#include "engine/events/Listeners.h"

namespace engine {

class ColorLayer;
class ScrollView;

class ScrollViewDelegate {
public:
    virtual ~ScrollViewDelegate() = default;
    virtual void scrollViewDidScroll(ScrollView* /*view*/) {}  // after every change of the offset
    virtual void scrollViewDidZoom(ScrollView* /*view*/) {}
};

// Shows a part of its container, which holds the content and which the player drags with a finger. Children
// that are added to the view go to the container. `removeChild` and `removeAllChildren` take them out of it,
// but only the container's own functions find and list them. The container's position is the content offset.
// `getContentSize` and `setContentSize` mean the size of the container, not of the view.
class ScrollView : public ClippingNode {
public:
    enum Direction : int { Horizontal = 0, Vertical = 1, Both = 2 };

    static ScrollView* create() { return create(Size(200, 200)); }
    static ScrollView* create(Size viewSize, Node* container = nullptr) {
        return createObject<ScrollView>(viewSize, container);
    }
    ScrollView();
    ~ScrollView() override;
    using ClippingNode::init;
    bool init(Size viewSize, Node* container);

    // Returns whether the node and all its ancestors are visible, and the touch lies inside every scroll view
    // around the node.
    static bool isShownAt(const Node* node, const Touch* touch);

    virtual void setViewSize(Size size);
    Size getViewSize() const { return viewSize_; }
    void setContentSize(Size size) override;
    Size getContentSize() const override;

    void setContainer(Node* container);
    Node* getContainer() const { return container_; }
    void updateInsets();  // brings the content back into its bounds, after a change of container or sizes

    virtual void setDirection(int direction) { direction_ = direction; }
    int getDirection() const { return direction_; }
    void setClippingToBounds(bool clipping);
    void setBounceable(bool bounces) { bounces_ = bounces; }

    // Moves the content. The offset is kept within its bounds, unless the view bounces.
    void setContentOffset(Vec2 offset);
    void setContentOffset(Vec2 offset, float seconds);
    Vec2 getContentOffset() const;

    // `minContainerOffset` and `maxContainerOffset` return the bounds of the content offset. Content that
    // does not fill the height of the view stays at the view's top.
    Vec2 minContainerOffset() const;
    Vec2 maxContainerOffset() const;

    // Limits how far the left or bottom edge of the content may be pulled into the view; -1 sets no limit.
    // Offsets beyond the limit are ignored. Has an effect only if the view bounces and scrolls in one
    // direction.
    void setMapMinOffset(float distance) { mapMinOffset_ = distance; }
    // Like `setMapMinOffset`, but for the right or top edge of the content.
    void setMapMaxOffset(float distance) { mapMaxOffset_ = distance; }
    // Returns whether the offset is beyond a limit that `setMapMinOffset` or `setMapMaxOffset` has set.
    // Despite the name, true means that the content must not move there.
    bool checkIsCanMove(Vec2 offset) const;

    void setDelegate(ScrollViewDelegate* delegate) { delegate_ = delegate; }

    bool isDragging() const { return motion_ == Motion::Held; }
    // Returns whether the finger has moved far enough in the present or last touch to drag the content.
    bool isTouchMoved() const { return touchMoved_; }

    void addChild(Node* child) override;
    void addChild(Node* child, int z) override;
    void addChild(Node* child, int z, int tag) override;
    void addChild(Node* child, int z, const std::string& name) override;
    void removeChild(Node* child, bool cleanup = true) override;
    void removeChild(int tag, bool cleanup = true) override;
    void removeChild(const std::string& name, bool cleanup = true) override;
    void removeAllChildren(bool cleanup = true) override;

    virtual bool onTouchBegan(Touch* touch, Event* event);
    virtual void onTouchMoved(Touch* touch, Event* event);
    virtual void onTouchEnded(Touch* touch, Event* event);
    virtual void onTouchCancelled(Touch* touch, Event* event);
    void onExit() override;

protected:
    // Called after every change of the offset, before the delegate is told of it.
    virtual void offsetChanged() {}

    Size getScaledContentSize() const;

private:
    enum class Motion { Still, Held, Gliding, Moving };

    Vec2 clamped(Vec2 offset) const;
    Vec2 alongDirection(Vec2 way) const;
    void applyOffset(Vec2 offset);
    void start(Motion motion);
    void step(float seconds);
    void glide(float seconds);
    void moveBack();
    void moveTo(Vec2 offset, float seconds);

    Size viewSize_;
    RefPtr<Node> container_;
    RefPtr<ColorLayer> viewArea_;  // the stencil that clips the content
    ScrollViewDelegate* delegate_ = nullptr;
    int direction_ = Both;
    bool bounces_ = true;
    float mapMinOffset_ = -1, mapMaxOffset_ = -1;

    Motion motion_ = Motion::Still;
    bool touchMoved_ = false;
    Vec2 touchStart_, lastTouch_;  // where the touch began and where it was last, in the view's coordinates
    Vec2 speed_;                   // points a second; used while the content is held or gliding
    Vec2 lastOffset_;              // the content offset at the last step; used while the content is held
    Vec2 moveStart_, moveEnd_;
    float moveTime_ = 0, moveSeconds_ = 0;
};

}  // namespace engine
