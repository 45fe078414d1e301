#include "lumora/timelines/ZUBAnimationManager.h"

#include <cassert>
#include <cmath>

#include "engine/actions/ActionManager.h"
#include "engine/actions/Calls.h"
#include "engine/actions/Moves.h"
#include "engine/actions/Repeat.h"
#include "engine/actions/Sequence.h"
#include "engine/scene/Director.h"
#include "lumora/timelines/Easing.h"
#include "lumora/timelines/ZUBNodePropertyHelper.h"

using namespace engine;

namespace lumora {

namespace {

constexpr int propertyActionTag = 101;
constexpr int rootActionTag = 1667457641;

// The keyframes of this property are events, which are passed to the node. The keyframes of all other
// properties hold values.
constexpr char eventProperty[] = "lumoraTimelineEvent";

// Stops whatever moves an animated node. On the root of a nested file, actions with `rootActionTag` belong to
// that file's own timeline, which must not be stopped: its end would never be reported.
void stopNodeActions(const Node* node) {
    Director::getInstance()->getActionManager()->removeActionsWithoutTag(rootActionTag, node);
}

}  // namespace

ZUBAnimationManager::~ZUBAnimationManager() {
    stopRootActions();
}

ZUBAnimationManager* ZUBAnimationManager::fromNode(const Node* node) {
    return node ? dynamic_cast<ZUBAnimationManager*>(node->getUserObject()) : nullptr;
}

Size ZUBAnimationManager::getContainerSize(const Node* parent) const {
    return parent ? parent->getContentSize() : rootContainerSize_;
}

// ---- Animated nodes

// Returns the entry of the node, and makes one if there is none. An entry of a destroyed node that had the
// same address is not used.
ZUBAnimationManager::AnimatedNode& ZUBAnimationManager::enter(Node* node) {
    std::shared_ptr<AnimatedNode>& entry = byNode_[node];
    if (!entry || entry->node != node) {
        entry = std::make_shared<AnimatedNode>();
        entry->node = node;
        animatedNodes_.push_back(entry);
    }
    return *entry;
}

const ZUBAnimationManager::AnimatedNode& ZUBAnimationManager::find(const Node* node) const {
    static const auto& unknown = *new AnimatedNode;
    const auto found = byNode_.find(node);
    return found != byNode_.end() && found->second->node == node ? *found->second : unknown;
}

void ZUBAnimationManager::addNode(Node* node, const Timelines& timelines) {
    enter(node).timelines = timelines;
}

void ZUBAnimationManager::setBaseValue(const Value& value, Node* node, const std::string& property) {
    enter(node).baseValues[property] = value;
}

const Value& ZUBAnimationManager::getBaseValue(const Node* node, const std::string& property) const {
    return valueAt(find(node).baseValues, property);
}

void ZUBAnimationManager::setObject(Ref* object, Node* node, const std::string& property) {
    enter(node).objects.insert(property, object);
}

Ref* ZUBAnimationManager::getObject(const Node* node, const std::string& property) const {
    return find(node).objects.at(property);
}

void ZUBAnimationManager::addSpriteFrameForNode(Node* node, const std::string& property,
                                                const std::string& frame, const std::string& sheet) {
    enter(node).frames[property] = {frame, sheet};
}

// Moves the animations of `from` to `to`. If `from` has no timelines, `to` keeps its own. Where both nodes
// have a value for the same property, that of `from` counts.
void ZUBAnimationManager::moveAnimationsFromNode(Node* from, Node* to) {
    if (from == to || find(from).node != from) return;
    const std::shared_ptr<AnimatedNode> entry = byNode_.extract(from).mapped();
    const AnimatedNode& old = find(to);
    if (entry->timelines.empty()) entry->timelines = old.timelines;
    entry->baseValues.insert(old.baseValues.begin(), old.baseValues.end());
    entry->frames.insert(old.frames.begin(), old.frames.end());
    for (const auto& [property, object] : old.objects) {
        if (!entry->objects.contains(property)) entry->objects.insert(property, object);
    }
    std::shared_ptr<AnimatedNode>& place = byNode_[to];
    if (place) std::erase(animatedNodes_, place);
    place = entry;
    entry->node = to;
}

std::vector<Node*> ZUBAnimationManager::getAnimatedNodes() const {
    std::vector<Node*> nodes;
    for (const auto& entry : animatedNodes_) {
        if (entry->node) nodes.push_back(entry->node);
    }
    return nodes;
}

const ZUBAnimationManager::Timelines& ZUBAnimationManager::getTimelines(const Node* node) const {
    return find(node).timelines;
}

// ---- Timelines by name

int ZUBAnimationManager::getSequenceId(const std::string& name) const {
    for (const ZUBSequence* sequence : sequences_) {
        if (sequence->getName() == name) return sequence->getSequenceId();
    }
    return -1;
}

ZUBSequence* ZUBAnimationManager::getSequence(int id) const {
    for (ZUBSequence* sequence : sequences_) {
        if (sequence->getSequenceId() == id) return sequence;
    }
    return nullptr;
}

float ZUBAnimationManager::getSequenceDuration(const std::string& name) const {
    for (const ZUBSequence* sequence : sequences_) {
        if (sequence->getName() == name) return sequence->getDuration();
    }
    return 0;
}

std::string ZUBAnimationManager::getRunningSequenceName() const {
    return root_ && run_.sequence ? run_.sequence->getName() : std::string();
}

// ---- Playing

void ZUBAnimationManager::runAnimationsForSequenceNamedTweenDuration(const std::string& name, float tween,
                                                                     const Callback& callback) {
    const int id = getSequenceId(name);
    if (id != -1) runAnimationsForSequenceIdTweenDuration(id, tween, callback, nullptr);
}

void ZUBAnimationManager::runAnimations(const std::string& name, float tween) {
    runAnimationsForSequenceNamedTweenDuration(name, tween, nullptr);
}

void ZUBAnimationManager::runAnimations(int id, float tween) {
    runAnimationsForSequenceIdTweenDuration(id, tween, nullptr, nullptr);
}

void ZUBAnimationManager::runAnimationsWithTag(int id, int tag) {
    previousTag_ = std::exchange(currentTag_, tag);
    runAnimations(id, 0);
}

void ZUBAnimationManager::runAnimationsWithListen(int id, ZUBAnimationManagerDelegate* listener) {
    runAnimationsForSequenceIdTweenDuration(id, 0, nullptr, listener);
}

void ZUBAnimationManager::runAnimationsForSequenceIdTweenDuration(int id, float tween,
                                                                  const Callback& callback,
                                                                  ZUBAnimationManagerDelegate* listener) {
    const RefPtr<ZUBAnimationManager> kept(this);
    const RefPtr<ZUBSequence> sequence(getSequence(id));
    Run run{sequence, callback, WeakListener(listener)};
    std::vector<FiniteAction*> actions;
    const bool started = start([&] {
        resetAllChildrenAnimtion(id, tween, true);
        if (!sequence) return;
        actions = {actionForCallbackChannel(sequence->getCallbackChannel()),
                   actionForSoundChannel(sequence->getSoundChannel()),
                   actionForWiseChannel(sequence->getWiseChannel()),
                   actionForShakeChannel(sequence->getShakeChannel()),
                   Sequence::create(DelayTime::create(sequence->getDuration() + tween),
                                    CallFunc::create([this] { sequenceCompleted(); }))};
    });
    if (!started || !sequence || !root_) {
        ZUBAnimationManagerDelegate* const waiting = run.listener.get();
        const std::string name = sequence ? sequence->getName() : std::string();
        if (waiting) waiting->stopAnimationSequenceNamed(name, id, currentTag_);
        return;
    }
    run_ = std::move(run);
    for (FiniteAction* action : actions) {
        if (!action) continue;
        action->setTag(rootActionTag);
        rootActions_.pushBack(root_->runAction(action));
    }
}

void ZUBAnimationManager::refreshStatusOnFirstFream(int id, float tween) {
    const RefPtr<ZUBAnimationManager> kept(this);
    start([&] { resetAllChildrenAnimtion(id, tween, false); });
}

// Stops the running timeline and calls `prepare`, which puts the nodes at the start of the new one. If a
// listener answers the stop by starting another timeline, that timeline is stopped as well. From this second
// stop until `prepare` has returned, `start` returns false and starts nothing. Otherwise stops and starts
// could follow each other for ever.
bool ZUBAnimationManager::start(const std::function<void()>& prepare) {
    if (starting_) return false;
    stopRootNodeAction();
    starting_ = true;
    stopRootNodeAction();
    prepare();
    starting_ = false;
    return true;
}

void ZUBAnimationManager::stopAllNodeAction() {
    const RefPtr<ZUBAnimationManager> kept(this);
    previousTag_ = currentTag_;
    for (const Node* node : getAnimatedNodes()) stopNodeActions(node);
    stopRootNodeAction();
}

// ---- Putting nodes at the start of a timeline. Setting a property may run other code, for instance when a
// nested file reports that its timeline was stopped. Such code may destroy nodes or change their order.

void ZUBAnimationManager::resetAllChildrenAnimtion(int id, float tween, bool run) {
    const std::vector<std::shared_ptr<AnimatedNode>> entries = animatedNodes_;
    for (const auto& entry : entries) {
        const RefPtr<Node> node(entry->node);
        if (!node) continue;

        stopNodeActions(node);
        const auto timeline = entry->timelines.find(id);
        const bool animated = timeline != entry->timelines.end();
        if (animated) {
            for (const auto& [name, property] : timeline->second) {
                setFirstFrame(node, *property, tween);
                if (run) runAction(node, *property, tween);
            }
        }
        for (const auto& [name, value] : entry->baseValues) {
            if (animated && timeline->second.contains(name)) continue;
            setAnimatedProperty(name, node, value, entry->objects.at(name), tween);
        }
    }
}

void ZUBAnimationManager::setFirstFrame(Node* node, const ZUBSequenceProperty& property, float tween) {
    const std::string& name = property.getName();
    if (name == eventProperty) return;
    if (property.getKeyframes().empty()) {
        setAnimatedProperty(name, node, getBaseValue(node, name), getObject(node, name), tween);
    } else {
        const ZUBKeyframe* const first = property.getKeyframes().front();
        setAnimatedProperty(name, node, first->getValue(), first->getObject(), tween);
    }
}

void ZUBAnimationManager::setAnimatedProperty(const std::string& name, Node* node, const Value& value,
                                              Ref* object, float tween) {
    if (tween <= 0) {
        ZUBNodePropertyHelper::setAnimatedProperty(this, name, node, value, object);
        return;
    }
    const auto set = [manager = WeakPtr<ZUBAnimationManager>(this), name, value,
                      kept = RefPtr<Ref>(object)](Node* target) {
        if (manager) ZUBNodePropertyHelper::setAnimatedProperty(manager, name, target, value, kept);
    };
    node->runAction(Sequence::create(DelayTime::create(tween), CallFuncN::create(set)));
}

void ZUBAnimationManager::runAction(Node* node, const ZUBSequenceProperty& property, float tween) {
    const std::string& name = property.getName();
    const RefVector<ZUBKeyframe*>& keyframes = property.getKeyframes();
    const bool single = keyframes.size() == 1;
    const bool baked = name == "bakeAnimation";

    // A baked animation with a single keyframe is shown from the start of the timeline on, by setFirstFrame.
    if (keyframes.empty() || (single && baked)) return;
    const auto makeStep = [&](ZUBKeyframe* from, ZUBKeyframe* to) {
        return ZUBNodePropertyHelper::getAction(this, from, to, name, node);
    };
    std::vector<FiniteAction*> steps;
    ZUBKeyframe* const first = keyframes.front();
    if (first->getTime() + tween > 0) steps.push_back(DelayTime::create(first->getTime() + tween));

    // These properties change only when the first keyframe is reached. Until then animations stand still, and
    // a label shows the text that it was loaded with.
    const bool startsLater =
        baked || name == "animation" || name == "frame" || name == "string" || name == eventProperty;
    if (single || startsLater) steps.push_back(makeStep(first, first));
    addSteps(steps, keyframes, makeStep);
    Speed* const action = Speed::create(Sequence::create(steps), speed_);
    if (!action) return;
    action->setTag(propertyActionTag);
    node->runAction(action);
}

// ---- Ends of timelines, and their reports

// Reports the end of a timeline to the root or, if the root does not implement the interface, to the
// delegate. Then reports it to the listener with which the timeline was started. Each report may destroy the
// object that would get the next one.
void ZUBAnimationManager::tell(const Run& run, std::initializer_list<Report> reports, int tag) const {
    const auto tellOne = [&](const auto& getListener) {
        for (const Report report : reports) {
            ZUBAnimationManagerDelegate* const listener = getListener();
            if (!listener) return;
            const RefPtr<Ref> kept(dynamic_cast<Ref*>(listener));
            (listener->*report)(run.sequence->getName(), run.sequence->getSequenceId(), tag);
        }
    };
    tellOne([this] {
        auto* const root = dynamic_cast<ZUBAnimationManagerDelegate*>(root_.get());
        return root ? root : delegate_;
    });
    tellOne([&run] { return run.listener.get(); });
}

void ZUBAnimationManager::stopRootActions() {
    const RefVector<Action*> actions = std::exchange(rootActions_, {});
    for (Action* action : actions) {
        if (action->getTarget()) action->getTarget()->stopAction(action);
    }
}

void ZUBAnimationManager::stopRootNodeAction() {
    const RefPtr<Node> root(root_);
    stopRootActions();
    const Run run = std::exchange(run_, Run());
    if (!run.sequence) return;
    if (run.callback) run.callback(root, AnimationCompleteType::STOPPED);
    tell(run, {&ZUBAnimationManagerDelegate::stopAnimationSequenceNamed}, previousTag_);
}

void ZUBAnimationManager::sequenceCompleted() {
    const RefPtr<ZUBAnimationManager> kept(this);
    const RefPtr<Node> root(root_);
    assert(!rootActions_.empty());  // the last of `rootActions_` has called this function
    const auto* const end = static_cast<const IntervalAction*>(rootActions_.back());
    const float late = end->getElapsed() - end->getDuration();
    const Run run = std::exchange(run_, Run());
    lastCompletedSequenceName_ = run.sequence->getName();

    const int next = run.sequence->getChainedSequenceId();
    if (!getSequence(next)) {
        if (run.callback) run.callback(root, AnimationCompleteType::COMPLETED);
        tell(run, {&ZUBAnimationManagerDelegate::completedAnimationSequenceNamed}, currentTag_);
        return;
    }
    if (run.callback) run.callback(root, AnimationCompleteType::PLAY_NEXT);
    tell(run,
         {&ZUBAnimationManagerDelegate::completedAnimationAndPlayNextSequenceNamed,
          &ZUBAnimationManagerDelegate::completedAnimationSequenceNamed},
         currentTag_);
    playNext(next, run.callback, late);
}

// Starts the next timeline of a chain. The timeline before it has ended `late` seconds too late, so the next
// one begins as if it had run that long already.
void ZUBAnimationManager::playNext(int id, const Callback& callback, float late) {
    runAnimationsForSequenceIdTweenDuration(id, 0, callback, nullptr);
    ActionManager* const manager = Director::getInstance()->getActionManager();
    const float headStart = dropMissedRounds(id, late);
    for (const Node* node : getAnimatedNodes()) {
        for (const Action* action : node->getActionsByTag(propertyActionTag)) {
            manager->startEarlier(action, headStart);
        }
    }
    for (const Action* action : rootActions_) manager->startEarlier(action, headStart);
}

// Returns how many seconds the timeline `id` must skip when it starts `late` seconds too late. If the
// timelines that follow lead back to `id`, whole rounds are not counted.
float ZUBAnimationManager::dropMissedRounds(int id, float late) const {
    float round = 0;
    int next = id;
    for (size_t i = 0; i < sequences_.size(); ++i) {
        const ZUBSequence* const sequence = getSequence(next);
        if (!sequence) break;
        round += sequence->getDuration();
        next = sequence->getChainedSequenceId();
        if (next == id) return round > 0 ? std::fmod(late, round) : 0;
    }
    return late;
}

void ZUBAnimationManager::setDelegate(ZUBAnimationManagerDelegate* delegate) {
    delegate_ = delegate;
    auto* const object = dynamic_cast<Ref*>(delegate);

    // The root retains this player already. If the player also retained the root, neither would ever be
    // destroyed.
    keptDelegate_ = object == root_.get() ? nullptr : object;
}

// ---- Speed

void ZUBAnimationManager::updateSpeed(float speed) {
    speed_ = speed;
    const auto apply = [speed](const Node* node) {
        for (Action* action : node->getActionsByTag(propertyActionTag)) {
            if (auto* running = dynamic_cast<Speed*>(action)) running->setSpeed(speed);
        }
        return false;
    };
    if (!root_) return;
    apply(root_);
    root_->forEachDescendant(apply);
}

// ---- Callbacks that are stored, but never called

void ZUBAnimationManager::setAnimationCompletedCallback(Ref* target, void (Ref::*callback)()) {
    completedTarget_ = target;
    completedCallback_ = callback;
}

void ZUBAnimationManager::setCallFunc(CallFunc* action, const std::string& name) {
    callFuncs_.insert(name, action);
}

// ---- What a timeline does to a single node

FiniteAction* ZUBAnimationManager::getNodeAniByName(const std::string& name, Node* node, Vec2 offset) {
    const Timelines& timelines = find(node).timelines;
    const auto timeline = timelines.find(getSequenceId(name));
    if (timeline == timelines.end()) return nullptr;
    std::vector<FiniteAction*> parts;
    for (const auto& [propertyName, property] : timeline->second) {
        const RefVector<ZUBKeyframe*>& keyframes = property->getKeyframes();
        if (keyframes.size() < 2) continue;
        std::vector<FiniteAction*> steps;
        const float wait = keyframes.front()->getTime();
        if (wait > 0) steps.push_back(DelayTime::create(wait));
        addSteps(steps, keyframes, [&, &propertyName = propertyName](ZUBKeyframe* from, ZUBKeyframe* to) {
            if (propertyName != "position") {
                return ZUBNodePropertyHelper::getAction(this, from, to, propertyName, node);
            }
            const Vec2 end =
                ZUBNodePropertyHelper::getPosition(*this, node, toPoint(to->getValue())) + offset;
            return static_cast<FiniteAction*>(MoveTo::create(to->getTime() - from->getTime(), end));
        });
        parts.push_back(Sequence::create(steps));
    }
    return Spawn::create(parts);
}

}  // namespace lumora
