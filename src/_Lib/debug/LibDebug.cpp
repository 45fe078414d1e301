/*
 * Runs the developers' overlay: two switches, the nodes whose visibility depends on them,
 * draggable nodes and a label for the finger's position. Switching it on builds the switches,
 * starts LibKey and schedules update, which then puts the main switch into whichever scene is
 * shown and triggers the functions of CompoFunc. A click does not push visibility to the debug
 * nodes; each has a function that reads the switches again whenever it is triggered. Dragged
 * places are kept in UserStore, while the global switch starts anew with the program.
 */
#include "_Lib/debug/LibDebug.h"

#include <algorithm>
#include <climits>

#include "_Lib/debug/CompoFunc.h"
#include "_Lib/debug/LibKey.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/FileUtils.h"
#include "engine/files/UserStore.h"
#include "engine/labels/Label.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/services/Folders.h"
#include "engine/services/Log.h"
#include "engine/time/Scheduler.h"

using namespace engine;
using libdebug::CompoFunc;
using libdebug::LibKey;

// Constructed before the strings below, because objects of one file are initialized in order, so
// the constructor must not use them.
LibDebug _LibDebug;

namespace {

#ifdef DEBUG_OVERLAY
constexpr bool isDebugBuild = true;
#else
constexpr bool isDebugBuild = false;
#endif

const std::string switchKey = "2021_11_02_20_14_LibDebugData_NodeVisible";
const std::string dragKey = "2022_03_11_15_27_LibDebug_DragMove";

bool answer(bool isTrue, const LibDebug::Function& function) {
    if (isTrue && function) function();
    return isTrue;
}

void listen(TouchListener* listener, Node* node) {
    Director::getInstance()->getEventDispatcher()->addListener(listener, node);
}

}  // namespace

// ---- The build

bool LibDebug::isDebug(const Function& function) {
    return answer(isDebugBuild, function);
}

bool LibDebug::isRelease(const Function& function) {
    return answer(!isDebugBuild, function);
}

bool LibDebug::isAndroid(const Function& function) {
    return answer(true, function);
}

bool LibDebug::isEnable(const Function& function) const {
    return answer(enabled_, function);
}

// ---- Switches

void LibDebug::setEnable(bool enable) {
    if (!enable || enabled_) return;
    init();
    enabled_ = true;
    LibKey::getInstance()->setEnable(true);
}

void LibDebug::init() {
    shown_ = UserStore::getInstance()->getBool(switchKey, false);
    mainSwitch_ = createDebugButton("", 30);
    // The switch has no parent yet, and update later takes it from one scene to the next, so it
    // needs a reference of its own. The global switch and the cursor label hang below it and stay
    // alive with it.
    mainSwitch_->retain();
    mainSwitch_->setSwallowTouches(false);
    mainSwitch_->addTarget(
        nullptr, [this](Ref*, Control::EventType event) { clickMainSwitch(event); }, getAllControlEvent());
    mainSwitch_->setPosition(posInVisibleSize(50, 93));
    dragMove(mainSwitch_, "_mainSwitch");

    // The global switch is hidden below the main switch. Developers who need it have to make it visible.
    globalSwitch_ = createDebugButton("", 30);
    globalSwitch_->setSwallowTouches(false);
    globalSwitch_->addTarget(
        nullptr, [this](Ref*, Control::EventType event) { clickGlobalSwitch(event); }, getAllControlEvent());
    globalSwitch_->setAnchorPoint({0, 0});
    globalSwitch_->setVisible(false);
    titleSwitches();
    Node* below = Node::create();
    below->setPosition(0, -mainSwitch_->getContentSize().height);
    below->addChild(globalSwitch_);
    mainSwitch_->addChild(below);

    Director::getInstance()->getScheduler()->scheduleUpdate(this, Scheduler::firstUserPriority, false);
}

void LibDebug::titleSwitches() {
    setTitle(mainSwitch_, std::string("显示:") + (shown_ ? "开" : "关"), true);
    setTitle(globalSwitch_, std::string("全局:") + (global_ ? "开" : "关"), true);
}

void LibDebug::clickMainSwitch(Control::EventType event) {
    // Both switches report all control events, and only a release inside the button counts as a
    // click.
    if (!enabled_ || event != Control::TouchUpInside) return;
    shown_ = !shown_;
    titleSwitches();
    UserStore::getInstance()->setBool(switchKey, isLocalShown());
    UserStore::getInstance()->flush();
}

void LibDebug::clickGlobalSwitch(Control::EventType event) {
    if (!enabled_ || event != Control::TouchUpInside) return;
    global_ = !global_;
    titleSwitches();
}

