#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "engine/base/Handler.h"
#include "engine/base/Ref.h"
#include "engine/base/RefVector.h"
#include "engine/time/Scheduler.h"

namespace engine {

class Action;
class Component;
class GLProgramState;
class Renderer;
class Touch;

// An interface for nodes that want to know when a scene file has built them. Neither the engine nor the game
// calls it.
class NodeLoadListener {
public:
    virtual ~NodeLoadListener() = default;
    virtual void onEditorNodeLoaded() = 0;
};

// The base class of everything in a scene. A node has children, a place and a look; it runs timers and
// actions, and may have components.
class Node : public Ref {
public:
    static Node* create() { return createObject<Node>(); }
    virtual bool init() { return true; }

    Node();
    ~Node() override;

    // ---- Tree.

    // Adds a child. None of the four `addChild` functions calls another one: a subclass must override all
    // four to notice every new child.
    virtual void addChild(Node* child);
    virtual void addChild(Node* child, int z);
    virtual void addChild(Node* child, int z, int tag);
    virtual void addChild(Node* child, int z, const std::string& name);

    virtual void removeFromParent(bool cleanup = true);
    virtual void removeChild(Node* child, bool cleanup = true);
    virtual void removeChild(int tag, bool cleanup = true);
    virtual void removeChild(const std::string& name, bool cleanup = true);
    virtual void removeAllChildren(bool cleanup = true);

    // Stops all actions and timers of this node and of all nodes below it.
    virtual void cleanup();

    Node* getParent() const { return parent_; }
    const RefVector<Node*>& getChildren() const { return children_; }
    size_t getChildrenCount() const { return children_.size(); }
    Node* getChildByTag(int tag) const;
    Node* getChildByName(const std::string& name) const;

    // Calls `visitor` for every node below this one, parents before their children, but not for protected
    // children. The walk ends when `visitor` returns true.
    void forEachDescendant(const std::function<bool(Node*)>& visitor);

    // Sets the node's z. Siblings with a larger z are drawn later. A new z takes effect when the parent next
    // sorts its children.
    virtual void setLocalZOrder(int z);
    int getLocalZOrder() const { return localZ_; }
    virtual void setGlobalZOrder(float z);
    float getGlobalZOrder() const { return globalZ_; }

    // Sorts the children by z. Called before each drawing and before a touch is handed to listeners; at other
    // times the order of the children stays as it is.
    virtual void sortAllChildren();
    void sortTree();  // sorts the children of this node and of all below it

    // Adds a protected child. Protected children are drawn and cleaned up like others, but they are not among
    // `getChildren` and cannot be found by tag or name.
    virtual void addProtectedChild(Node* child, int z = 0);
    virtual void removeProtectedChild(Node* child, bool cleanup = true);

    // ---- Place.

    virtual void setPosition(Vec2 position);
    virtual void setPosition(float x, float y);
    virtual void setPositionX(float x);
    virtual void setPositionY(float y);
    virtual void setPositionZ(float z);
    Vec2 getPosition() const { return position_; }
    float getPositionX() const { return position_.x; }
    float getPositionY() const { return position_.y; }
    float getPositionZ() const { return positionZ_; }

    virtual void setScale(float scale);
    virtual void setScale(float x, float y);
    virtual void setScaleX(float scale);
    virtual void setScaleY(float scale);
    float getScale() const { return scale_.x; }
    float getScaleX() const { return scale_.x; }
    float getScaleY() const { return scale_.y; }
    float getScaleZ() const { return scale_.z; }

    // Turns the node clockwise. `setRotationSkewX` turns only the node's y axis, `setRotationSkewY` only its
    // x axis.
    virtual void setRotation(float degrees);
    virtual void setRotationSkewX(float degrees);
    virtual void setRotationSkewY(float degrees);
    virtual void setRotation3D(Vec3 degrees);
    float getRotation() const { return rotationX_; }
    float getRotationSkewX() const { return rotationX_; }
    float getRotationSkewY() const { return rotationY_; }
    Quaternion getRotationQuaternion() const;

    virtual void setSkewX(float degrees);
    virtual void setSkewY(float degrees);
    float getSkewX() const { return skew_.x; }
    float getSkewY() const { return skew_.y; }

