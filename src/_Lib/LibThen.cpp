#include "_Lib/LibThen.h"

#include "_Lib/CompoThenHelper.h"
#include "engine/drawing/DrawNode.h"
#include "engine/services/Log.h"
#include "engine/widgets/ControlButton.h"
#include "lumora/timelines/ZUBAnimationManager.h"
#include "skeleton/SkeletonNode.h"

using namespace engine;
using lumora::ZUBAnimationManager;
using skeleton::SkeletonNode;

LibThen::LibThen(Node* node, const std::string& name) : chainData(std::make_shared<Chain>()) {
    chainData->chainNode = node;
    chainData->chainName = name;
    if (node) CompoThenHelper::GetOrCreateFrom(node, "");
}

// ---- Building a chain

LibThen& LibThen::append(Task step) {
    step.taskId = ++chainData->stepCount;
    chainData->steps.push_back(std::move(step));
    return *this;
}

LibThen& LibThen::then(float delay) {
    return append({.delay = delay});
}

LibThen& LibThen::then(const std::string& aniName, int track, bool loop) {
    return append({.aniName = aniName, .aniTrack = track, .aniLoop = loop});
}

LibThen& LibThen::then(std::function<bool()> condition, std::function<float()> body) {
    return append({.loopCondition = std::move(condition), .loopBody = std::move(body)});
}

LibThen& LibThen::then(Action action) {
    return append({.action = action});
}

LibThen& LibThen::then(std::function<float()> action) {
    return append({.actionFunc = std::move(action)});
}

LibThen& LibThen::then(const std::vector<Task>& tasks) {
    for (const Task& task : tasks) append(task);
    return *this;
}

// ---- Running a chain

std::vector<std::string> LibThen::exe() {
    std::vector<std::string> keys;
    for (const Task& step : chainData->steps) keys.push_back(chainData->getKey(step));
    exe(chainData);
    return keys;
}

// Runs steps until one has to wait. Takes each step out of the chain before running it, because the step's
// function may add steps.
void LibThen::exe(std::shared_ptr<Chain> chain) {
    while (!chain->steps.empty() && !chain->isOver()) {
        Task step = std::move(chain->steps.front());
        chain->steps.pop_front();
        const std::string key = chain->getKey(step);
        if (step.waitCondition) {
            waitForCondition(chain, step);
            return log(key);
        }

        const float wait = run(step, *chain);
        log(key);
        if (chain->isOver()) return log(key + "_break");
        if (wait == 0) continue;
        Node* node = chain->chainNode;
        if (!node->isScheduled(key)) node->scheduleOnce([chain](float) { exe(chain); }, wait, key);
        return;
    }
}

void LibThen::waitForCondition(const std::shared_ptr<Chain>& chain, const Task& step) {
    const std::string key = chain->getKey(step);
    CompoThenHelper* helper = CompoThenHelper::GetOrCreateFrom(chain->chainNode, "");
    const auto test = [chain, key, helper, condition = step.waitCondition, value = step.waitValue] {
        if (condition() != value) return;
        helper->removePerFrameEvent(key);
        exe(chain);
    };
    helper->addPerFrameEvent(key, test, false);
}

// Runs a step. Returns how many seconds to wait before the next step.
float LibThen::run(Task& step, Chain& chain) {
    Node* node = chain.chainNode;
    if (!step.aniName.empty()) {
        const float seconds = getAniTime(node, step.aniName);
        playAni(node, step.aniName, step.aniTrack, step.aniLoop);
        return seconds;
    }
    if (step.actionFunc) return step.actionFunc();
    if (step.delay > 0) return step.delay;
    if (step.action != Action::None) {
        apply(step.action, node);
        return 0;
    }
    if (!step.loopCondition || !step.loopCondition()) return 0;
    const float seconds = step.loopBody();
    chain.steps.push_front(std::move(step));
    return seconds;
}

void LibThen::apply(Action action, Node* node) {
    auto* button = dynamic_cast<ControlButton*>(node);
    switch (action) {
        case Action::None:
            break;
        case Action::Show:
            node->setVisible(true);
            break;
        case Action::Hide:
            node->setVisible(false);
            break;
        case Action::DrawDebugFrame:
            debugDrawLayer(node, ColorF::red, DrawName);
            break;
        case Action::RemoveDebugFrame:
            node->removeChild(DrawName);
            break;
        case Action::SwallowTouches:
        case Action::PassTouches:
            if (button) button->setSwallowTouches(action == Action::SwallowTouches);
            break;
    }
}

// Returns whether the chain has to end because its node is destroyed or will be in a moment. When a step has
// closed the screen, the node still exists for a moment, but what further steps would use may be gone.
bool LibThen::Chain::isOver() const {
    return !chainNode || chainNode->getReferenceCount() == 0;
}

std::string LibThen::Chain::getKey(const Task& step) const {
    return format("%p_%s_LibThen::task%d", static_cast<const void*>(this), chainName.c_str(), step.taskId);
}

// ---- Animations, outlines and the log of steps

float LibThen::getAniTime(Node* node, const std::string& name) {
    if (auto* skeleton = dynamic_cast<SkeletonNode*>(node)) {
        const auto* entry = skeleton->setAnimation(0, name, false);
        return entry ? entry->getAnimationEnd() - entry->getAnimationStart() : 0;
    }
    const ZUBAnimationManager* player = ZUBAnimationManager::fromNode(node);
    return player && player->getSequenceId(name) >= 0 ? player->getSequenceDuration(name) : 0;
}

void LibThen::playAni(Node* node, const std::string& name, int track, bool loop) {
    if (auto* skeleton = dynamic_cast<SkeletonNode*>(node)) {
        skeleton->setAnimation(track, name, loop);
    } else if (ZUBAnimationManager* player = ZUBAnimationManager::fromNode(node)) {
        player->runAnimationsForSequenceNamed(name);
    }
}

// Outlines the node and marks its anchor point.
void LibThen::debugDrawLayer(Node* node, ColorF color, const std::string& childName) {
    node->setCascadeOpacityEnabled(true);
    node->removeChild(childName);
    DrawNode* frame = DrawNode::create(2);
    const Size size = node->getContentSize();
    frame->drawRect({}, {size.width, size.height}, color);
    frame->drawDot(node->getAnchorPointInPoints(), 2, color);
    node->addChild(frame, 0, childName);
}

void LibThen::log(const std::string& text) {
    if (LogFunc) LogFunc(text);
}
