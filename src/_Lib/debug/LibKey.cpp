/*
 * Lets developers pick a node with Alt and a touch, and change its position, its scale or the
 * game's speed with keys. Key presses are matched against bindings; update repeats the active ones
 * in every frame and writes the resulting scale and position to the target, which is the shown
 * scene until a node is picked. Picking outlines a node and makes it and its ancestors visible,
 * with their old state noted in CompoData, from which releasing Alt restores it.
 */
#include "_Lib/debug/LibKey.h"

#include <algorithm>

#include "_Lib/debug/CompoData.h"
#include "engine/drawing/DrawNode.h"
#include "engine/drawing/Sprite.h"
#include "engine/events/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/time/Scheduler.h"

using namespace engine;

namespace libdebug {
namespace {

const std::string outlineName = "LibDebug_key_DrawNode";
const std::string visibilityKey = "oldVisibleState";

}  // namespace

LibKey* LibKey::getInstance() {
    // Never deleted, because the listeners and the scheduler keep calling this object.
    static LibKey* const only = new LibKey;
    return only;
}

void LibKey::setEnable(bool enable) {
    if (!enable || enabled_) return;
    // Must be set before init, because click and press drop bindings while it is false.
    enabled_ = true;
    init();
}

// Listens to keys and touches before the scene does, so that no screen can keep them from this class.
void LibKey::init() {
    auto* keys = KeyboardListener::create();
    keys->onKeyPressed = [this](KeyCode key, Event*) { keyDown(key); };
    keys->onKeyReleased = [this](KeyCode key, Event*) { keyUp(key); };
    EventDispatcher* dispatcher = Director::getInstance()->getEventDispatcher();
    dispatcher->addListener(keys, -1);

    listenKeyBoard();

    touchListener_ = TouchListener::create();
    touchListener_->onTouchBegan = [this](Touch* touch, Event*) {
        touchPoint_ = touch->getLocation();
        touched_ = true;
        picked_.clear();
        onChangeNodeToDraw();
        return true;
    };
    dispatcher->addListener(touchListener_, -1);
}

// ---- Keys

void LibKey::listenKeyBoard() {
    using enum KeyCode;
    click({}, {Alt}, [this](bool down) { setPicking(down); });
    // While Alt is held, each press of Shift goes on to the next node under the last touch.
    click({Alt}, {Shift}, [this](bool down) {
        if (down) onChangeNodeToDraw();
    });
    Director::getInstance()->getScheduler()->scheduleUpdate(this, Scheduler::firstUserPriority + 3, false);

    const auto whileDown = [this](KeyCode with, KeyCode key, std::function<void()> step) {
        // Steps once per frame while the keys are down and ignores the call with false at their
        // release. Two frames with T and Equal multiply the speed by 1.3 twice, which makes 1.69.
        press({Alt, with}, {key}, [step = std::move(step)](bool down) {
            if (down) step();
        });
    };
    whileDown(S, Equal, [this] { targetScale_ += 0.01f; });
    whileDown(S, Minus, [this] { targetScale_ -= 0.01f; });
    whileDown(S, Up, [this] { targetPosition_.y += 1; });
    whileDown(S, Down, [this] { targetPosition_.y -= 1; });
    whileDown(S, Left, [this] { targetPosition_.x -= 1; });
    whileDown(S, Right, [this] { targetPosition_.x += 1; });
    const auto changeSpeed = [this](float factor) {
        timeScale_ *= factor;
        Director::getInstance()->getScheduler()->setTimeScale(timeScale_);
    };
    whileDown(T, Equal, [=] { changeSpeed(1.3f); });
    whileDown(T, Minus, [=] { changeSpeed(0.7f); });
}

void LibKey::click(const Keys& hold, const Keys& trigger, const Callback& callback) {
    if (enabled_) bindings_.push_back({hold, trigger, callback, nullptr});
}

void LibKey::press(const Keys& hold, const Keys& trigger, const Callback& callback) {
    if (enabled_) bindings_.push_back({hold, trigger, nullptr, callback});
}

void LibKey::keyDown(KeyCode key) {
    for (EventInfo& binding : bindings_) {
        // The held keys must equal the set exactly. With Alt and S down, Equal fits the binding
        // for {Alt, S}; with Shift down as well, it does not. The pressed key joins held_ only
        // after the loop, because hold does not contain the trigger.
        if (held_ != binding.hold || !binding.trigger.count(key)) continue;
        binding.click(true);
        binding.active = true;
    }
    held_.insert(key);
}

void LibKey::keyUp(KeyCode key) {
    held_.erase(key);
    for (EventInfo& binding : bindings_) {
        // Releasing any key of the binding ends it, so letting go of S stops the scaling though
        // Equal is still down.
        if (!binding.active || !(binding.hold.count(key) || binding.trigger.count(key))) continue;
        binding.click(false);
        binding.press(false);
        binding.active = false;
    }
}

void LibKey::update(float /*seconds*/) {
    Scene* scene = getVisualScene();
    if (picked_.empty() && target_ != scene) setTarget(scene);
    for (const EventInfo& binding : bindings_) {
        if (binding.active) binding.press(true);
    }
    if (!target_) return;
    if (target_->getScale() != targetScale_) target_->setScale(targetScale_);
    // Written in every frame, so movements that other code gives the target are overridden.
    // setTarget starts from the present values, so a new target does not jump.
    target_->setPosition(targetPosition_);
}

void LibKey::setTarget(Node* node) {
    target_ = node;
    if (!node) return;
    targetScale_ = node->getScale();
    targetPosition_ = node->getPosition();
}

// ---- Picking nodes

void LibKey::setPicking(bool picking) {
    picking_ = picking;
    touchListener_->setSwallowTouches(picking);
    if (picking) return;
    picked_.clear();
    touched_ = false;
    // Comes before cleanAllState, which removes the notes of the old visibility without applying
    // them.
    restoreAllState();
    cleanAllState();
}

void LibKey::onChangeNodeToDraw() {
    restoreAllState();
    const Scene* scene = getVisualScene();
    if (!picking_ || !touched_ || !scene) return;
    // Ends at the first node that pick accepts. Since pick skips nodes picked before, repeated
    // calls step through the nodes under the touch, deepest first, and then outline nothing.
    getLeaf(scene, [this](Node* node, int) { return pick(node); });
}

bool LibKey::pick(Node* node) {
    if (picked_.count(node) || !isTouchInNode(node, touchPoint_)) return false;
    picked_.insert(node);
    setTarget(node);
    for (Node* outline : drawNodeBox(node, genOneColor4F(), outlineName)) {
        outline->setGlobalZOrder(2147483648.0f);
        outline->setVisible(true);
        // Keeps a later walk from picking the outline, which is a child of the node and so lies
        // deeper.
        picked_.insert(outline);
    }
    enumerateNodePath(node, [](Node* shown) {
        // Notes the state before changing it. Returning false goes on up to the root, because one
        // hidden ancestor would hide the node.
        CompoData::GetOrCreateFrom(shown)->setValue(visibilityKey, shown->isVisible() ? "1" : "0");
        shown->setVisible(true);
        return false;
    });
    return true;
}

void LibKey::restoreAllState() {
    Scene* scene = getVisualScene();
    if (!scene) return;
    const auto restore = [](Node* node) {
        if (Node* outline = node->getChildByName(outlineName)) outline->setVisible(false);
        // Nodes without notes keep their visibility. Removing the notes means that a second call
        // changes nothing.
        if (const CompoData* notes = CompoData::GetFrom(node)) {
            node->setVisible(notes->getValue(visibilityKey, "0") == "1");
            CompoData::RemoveFrom(node);
        }
        return false;
    };
    restore(scene);
    scene->forEachDescendant(restore);
}

void LibKey::cleanAllState() {
    Scene* scene = getVisualScene();
    if (!scene) return;
    // Collected first, because removing children during the walk would change the lists being
    // walked.
    RefVector<Node*> outlines;
    scene->forEachDescendant([&](Node* node) {
        if (node->getName() == outlineName) outlines.pushBack(node);
        CompoData::RemoveFrom(node);
        return false;
    });
    for (Node* outline : outlines) outline->removeFromParent();
}

// ---- Looking at the tree of nodes

Scene* LibKey::getVisualScene() {
    const Director* director = Director::getInstance();
    return director->getPendingScene() ? director->getPendingScene() : director->getRunningScene();
}

std::vector<Node*> LibKey::getNodePath(const Node* node) {
    std::vector<Node*> path;
    for (auto* next = const_cast<Node*>(node); next; next = next->getParent()) path.push_back(next);
    return path;
}

void LibKey::enumerateNodePath(Node* node, const std::function<bool(Node*)>& test) {
    for (Node* next : getNodePath(node)) {
        if (test(next)) return;
    }
}

void LibKey::getLeaf(const Node* root, const std::function<bool(Node*, int)>& test) {
    // Copies the tree level by level, without the root, until a level is empty. If the root has A
    // and B, and A has C, the levels are {A, B}, {C} and {}, and the visits go C, A, B. The test
    // may add children, as pick does, because the walk uses the copies.
    std::vector<std::vector<Node*>> levels = {root->getChildren().items()};
    while (!levels.back().empty()) {
        std::vector<Node*> below;
        for (const Node* parent : levels.back()) {
            const std::vector<Node*>& children = parent->getChildren().items();
            below.insert(below.end(), children.begin(), children.end());
        }
        levels.push_back(std::move(below));
    }
    for (size_t depth = levels.size(); depth-- > 0;) {
        for (Node* node : levels[depth]) {
            if (test(node, static_cast<int>(depth))) return;
        }
    }
}

std::vector<Node*> LibKey::drawNodeBox(Node* node, ColorF color, const std::string& name) {
    const auto* sprite = dynamic_cast<const Sprite*>(node);
    if (sprite && sprite->isDrawnInBatch()) return {};
    node->setCascadeOpacityEnabled(true);
    // Reuses the outline of an earlier pick, so that repeated picks do not pile up children.
    auto* outline = dynamic_cast<DrawNode*>(node->getChildByName(name));
    if (!outline) {
        outline = DrawNode::create(2);
        node->addChild(outline, 0, name);
    }
    const Size size = node->getContentSize(), window = Director::getInstance()->getWindowSize();
    const Vec2 anchor = node->getAnchorPointInPoints();
    outline->clear();
    outline->drawRect({}, {size.width, size.height}, color);
    outline->drawLine({}, {size.width, size.height}, color);
    outline->drawLine({0, size.height}, {size.width, 0}, color);
    outline->drawDot(anchor, 4, color);
    // Leads from the anchor to the middle of the window, which is converted to the node's space
    // because the outline is its child.
    outline->drawLine(anchor, node->convertToNodeSpace({window.width / 2, window.height / 2}), color);
    return {outline};
}

}  // namespace libdebug