    virtual void setContentSize(Size size);
    virtual Size getContentSize() const { return contentSize_; }
    virtual void setAnchorPoint(Vec2 anchor);
    Vec2 getAnchorPoint() const { return anchor_; }
    Vec2 getAnchorPointInPoints() const;

    // Sets whether `setPosition` places the node's lower left corner instead of its anchor point.
    virtual void setIgnoreAnchorPointForPosition(bool ignore);

    Mat4 getNodeToParentTransform() const;
    Mat4 getNodeToWorldTransform() const;
    Mat4 getWorldToNodeTransform() const;
    Rect getBoundingBox() const;
    Vec2 convertToWorldSpace(Vec2 point) const;
    Vec2 convertToWorldSpaceAR(Vec2 point) const;  // `point` is relative to the node's anchor point
    Vec2 convertToNodeSpace(Vec2 point) const;     // returns a point far away if the node is scaled to 0
    Vec2 convertTouchToNodeSpace(const Touch* touch) const;

    // ---- Look.

    virtual void setVisible(bool visible);
    virtual bool isVisible() const { return visible_; }

    // Sets the opacity, from 0 (invisible) to 255 (opaque). Only the low 8 bits count.
    virtual void setOpacity(int opacity);
    virtual uint8_t getOpacity() const { return opacity_; }
    virtual void setColor(Color3 color);
    virtual Color3 getColor() const { return color_; }
    uint8_t getDisplayedOpacity() const { return displayedOpacity_; }
    Color3 getDisplayedColor() const { return displayedColor_; }
    virtual void updateDisplayedOpacity(uint8_t parentShown);
    virtual void updateDisplayedColor(Color3 parentShown);
    virtual void setCascadeOpacityEnabled(bool cascade);
    bool isCascadeOpacityEnabled() const { return cascadeOpacity_; }
    virtual void setCascadeColorEnabled(bool cascade);
    bool isCascadeColorEnabled() const { return cascadeColor_; }
    virtual void setOpacityModifyRGB(bool /*modify*/) {}
    virtual bool isOpacityModifyRGB() const { return false; }

    virtual void setName(const std::string& name) { name_ = name; }
    const std::string& getName() const { return name_; }
    virtual void setTag(int tag) { tag_ = tag; }
    int getTag() const { return tag_; }

    // ---- Entering and leaving scenes, pausing.

    // `onEnter` is called when the node enters a running scene, `onExit` when it leaves the scene. Timers,
    // updates, actions and listeners work only while the node runs and is not paused.
    virtual void onEnter();
    virtual void onExit();
    bool isRunning() const { return running_; }
    virtual void pause();
    virtual void resume();
    bool isPaused() const { return paused_; }
    bool isBeingDestroyed() const { return beingDestroyed_; }

    void setOnEnterCallback(Handler<void()> callback) { onEnterCallback_ = std::move(callback); }
    Handler<void()> getOnEnterCallback() const { return onEnterCallback_; }
    void setOnExitCallback(Handler<void()> callback) { onExitCallback_ = std::move(callback); }
    Handler<void()> getOnExitCallback() const { return onExitCallback_; }

    // ---- Timers. Their target is this node.

    virtual void update(float seconds);  // calls `update` of every enabled component

    void schedule(const Scheduler::Callback& callback, const std::string& key);
    void schedule(const Scheduler::Callback& callback, float interval, const std::string& key);
    void schedule(const Scheduler::Callback& callback, float interval, unsigned repeat, float delay,
                  const std::string& key);
    void scheduleOnce(const Scheduler::Callback& callback, float delay, const std::string& key);
    template <class T>
    void schedule(void (T::*method)(float), float interval = 0) {
        schedule(method, interval, Scheduler::forever, 0);
    }
    template <class T>
    void schedule(void (T::*method)(float), float interval, unsigned repeat, float delay) {
        scheduler().schedule(method, static_cast<T*>(this), interval, repeat, delay, waits());
    }
    template <class T>
    void scheduleOnce(void (T::*method)(float), float delay) {
        schedule(method, 0, 0, delay);
    }
    void scheduleUpdate();
    void scheduleUpdateWithPriority(int priority);
    void unschedule(const std::string& key);
    template <class T>
    void unschedule(void (T::*method)(float)) {
        unschedule(Scheduler::methodKey(method));
    }
    void unscheduleUpdate();
    void unscheduleAll();
    bool isScheduled(const std::string& key) const;
    template <class T>
    bool isScheduled(void (T::*method)(float)) const {
        return isScheduled(Scheduler::methodKey(method));
    }

