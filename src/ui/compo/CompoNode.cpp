/*
 * Arranges and synchronizes nodes, plays skeleton animations, and ties functions to the moments
 * when the owner enters or leaves the scene or is touched. Functions for entering and leaving sit
 * in two hooks, which map names to functions. The first function added to a hook installs a
 * closure on the owner; when the owner calls it, the hook runs its functions and then carries out
 * the removals that were asked for. Touch listeners and shields are built by helpers in `compo`
 * and attached to the owner, so the component keeps no reference to them.
 */
#include "ui/compo/CompoNode.h"

#include <algorithm>

#include "engine/drawing/DrawNode.h"
#include "engine/events/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/widgets/ControlButton.h"
#include "skeleton/SkeletonNode.h"
#include "ui/compo/ButtonLooks.h"
#include "ui/compo/TouchShield.h"

using namespace engine;

// The key of the callback that the owner had before this component.
static const std::string ownCallback = "__Default__";

// Removes all functions for entering and leaving the scene, but not the callback that the owner had before.
void CompoNode::onRemove() {
    for (Hook* hook : {enterHook.get(), exitHook.get()}) {
        // The owner's callback can keep a hook alive after the component is gone. Erasing the
        // entries here is what stops the component's functions from being called then, while the
        // owner's earlier callback goes on working through the hook.
        std::erase_if(hook->functions, [](const auto& entry) { return entry.first != ownCallback; });
    }
}

void CompoNode::unifyChildrenGapX(const std::vector<int>& slots) {
    // This is a copy of the list, so the erase below only leaves children out of the layout and
    // takes none away from the owner. Without a DrawNode, the search ends at the end of the list
    // and nothing is erased.
    std::vector<Node*> children = getOwner()->getChildren().items();
    const auto isDrawing = [](const Node* child) { return dynamic_cast<const DrawNode*>(child); };
    children.erase(std::find_if(children.begin(), children.end(), isDrawing), children.end());
    spreadOverSlots(children, slots);
}

// The values are copied as they are, without converting between parents. Two nodes with equal
// positions therefore meet on the screen only if their parents' coordinates agree.
void CompoNode::syncMember(Node* other, bool fromOwner, const std::set<Member>& members) {
    const Node* const from = fromOwner ? getOwner() : other;
    Node* const to = fromOwner ? other : getOwner();
    for (const Member member : members) {
        switch (member) {
            case Member::Position:
                to->setPosition(from->getPosition());
                break;
            case Member::ScaleX:
                to->setScaleX(from->getScaleX());
                break;
            case Member::ScaleY:
                to->setScaleY(from->getScaleY());
                break;
            case Member::GlobalZOrder:
                to->setGlobalZOrder(from->getGlobalZOrder());
                break;
            case Member::LocalZOrder:
                to->setLocalZOrder(from->getLocalZOrder());
                break;
        }
    }
}

skeleton::TrackEntry* CompoNode::playAni(const std::string& name, int track, bool loop) {
    auto* const skeleton = dynamic_cast<skeleton::SkeletonNode*>(getOwner());
    return skeleton ? skeleton->setAnimation(track, name, loop) : nullptr;
}

// ---- Callbacks

void CompoNode::triggerAll() {
    const auto called = funcs;  // a copy, because a function may add more functions to the list
    // The list is not emptied, so each trigger calls the same functions again. A function added
    // during this loop waits for the next trigger.
    for (const auto& function : called) function();
}

void CompoNode::Hook::run() {
    const auto called = functions;  // a copy, because a function may add more functions to the list
    // The map sorts by name, so the functions don't run in the order in which they were added. The
    // owner's earlier callback has no special place either: its key starts with an underscore,
    // which in ASCII comes after capital letters and before small ones.
    for (const auto& [name, function] : called) function();
    // A function that asks for its own removal while it runs is erased here, at the end of the
    // same run. Names that are not in the map are ignored. The requests are then cleared, so that
    // they can't hit a function added later under the same name.
    for (const std::string& name : pendingRemovals) functions.erase(name);
    pendingRemovals.clear();
}

// Adds a function to a hook. The first function also installs the hook as the owner's callback, which then
// keeps the hook alive.
void CompoNode::addTo(const std::shared_ptr<Hook>& hook, const std::string& name, Handler<void()> function,
                      Handler<void()> (Node::*get)() const, void (Node::*set)(Handler<void()>)) {
    // The component holds one reference and the installed closure a second one, so a count of 1
    // means that the owner doesn't call this hook. `hook` must stay a reference parameter: passed
    // by value, it would raise the count to 2, and the closure would never be installed.
    const bool isInstalled = hook.use_count() > 1;
    if (!isInstalled) {
        // The owner's callback has to be read before it is replaced, or the hook would store its
        // own closure and call itself without end. An empty callback is not stored, because run()
        // calls each entry without a check.
        if (const Handler<void()> own = (getOwner()->*get)()) hook->functions[ownCallback] = own;
        (getOwner()->*set)([hook] { hook->run(); });
    }
    // A name that is already in the map gets the new function in place of the old one.
    hook->functions[name] = std::move(function);
}

void CompoNode::addOnEnterFunc(const std::string& name, Handler<void()> function) {
    addTo(enterHook, name, std::move(function), &Node::getOnEnterCallback, &Node::setOnEnterCallback);
}

void CompoNode::addOnExitFunc(const std::string& name, Handler<void()> function) {
    addTo(exitHook, name, std::move(function), &Node::getOnExitCallback, &Node::setOnExitCallback);
}

// ---- Touches

static void listen(TouchListener* listener, Node* owner) {
    Director::getInstance()->getEventDispatcher()->addListener(listener, owner);
}

void CompoNode::addTouch(Control::Function callback, bool swallow) {
    listen(compo::createButtonListener(getOwner(), std::move(callback), swallow), getOwner());
}

void CompoNode::addTouchListener(compo::PointCallback began, compo::PointCallback moved,
                                 compo::PointCallback ended, bool swallow) {
    listen(compo::createPointListener(getOwner(), began, moved, ended, swallow), getOwner());
}

void CompoNode::addSlideListener(Handler<void()> onTap, compo::SlideCallback onSlideLeft,
                                 compo::SlideCallback onSlideRight, Handler<void()> onRelease) {
    listen(compo::createSlideListener(getOwner(), onTap, compo::bySide(onSlideLeft, onSlideRight), onRelease),
           getOwner());
}

// ---- Touch shields

static ControlButton* createShield() {
    ControlButton* const button = ControlButton::create();
    compo::setBackground(button, "empty_for_crash.png", "", "", "");
    return button;
}

void CompoNode::addShield(int tag) {
    // The child is found by its name alone when it is removed, so this name and the one in
    // removeShield must be built from the same three parts.
    compo::addShield(getOwner(), compo::shieldName("CompoNode", getOwner(), tag), tag, createShield);
}

void CompoNode::removeShield(int tag) {
    getOwner()->removeChild(compo::shieldName("CompoNode", getOwner(), tag));
}