// Shows new lines of the log, calls the debug functions of nodes, and moves the main switch to a new scene.
void LibDebug::update(float /*seconds*/) {
    Scene* scene = LibKey::getVisualScene();
    if (scene) openLog(scene);
    CompoFunc::triggerAllFunc();
    // The switch has no parent before the first frame with a scene, so this also adds it for the
    // first time.
    if (!scene || mainSwitch_->getParent() == scene) return;
    mainSwitch_->removeFromParent(false);
    scene->addChild(mainSwitch_, INT_MAX);
}

// ---- Debug nodes

void LibDebug::addDebugNodes(const Nodes& nodes) {
    addNodes(nodes, [this] { return isLocalShown(); });
}

void LibDebug::addGlobalDebugNodes(const Nodes& nodes) {
    addNodes(nodes, [this] { return shown_ && global_; });
}

void LibDebug::addNodes(const Nodes& nodes, const std::function<bool()>& isShown) {
    for (Node* node : nodes) {
        // While the overlay is off, shown_ is still false, so this hides the node before it is
        // removed.
        node->setVisible(isShown());
        if (enabled_) {
            // The lambda copies isShown, although it is a reference here, so the function may
            // outlive this call.
            CompoFunc::GetOrCreateFrom(node)->addFunc([=] { node->setVisible(isShown()); }, true);
        } else {
            node->removeFromParent();
        }
    }
}

void LibDebug::dragMove(Node* node, const std::string& name, const Function& callback) {
    const std::string xKey = dragKey + name + "__X__", yKey = dragKey + name + "__Y__";
    UserStore* store = UserStore::getInstance();
    // INT_MIN means that nothing is stored. A stored x of 1500 in a window 1280 wide becomes 1280.
    const int x = store->getInt(xKey, INT_MIN), y = store->getInt(yKey, INT_MIN);
    if (x != INT_MIN || y != INT_MIN) {
        // The window may have been larger when the node was dragged.
        const Size window = Director::getInstance()->getWindowSize();
        node->setPosition(std::clamp(static_cast<float>(x), 0.0f, window.width),
                          std::clamp(static_cast<float>(y), 0.0f, window.height));
    }

    auto* listener = TouchListener::create();
    listener->setSwallowTouches(true);
    // Refuses the touch for a disabled button and for a node that is hidden itself or by a parent.
    listener->onTouchBegan = [node](Touch* touch, Event*) {
        const auto* button = dynamic_cast<const ControlButton*>(node);
        return !(button && !button->isEnabled()) && isTouchInside(touch, node) && node->isVisible() &&
               hasVisibleParents(node);
    };
    listener->onTouchMoved = [=](Touch* touch, Event*) {
        // The touch's place in the window is used as a position in the parent, so this suits nodes
        // whose parent lies unscaled at the window's origin.
        const Vec2 place = touch->getLocation();
        node->setPosition(place);
        store->setInt(xKey, static_cast<int>(place.x));
        store->setInt(yKey, static_cast<int>(place.y));
        if (callback) callback();
    };
    // Moves only change the values; the flush waits for the end of the touch, so that it does not
    // run for every move.
    listener->onTouchEnded = listener->onTouchCancelled = [store](Touch*, Event*) { store->flush(); };
    listen(listener, node);
}

void LibDebug::setCursorEnable(bool enable) {
    // Needs the main switch, which init creates, so a call before setEnable(true) does nothing. A
    // second call would otherwise add another label and listener.
    if (!enabled_ || !enable || cursor_) return;
    cursor_ = Label::create();
    cursor_->setTextColor(Color4::red);
    mainSwitch_->addChild(cursor_);

    auto* listener = TouchListener::create();
    // Serves both callbacks; onTouchBegan has to return true to go on receiving the touch. The
    // label is a child of the main switch, so the place is converted to that node's space, then
    // raised by 10.
    const auto show = [this](Touch* touch, Event*) {
        const Vec2 place = touch->getLocation();
        cursor_->setString(format("%.1f,%.1f", place.x, place.y));
        cursor_->setPosition(mainSwitch_->convertToNodeSpace(place) + Vec2(0, 10));
        cursor_->setVisible(true);
        return true;
    };
    listener->onTouchBegan = show;
    listener->onTouchMoved = show;
    listener->onTouchEnded =
        listener->onTouchCancelled = [this](Touch*, Event*) { cursor_->setVisible(false); };
    listen(listener, mainSwitch_);
}

void LibDebug::clearAppData(const std::vector<std::string>& /*unused*/) {
    if (!enabled_) return;
    for (const std::string& folder : {FileUtils::getInstance()->writablePath(), folders::stores()})
        FileUtils::getInstance()->removeFolder(folder);
}

void LibDebug::ReadMe() {
    _LibDebug.addDebugNodes({Node::create(), Node::create()});
}
