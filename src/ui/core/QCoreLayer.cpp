#include "ui/core/QCoreLayer.h"

#include <utility>

#include "engine/drawing/LogOnce.h"
#include "engine/drawing/Sprite.h"
#include "engine/events/EventDispatcher.h"
#include "engine/labels/Label.h"
#include "engine/scene/Director.h"
#include "engine/services/Log.h"
#include "ui/qj/node.h"
#include "ui/qj/other.h"

using namespace engine;
using lumora::ZUBAnimationManager;

// Blocks the touches of a layer for as long as this object exists. If several such objects block a layer, it
// gets touches again when the last of them is gone.
class QCoreLayer::TouchBlock {
public:
    explicit TouchBlock(QCoreLayer* layer) : layer_(layer) {
        ++layer->blockCount;
        switchTouches(false);
    }
    ~TouchBlock() {
        if (layer_ && --layer_->blockCount == 0) switchTouches(true);
    }
    TouchBlock(const TouchBlock&) = delete;
    TouchBlock& operator=(const TouchBlock&) = delete;

private:
    void switchTouches(bool on) {
        qj::node::setNodeUserEnable(layer_, on);
        layer_->interactive = on;
    }

    WeakPtr<QCoreLayer> layer_;
};

// ---- Functions that the scene reader and the timeline player call

void QCoreLayer::setUserObject(Ref* object) {
    Layer::setUserObject(object);
    if (auto* const manager = dynamic_cast<ZUBAnimationManager*>(object)) animationManager = manager;
}

void QCoreLayer::onEnter() {
    Layer::onEnter();
    if (animationManager) animationManager->setDelegate(this);
}

// Called when the layer leaves the running scene. Keeps the layer alive until the function returns, because
// the timeline player lets go of the layer here and may have been its last owner.
void QCoreLayer::onExit() {
    const RefPtr<QCoreLayer> kept(this);
    Layer::onExit();
    if (animationManager) animationManager->setDelegate(nullptr);
}

bool QCoreLayer::onAssignZUBMemberVariable(Ref* target, const std::string& member, Node* node) {
    if (target != this || node == this || member.empty()) return false;
    members[member] = node;
    if (auto* const nested = dynamic_cast<QCoreLayer*>(node)) {
        nested->coreButtonCallback = [layer = WeakPtr<QCoreLayer>(this)](QCoreLayer* source, int tag) {
            if (layer) layer->OnClickCoreButton(source, tag);
        };
    }
    return true;
}

lumora::ControlSelector QCoreLayer::onResolveZUBCCControlSelector(Ref* target, const std::string& name) {
    if (target != this) return nullptr;
    if (name == "OnClickCCBButton") {
        return static_cast<lumora::ControlSelector>(&QCoreLayer::OnClickCCBButton);
    }
    if (name == "OnClickButton") return static_cast<lumora::ControlSelector>(&QCoreLayer::OnClickButton);
    return nullptr;
}

lumora::MenuItemSelector QCoreLayer::onResolveZUBCCMenuItemSelector(Ref* /*target*/,
                                                                    const std::string& /*name*/) {
    return nullptr;
}

// Adds a listener for the event that the timeline player sends at a callback keyframe. The listener runs the
// function that setTimelineCallback has set. The returned handler does nothing.
lumora::CallFuncSelector QCoreLayer::onResolveZUBCCCallFuncSelector(Ref* target, const std::string& name) {
    const std::string event = "__CCCallFuncSelector__" + name;
    if (target == this && callFuncListeners.insert(event).second) {
        const auto run = [this, name](CustomEvent*) {
            const auto found = timelineCallbacks.find(name);
            if (found != timelineCallbacks.end()) return found->second();
            logOnce("Nobody has the handler " + name + " of a timeline");
        };
        Director::getInstance()->getEventDispatcher()->addListener(CustomListener::create(event, run), this);
    }
    return static_cast<lumora::CallFuncSelector>(&QCoreLayer::onTimeLineCallback);
}

void QCoreLayer::setTimelineCallback(const std::string& name, Callback callback) {
    timelineCallbacks[name] = std::move(callback);
}

// ---- Timelines

void QCoreLayer::playAnimation(const std::string& name, Callback callback, bool blockTouches) {
    play(name, std::move(callback), blockTouches ? this : nullptr);
}

void QCoreLayer::playAnimationOther(QCoreLayer* other, const std::string& name, Callback callback,
                                    bool blockTouches) {
    if (!other) return;
    const auto ended = [layer = WeakPtr<QCoreLayer>(this), callback] {
        if (layer) callback();
    };
    other->play(name, ended, blockTouches ? this : nullptr);
}

// Plays a timeline and blocks the touches of `blocked` meanwhile. Touch blocks from an earlier run of the
// same timeline last until the end of this run. If the file has no such timeline, nothing runs, and the
// blocks end at once.
void QCoreLayer::play(const std::string& name, Callback callback, QCoreLayer* blocked) {
    if (!animationManager) return;
    const RefPtr<ZUBAnimationManager> manager(animationManager);
    const RefPtr<QCoreLayer> kept(this);
    endCallbacks[name] = std::move(callback);
    TouchBlocks blocks = std::exchange(touchBlocks[name], {});
    if (blocked) blocks.push_back(std::make_shared<TouchBlock>(blocked));
    manager->runAnimationsForSequenceNamed(name);
    if (manager->getRunningSequenceName() == name) touchBlocks[name] = std::move(blocks);
}

