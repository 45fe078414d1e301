/*
 * Builds and walks the tree of nodes: it links children to parents, takes them in and out of a
 * running scene, and draws them in order of z. Children lie in two lists, ordinary and protected,
 * which share the same code for adding (`accepts`, then `adopt`) and for removal (`dismiss`, then
 * `letGo`). Timers, actions and listeners are held by the Director's services, so a node registers
 * there and must sign off before it dies. Callbacks may change the tree while it is being walked,
 * so entering, leaving and cleaning up loop over copies of the lists.
 */
#include "engine/scene/Node.h"

#include <algorithm>

#include "engine/actions/ActionManager.h"
#include "engine/drawing/GLProgramState.h"
#include "engine/events/EventDispatcher.h"
#include "engine/scene/Component.h"
#include "engine/scene/Director.h"
#include "engine/services/Log.h"

namespace engine {

static ActionManager& actionManager() {
    return *Director::getInstance()->getActionManager();
}

static EventDispatcher& dispatcher() {
    return *Director::getInstance()->getEventDispatcher();
}

Scheduler& Node::scheduler() {
    return *Director::getInstance()->getScheduler();
}

Node::Node() = default;

// Calls `onRemove` of each component while the children are still there. During these calls
// `isBeingDestroyed` returns true, and slots such as `getUserObject` are empty already.
Node::~Node() {
    beingDestroyed_ = true;
    ignoreReferences();

    batchNode_.reset();
    userObject_.reset();
    programState_.reset();
    while (!components_.empty()) removeComponent(components_.front());

    // The services refer to this node by its address, so its entries must be gone before the
    // memory is.
    actionManager().removeAllActionsFromTarget(this);
    scheduler().unscheduleAll(this);
    dispatcher().removeListenersOf(this);
    dispatcher().dropTouchesOf(this);

    // Children that are referenced elsewhere outlive this node, so their parent pointers are
    // cleared before the lists are emptied. `onExit` is not called for them here.
    for (RefVector<Node*>* list : {&children_, &protectedChildren_}) {
        for (Node* child : *list) letGo(child);
        list->clear();
    }
}

// ---- Tree

bool Node::accepts(const Node* child) const {
    // The test for null has to come first, because the next one reads the child's parent.
    if (!child) {
        log("There is no child to add to \"%s\"", name_.c_str());
    } else if (child->parent_) {
        log("\"%s\" has a parent already and is not added to \"%s\"", child->name_.c_str(), name_.c_str());
    } else if (child == this) {
        log("\"%s\" is not added to itself", name_.c_str());
    } else {
        return true;
    }
    return false;
}

void Node::adopt(Node* child, RefVector<Node*>& list) {
    // One counter serves all nodes, so a child that is removed and added again gets a higher
    // number and goes behind siblings with the same z.
    static uint64_t arrivals = 0;
    const KeepAlive kept(child);
    child->parent_ = this;
    // Compares addresses, not contents: the flag records which of the two lists holds the child.
    // `removeFromParent` relies on it later.
    child->protected_ = &list == &protectedChildren_;
    child->arrival_ = ++arrivals;
    // Makes the next drawing report a changed transform, even if the matrix happens to equal the
    // one from the former parent.
    child->drawnHere_ = false;
    list.pushBack(child);
    childrenUnsorted_ = true;
    if (cascadeOpacity_) child->updateDisplayedOpacity(displayedOpacity_);
    if (cascadeColor_) child->updateDisplayedColor(displayedColor_);
    // Comes last because `onEnter` runs callbacks, which must find the child fully linked and may
    // even remove it again. `kept` holds the child until this function ends.
    if (running_) child->onEnter();
}

void Node::addChild(Node* child) {
    if (accepts(child)) adopt(child, children_);
}

void Node::addChild(Node* child, int z) {
    // The check comes before any change, so a child that is refused keeps its old z. The overloads
    // with a tag or a name follow the same order.
    if (!accepts(child)) return;
    child->localZ_ = z;
    adopt(child, children_);
}

void Node::addChild(Node* child, int z, int tag) {
    if (!accepts(child)) return;
    child->localZ_ = z;
    child->setTag(tag);
    adopt(child, children_);
}

void Node::addChild(Node* child, int z, const std::string& name) {
    if (!accepts(child)) return;
    child->localZ_ = z;
    child->setName(name);
    adopt(child, children_);
}

void Node::addProtectedChild(Node* child, int z) {
    if (!accepts(child)) return;
    child->localZ_ = z;
    adopt(child, protectedChildren_);
}

// Removes a child, unless its `onExit` or `cleanup` has done so already.
void Node::dismiss(Node* child, RefVector<Node*>& list, bool cleanup) {
    // This test makes it harmless to pass null, a child of another node or a child that has been
    // removed already.
    if (!child || !list.contains(child)) return;
    const KeepAlive kept(child);
    // The child leaves the scene while it is still linked, so its callbacks can still reach the
    // parent.
    if (child->running_) child->onExit();
    if (cleanup) child->cleanup();
    if (child->parent_ != this) return;
    letGo(child);
    list.eraseObject(child);
}

// Leaves the child without a parent. It then shows its own opacity and colour again.
void Node::letGo(Node* child) {
    child->parent_ = nullptr;
    if (cascadeOpacity_) child->updateDisplayedOpacity(255);
    if (cascadeColor_) child->updateDisplayedColor(Color3::white);
}

void Node::removeFromParent(bool cleanup) {
    if (!parent_) return;
    // The list must match the flag, because `dismiss` does nothing when the child is not in the
    // list it is given.
    if (protected_) {
        parent_->removeProtectedChild(this, cleanup);
    } else {
        parent_->removeChild(this, cleanup);
    }
}

void Node::removeChild(Node* child, bool cleanup) {
    dismiss(child, children_, cleanup);
}

void Node::removeChild(int tag, bool cleanup) {
    // If several children have the tag, one call removes just the first of them. If none has it,
    // `dismiss` receives null and returns.
    dismiss(getChildByTag(tag), children_, cleanup);
}

void Node::removeChild(const std::string& name, bool cleanup) {
    dismiss(getChildByName(name), children_, cleanup);
}

void Node::removeAllChildren(bool cleanup) {
    const KeepAlive kept(this);
    // Loops over a copy because `dismiss` erases from `children_`. Children that callbacks add
    // meanwhile are not in the copy and stay, as do protected children.
    const RefVector<Node*> children = children_;
    for (Node* child : children) dismiss(child, children_, cleanup);
}

void Node::removeProtectedChild(Node* child, bool cleanup) {
    dismiss(child, protectedChildren_, cleanup);
}

void Node::cleanup() {
    stopAllActions();
    unscheduleAll();
    // The braces copy both lists before the first call, so an override of `cleanup` may change the
    // lists without upsetting the loops.
    for (const RefVector<Node*>& children : {children_, protectedChildren_}) {
        for (Node* child : children) child->cleanup();
    }
}

// Searches direct ordinary children and returns the first match in the list's present order. As
// sorting reorders the list, a tag that is used twice may lead to another child after a drawing.
Node* Node::getChildByTag(int tag) const {
    const auto found =
        std::find_if(children_.begin(), children_.end(), [&](Node* c) { return c->tag_ == tag; });
    return found == children_.end() ? nullptr : *found;
}

Node* Node::getChildByName(const std::string& name) const {
    const auto found =
        std::find_if(children_.begin(), children_.end(), [&](Node* c) { return c->name_ == name; });
    return found == children_.end() ? nullptr : *found;
}

// Goes depth first, with each node before those below it: if A has the child B and C is A's
// sibling, the order is A, B, C. The first true is passed up through all levels and ends the whole
// walk.
static bool visitBelow(const Node* node, const std::function<bool(Node*)>& visitor) {
    const RefVector<Node*>& children = node->getChildren();
    for (size_t i = 0; i < children.size(); ++i) {
        if (visitor(children[i]) || visitBelow(children[i], visitor)) return true;
    }
    return false;
}

void Node::forEachDescendant(const std::function<bool(Node*)>& visitor) {
    visitBelow(this, visitor);
}

void Node::setLocalZOrder(int z) {
    localZ_ = z;
    // Only marks the list. The sorting waits until the next `sortAllChildren`, so many changes of
    // z in one frame cost one sort.
    if (parent_) parent_->childrenUnsorted_ = true;
}

void Node::setGlobalZOrder(float z) {
    // No list is marked as unsorted, because siblings are sorted by local z alone. `DrawPlace`
    // compares the global z.
    globalZ_ = z;
}

void Node::sortAllChildren() {
    if (!childrenUnsorted_) return;
    childrenUnsorted_ = false;
    const auto inOrder = [](const Node* a, const Node* b) {
        // Equal z falls back to the order of arrival, so a child whose z changes and changes back
        // returns to its old place. Written as z/arrival, 1/5, 0/9, 1/3 becomes 0/9, 1/3, 1/5.
        return a->localZ_ != b->localZ_ ? a->localZ_ < b->localZ_ : a->arrival_ < b->arrival_;
    };
    children_.stableSort(inOrder);
    protectedChildren_.stableSort(inOrder);
}

// Sorts without drawing. Unlike `visit`, it also reaches the nodes below invisible ones.
void Node::sortTree() {
    sortAllChildren();
    for (const RefVector<Node*>* list : {&children_, &protectedChildren_}) {
        for (Node* child : *list) child->sortTree();
    }
}

// ---- Entering and leaving scenes, pausing

void Node::onEnter() {
    if (running_) return;
    const KeepAlive kept(this);
    // Must be set before `resume`, which otherwise returns early. It also makes a child that is
    // added during the loop enter through `adopt`; the copied lists do not contain that child.
    running_ = true;
    resume();
    for (const RefVector<Node*>& children : {children_, protectedChildren_}) {
        for (Node* child : children) {
            // An earlier child's callback may have taken this node out of the scene or removed
            // this child, so both are checked again before each call.
            if (running_ && child->parent_ == this) child->onEnter();
        }
    }
    if (running_) onEnterCallback_();
}

void Node::onExit() {
    // `running_` stays true until the end, so `exiting_` is what stops a second pass when a
    // callback removes this node while it is leaving.
    if (!running_ || exiting_) return;
    const KeepAlive kept(this);
    exiting_ = true;
    onExitCallback_();
    for (const RefVector<Node*>& children : {children_, protectedChildren_}) {
        for (Node* child : children) {
            if (child->parent_ == this) child->onExit();
        }
    }
    // Timers and actions are paused, not removed, so they go on if the node enters a scene again.
    // `cleanup` is what removes them.
    scheduler().pauseTarget(this);
    actionManager().pauseTarget(this);
    dispatcher().dropTouchesOf(this);
    running_ = false;
    exiting_ = false;
}

// Affects this node alone; its children keep running.
void Node::pause() {
    paused_ = true;
    scheduler().pauseTarget(this);
    actionManager().pauseTarget(this);
    dispatcher().dropTouchesOf(this);
}

// Lets timers and actions run again. If the node is not in a running scene, they wait until it enters one.
void Node::resume() {
    paused_ = false;
    if (!running_) return;
    scheduler().resumeTarget(this);
    actionManager().resumeTarget(this);
}

// ---- Timers and actions

void Node::schedule(const Scheduler::Callback& callback, const std::string& key) {
    schedule(callback, 0, key);
}

void Node::schedule(const Scheduler::Callback& callback, float interval, const std::string& key) {
    schedule(callback, interval, Scheduler::forever, 0, key);
}

void Node::schedule(const Scheduler::Callback& callback, float interval, unsigned repeat, float delay,
                    const std::string& key) {
    // The other overloads and `scheduleOnce` end here, so the state from `waits` is passed on in
    // one place.
    scheduler().add(callback, this, this, interval, repeat, delay, waits(), key);
}

void Node::scheduleOnce(const Scheduler::Callback& callback, float delay, const std::string& key) {
    schedule(callback, 0, 0, delay, key);
}

void Node::scheduleUpdate() {
    scheduleUpdateWithPriority(0);
}

void Node::scheduleUpdateWithPriority(int priority) {
    scheduler().scheduleUpdate(this, priority, waits());
}

void Node::unschedule(const std::string& key) {
    scheduler().unschedule(key, this);
}

void Node::unscheduleUpdate() {
    scheduler().unscheduleUpdate(this);
}

void Node::unscheduleAll() {
    scheduler().unscheduleAll(this);
}

bool Node::isScheduled(const std::string& key) const {
    return scheduler().isScheduled(key, this);
}

Action* Node::runAction(Action* action) {
    // Null is ignored and handed back, so the result can be used as the argument was.
    if (action) actionManager().addAction(action, this, waits());
    return action;
}

void Node::stopAllActions() {
    actionManager().removeAllActionsFromTarget(this);
}

void Node::stopAction(Action* action) {
    actionManager().removeAction(action, this);
}

void Node::stopActionByTag(int tag) {
    actionManager().removeActionsByTag(tag, this);
}

std::vector<Action*> Node::getActionsByTag(int tag) const {
    return actionManager().getActionsByTag(tag, this);
}

size_t Node::getNumberOfRunningActions() const {
    return actionManager().getNumberOfRunningActions(this);
}

// ---- Components

// Calls `update` of all enabled components. A component that is added meanwhile is first called in the next
// frame, and a removed one is not called any more. The calls end when the node has lost its last reference.
void Node::update(float seconds) {
    if (components_.empty()) return;
    const std::vector<RefPtr<Component>> components = components_;
    for (Component* component : components) {
        if (getReferenceCount() == 0) return;
        // `removeComponent` clears the owner, which is how a component removed during this loop is
        // recognised. The copied list keeps it alive until then.
        if (component->getOwner() == this && component->isEnabled()) component->update(seconds);
    }
}

bool Node::addComponent(Component* component) {
    if (!component) {
        log("There is no component to add to \"%s\"", name_.c_str());
        return false;
    }
    // Names are unique within a node. `emplace` fails on a name that is taken and then changes
    // nothing, and it is not reached if the component has an owner.
    if (component->owner_ || !componentsByName_.emplace(component->getName(), component).second) return false;
    components_.push_back(component);
    component->owner_ = this;
    return true;
}

Component* Node::getComponent(const std::string& name) const {
    const auto found = componentsByName_.find(name);
    return found == componentsByName_.end() ? nullptr : found->second;
}

bool Node::removeComponent(const std::string& name) {
    return removeComponent(getComponent(name));
}

bool Node::removeComponent(Component* component) {
    const auto found = std::find(components_.begin(), components_.end(), component);
    if (!component || found == components_.end()) return false;
    // Takes over the list's reference, so the component survives the erasure and can still receive
    // `onRemove`.
    const RefPtr<Component> kept = std::move(*found);
    components_.erase(found);
    // Searches by pointer instead of by name, so it does not depend on the component still having
    // the name it was stored under.
    std::erase_if(componentsByName_, [component](const auto& entry) { return entry.second == component; });
    // The component is out of both containers by now, so removing it again from within `onRemove`
    // just returns false. Its owner is still set during the call.
    component->onRemove();
    component->owner_ = nullptr;
    return true;
}

// ---- Slots for objects of other classes

void Node::setUserObject(Ref* object) {
    userObject_ = object;
}

void Node::setBatchNode(Ref* node) {
    // The first object stays: later calls have no effect while the slot is filled.
    if (!batchNode_) batchNode_ = node;
}

void Node::setProgramState(GLProgramState* state) {
    programState_ = state;
}

// ---- Drawing pass

// Returns the flags for this node and its children: those of the parent and, if the node's transform has
// changed since the last drawing, `flagTransformChanged`.
uint32_t Node::processParentFlags(const Mat4& parentTransform, uint32_t parentFlags) {
    const Mat4 modelView = parentTransform * getNodeToParentTransform();
    // The product includes the parent's matrix, so a node that stands still under a moved parent
    // also counts as changed.
    const bool changed = !drawnHere_ || modelView != modelView_;
    modelView_ = modelView;
    drawnHere_ = true;
    return changed ? parentFlags | flagTransformChanged : parentFlags;
}

void Node::visit(Renderer* renderer, const Mat4& parentTransform, uint32_t parentFlags) {
    // Skips the children too. `modelView_` keeps its last drawn value, so a node that is shown
    // again is compared with that.
    if (!visible_) return;
    const uint32_t flags = processParentFlags(parentTransform, parentFlags);
    Director* director = Director::getInstance();
    director->pushMatrix();
    director->loadMatrix(modelView_);
    sortAllChildren();

    // Visits ordinary and protected children together, sorted by z. Of two children with the same z the
    // protected one comes first.
    size_t ordinary = 0, guarded = 0;
    // Merges the two sorted lists up to `limit`. The indices live outside, so the second call
    // continues where the first stopped. With ordinary z -1, 0, 2 and protected z -1, 2, the order
    // is protected -1, ordinary -1, this node, ordinary 0, protected 2, ordinary 2.
    const auto visitBelow = [&](int64_t limit) {
        for (;;) {
            Node* child = ordinary < children_.size() ? children_[ordinary] : nullptr;
            Node* other = guarded < protectedChildren_.size() ? protectedChildren_[guarded] : nullptr;
            const bool takeOther = other && (!child || other->localZ_ <= child->localZ_);
            Node* next = takeOther ? other : child;
            if (!next || next->localZ_ >= limit) return;
            ++(takeOther ? guarded : ordinary);
            next->visit(renderer, modelView_, flags);
        }
    };
    visitBelow(0);
    draw(renderer, modelView_, flags);
    // The limit is wider than an int, so even a child with the largest possible z is below it.
    visitBelow(INT64_MAX);
    director->popMatrix();
}

}  // namespace engine