    // ---- Actions.

    virtual Action* runAction(Action* action);  // starts the action and returns it; does nothing for null
    void stopAllActions();
    void stopAction(Action* action);
    void stopActionByTag(int tag);
    std::vector<Action*> getActionsByTag(int tag) const;
    size_t getNumberOfRunningActions() const;

    // ---- Components.

    // Adds a component. Returns false when the component belongs to a node already, or when this node has a
    // component of the same name.
    virtual bool addComponent(Component* component);

    Component* getComponent(const std::string& name) const;
    virtual bool removeComponent(const std::string& name);
    virtual bool removeComponent(Component* component);

    // ---- Slots for objects of other classes.

    virtual void setUserObject(Ref* object);
    Ref* getUserObject() const { return userObject_; }
    void setBatchNode(Ref* node);  // only the first call has an effect
    Ref* getBatchNode() const { return batchNode_; }
    virtual void setProgramState(GLProgramState* state);
    virtual GLProgramState* getProgramState() const { return programState_; }

    virtual void triggerLumoraTimelineEvent(int /*event*/) {}
    virtual int getLumoraTimelineEvent() const { return 0; }

    // ---- Drawing.

    static constexpr uint32_t flagTransformChanged = 1;

    virtual void visit(Renderer* renderer, const Mat4& parentTransform, uint32_t parentFlags);
    virtual void draw(Renderer* /*renderer*/, const Mat4& /*transform*/, uint32_t /*flags*/) {}
    uint32_t processParentFlags(const Mat4& parentTransform, uint32_t parentFlags);
    const Mat4& getModelViewTransform() const { return modelView_; }

protected:
    // Called whenever the colour or opacity that is shown may have changed, so that subclasses can renew
    // their vertices.
    virtual void updateColor() {}

private:
    friend class DrawPlace;

    static Scheduler& scheduler();
    bool waits() const { return !running_ || paused_; }

    bool accepts(const Node* child) const;
    void adopt(Node* child, RefVector<Node*>& list);
    void dismiss(Node* child, RefVector<Node*>& list, bool cleanup);
    void letGo(Node* child);
    void transformChanged() { toParentKnown_ = false; }
    void showOpacityBelow(uint8_t shown);
    void showColorBelow(Color3 shown);

    Node* parent_ = nullptr;
    RefVector<Node*> children_;
    RefVector<Node*> protectedChildren_;
    bool childrenUnsorted_ = false;
    bool protected_ = false;
    int localZ_ = 0;
    float globalZ_ = 0;
    uint64_t arrival_ = 0;  // order among siblings with the same z: a child added later has a higher number

    Vec2 position_;
    float positionZ_ = 0;
    Vec3 scale_{1, 1, 1};
    float rotationX_ = 0, rotationY_ = 0;
    Vec2 tilt_;  // rotation about the x axis and the y axis, in degrees
    Vec2 skew_;
    Size contentSize_;
    Vec2 anchor_;
    bool ignoreAnchor_ = false;
    mutable bool toParentKnown_ = false;
    mutable Mat4 toParent_;

    bool visible_ = true;
    uint8_t opacity_ = 255, displayedOpacity_ = 255;
    Color3 color_ = Color3::white, displayedColor_ = Color3::white;
    bool cascadeOpacity_ = false, cascadeColor_ = false;
    std::string name_;
    int tag_ = -1;

    bool running_ = false;
    bool exiting_ = false;
    bool paused_ = false;
    bool beingDestroyed_ = false;
    Handler<void()> onEnterCallback_, onExitCallback_;

    std::vector<RefPtr<Component>> components_;  // in the order in which they were added
    std::unordered_map<std::string, Component*> componentsByName_;

    RefPtr<Ref> userObject_;
    RefPtr<Ref> batchNode_;
    RefPtr<GLProgramState> programState_;

    Mat4 modelView_;
    bool drawnHere_ = false;  // whether the node was drawn since it was added to its parent
};

}  // namespace engine