void QCoreLayer::completedAnimationSequenceNamed(const std::string& name, int /*sequenceId*/, int /*tag*/) {
    touchBlocks.erase(name);
    const auto entry = endCallbacks.extract(name);
    if (!entry.empty()) entry.mapped()();
}

// Called when a timeline was stopped before its end. The timeline no longer blocks touches then. Its callback
// stays stored: the next run that reaches the end calls it, unless `play` has replaced it.
void QCoreLayer::stopAnimationSequenceNamed(const std::string& name, int /*sequenceId*/, int /*tag*/) {
    touchBlocks.erase(name);
}

float QCoreLayer::playAnimations(std::vector<std::string> names, Callback callback) {
    if (names.empty()) {
        callback();
        return 0;
    }
    const float seconds = getAnimationsTime(names);
    const std::string first = names.front();
    names.erase(names.begin());
    playAnimation(first, [this, names, callback] { playAnimations(names, callback); });
    return seconds;
}

float QCoreLayer::getAnimationTime(const std::string& name) const {
    if (!animationManager) return 0;
    if (animationManager->getSequenceId(name) < 0) {
        log("======getAnimaTime %s is -1=======", name.c_str());
        return 0;
    }
    return animationManager->getSequenceDuration(name);
}

float QCoreLayer::getAnimationsTime(const std::vector<std::string>& names) const {
    float seconds = 0;
    for (const std::string& name : names) seconds += getAnimationTime(name);
    return seconds;
}

bool QCoreLayer::forkAni(Node* source, Node* copy) {
    if (!animationManager) return false;
    source->getParent()->addChild(copy, source->getLocalZOrder());
    copy->setPosition(source->getPosition());
    animationManager->moveAnimationsFromNode(source, copy);
    return true;
}

// ---- Buttons of scene files

void QCoreLayer::OnClickCCBButton(Ref* /*sender*/, Control::EventType event) {
    const auto play = [this](const char* timeline) {
        if (animationManager) animationManager->runAnimationsForSequenceNamed(timeline);
    };
    const auto cancel = [&] {
        buttonPressed = false;
        lastButtonEvent = Control::TouchCancel;
        play("up");
    };
    switch (event) {
        case Control::DragInside:
        case Control::DragEnter:
        case Control::DragExit:
            return;
        case Control::TouchDown:
            if (lastButtonEvent == Control::TouchDown) return cancel();
            lastButtonEvent = Control::TouchDown;
            buttonPressed = true;
            return play("down");
        case Control::TouchUpInside:
            if (lastButtonEvent == Control::TouchUpInside) return cancel();
            if (!buttonPressed) return;
            buttonPressed = false;
            lastButtonEvent = Control::TouchUpInside;
            if (std::exchange(clickLatch, false)) scheduleOnce(&QCoreLayer::clickBtnSechel, 0.05f);
            return play("up");
        default:
            if (lastButtonEvent != Control::TouchCancel) cancel();
    }
}

void QCoreLayer::clickBtnSechel(float /*seconds*/) {
    const RefPtr<QCoreLayer> kept(this);
    coreButtonCallback(this, getTag());
}

void QCoreLayer::OnClickCoreButton(QCoreLayer* /*source*/, int tag) {
    coreButtonCallback(this, tag);
}

void QCoreLayer::OnClickButton(Ref* sender, Control::EventType event) {
    const RefPtr<QCoreLayer> kept(this);
    clickWithLayer(this, sender, event);
    clickWithSender(sender, event);
    if (const auto* const node = dynamic_cast<Node*>(sender)) clickWithTag(node->getTag());
}

// ---- Popups

void QCoreLayer::presentModalViewDirectO(Node* node, bool centred, Vec2 position, Callback shown,
                                         Callback touchEnded) {
    const auto ended = [touchEnded](Touch*, Event*) { touchEnded(); };
    qj::node::addSwallowTouchToNode(node, nullptr, ended, false, nullptr);
    addChild(node);
    node->setIgnoreAnchorPointForPosition(false);
    node->setAnchorPoint({0.5f, 0.5f});
    const Size window = Director::getInstance()->getWindowSize();
    node->setPosition(centred ? Vec2(window.width / 2, window.height / 2) : position);
    shown();
}

void QCoreLayer::dismissModalViewDirectO(Node* node, Callback dismissed) {
    if (node) node->removeFromParent();
    dismissed();
}

// ---- Named nodes

void QCoreLayer::setQjSpriteFrame(const std::string& member, const std::string& frame) {
    if (auto* const sprite = getMember<Sprite>(member)) sprite->setSpriteFrame(frame);
}

void QCoreLayer::setQjNodeVisible(const std::string& member, bool visible) {
    if (Node* const node = getMember(member)) node->setVisible(visible);
}

void QCoreLayer::setQjLableStr(const std::string& member, const std::string& text) {
    if (auto* const label = getMember<Label>(member)) label->setString(text);
}

// ---- Input

void QCoreLayer::registerTouchListener() {
    qj::node::addSingleTouchListener(
        this, [this](Touch* touch, Event* event) { return onTouchBegan(touch, event); },
        [this](Touch* touch, Event* event) { onTouchMoved(touch, event); },
        [this](Touch* touch, Event* event) { onTouchEnded(touch, event); },
        [this](Touch* touch, Event* event) { onTouchCancelled(touch, event); }, true);
}

void QCoreLayer::registerKeyboardListener() {
    qj::other::addKeyboardListener(
        this, [this](KeyCode code, Event* event) { onKeyPressed(code, event); },
        [this](KeyCode code, Event* event) { onKeyReleased(code, event); });
}
