/*
 * Plays the timelines of a scene file by turning keyframes into actions on its nodes.
 * `runAnimations` picks a sequence, and `enter` brings each living node to the sequence's first
 * values or to base values and adds chains for the later keyframes. Sounds and the end of the
 * sequence are timed by actions on the root; the end action calls `complete`, which tells the
 * delegate and may start the chained sequence. The actions left running carry the manager's tag,
 * by which they are found and stopped. Nodes are held weakly, so code that uses them must expect
 * that they are gone.
 */
#include "engine/oldscene/CCBAnimationManager.h"

#include <algorithm>

#include "engine/actions/Calls.h"
#include "engine/actions/Repeat.h"
#include "engine/actions/Sequence.h"
#include "engine/base/EngineConfig.h"
#include "engine/events/EventDispatcher.h"
#include "engine/oldscene/OldSceneOwner.h"
#include "engine/scene/Director.h"
#include "engine/sound/AudioEngine.h"
#include "sceneformat/Layout.h"

namespace engine {

// Each manager marks its actions with a tag of its own. The root of a nested file needs this: it may run
// actions of two managers, one for its own file and one for the file around it.
CCBAnimationManager::CCBAnimationManager() {
    static int lastTag = 0x63636269;
    actionTag_ = ++lastTag;
}

CCBAnimationManager* CCBAnimationManager::fromNode(const Node* node) {
    return dynamic_cast<CCBAnimationManager*>(node->getUserObject());
}

// ---- Finding sequences and properties

int CCBAnimationManager::getSequenceId(const std::string& name) const {
    for (const OldSceneSequence& sequence : sequences_) {
        if (sequence.name == name) return sequence.id;
    }
    return -1;
}

float CCBAnimationManager::getSequenceDuration(const std::string& name) const {
    const OldSceneSequence* const sequence = findSequence(getSequenceId(name));
    return sequence ? sequence->duration : 0;
}

const OldSceneSequence* CCBAnimationManager::findSequence(int id) const {
    for (const OldSceneSequence& sequence : sequences_) {
        // -1 stands for no sequence, both as the result of `getSequenceId` and as `chainedId`, so
        // it must not match any entry.
        if (sequence.id == id && id != -1) return &sequence;
    }
    return nullptr;
}

bool CCBAnimationManager::AnimatedNode::animates(const std::string& property) const {
    return std::any_of(sequences.begin(), sequences.end(),
                       [&property](const auto& sequence) { return sequence.second.contains(property); });
}

const CCBAnimationManager::AnimatedNode* CCBAnimationManager::find(const Node* node) const {
    const auto found = nodes_.find(node);
    // The map is keyed by address, and a new node may get the address of a destroyed one. The weak
    // pointer no longer equals that address then, so the old entry is not taken for the new node.
    return found != nodes_.end() && found->second.node == node ? &found->second : nullptr;
}

const Value& CCBAnimationManager::getBaseValue(const Node* node, const std::string& property) const {
    // Static, because the result is a reference that must outlive the call.
    static const Value none;
    const AnimatedNode* const animated = find(node);
    if (!animated) return none;
    const auto base = animated->baseValues.find(property);
    return base == animated->baseValues.end() ? none : base->second.value;
}

const OldSceneAnimatedProperties* CCBAnimationManager::getAnimatedProperties(const Node* node,
                                                                             int sequenceId) const {
    const AnimatedNode* const animated = find(node);
    if (!animated) return nullptr;
    const auto properties = animated->sequences.find(sequenceId);
    return properties == animated->sequences.end() ? nullptr : &properties->second;
}

Size CCBAnimationManager::getContainerSize(const Node* node) const {
    return node->getParent() ? node->getParent()->getContentSize() : rootContainerSize_;
}

Vec2 CCBAnimationManager::getAbsolutePosition(Vec2 value, int type, Size parentSize) {
    int corner = 0, xUnit = 0, yUnit = 0;
    if (type < 4) {
        corner = type;
    } else if (type < 8) {
        xUnit = yUnit = type == 4 ? 2 : 1;
    } else {
        // Type 46 is 8 + 2 + 4 * 1 + 16 * 2, which gives corner 2, unit 1 for x and unit 2 for y.
        corner = (type - 8) % 4;
        xUnit = (type - 8) / 4 % 4;
        yUnit = (type - 8) / 16;
    }
    return LumoraInfo::absolutePosition(value, LumoraInfo::PositionReferenceCorner(corner),
                                        LumoraInfo::PositionUnit(xUnit), LumoraInfo::PositionUnit(yUnit),
                                        parentSize);
}

// ---- Playing

// Returns whether a sequence runs. Asks the root for the sequence's actions, because cleaning up the root
// removes them without telling the manager.
bool CCBAnimationManager::isRunningSequence() const {
    return running_ && root_ && !root_->getActionsByTag(actionTag_).empty();
}

void CCBAnimationManager::runAnimations(int id, float tween) {
    const OldSceneSequence* const sequence = findSequence(id);
    if (!sequence || !root_) return;
    root_->stopActionByTag(actionTag_);
    // Points into `sequences_`, which must therefore not change while a sequence runs.
    running_ = sequence;
    // If the root is itself an animated node, `enter` stops its tagged actions. So the sounds and
    // the end action must be started after this loop.
    for (const auto& [address, animated] : nodes_) {
        if (animated.node) enter(animated, *sequence, tween);
    }
    playSounds(*sequence);

    // The action that tells the delegate is started last. So all properties have their end values when the
    // delegate is told.
    const RefPtr<CCBAnimationManager> self(this);
    // With a duration of 2 and a tween of 0.5, the end comes after 2.5 seconds, because the
    // keyframes are delayed by the tween, too.
    Action* const end = Sequence::create(DelayTime::create(sequence->duration + std::max(0.0f, tween)),
                                         CallFunc::create([self] { self->complete(); }));
    end->setTag(actionTag_);
    root_->runAction(end);
}

void CCBAnimationManager::enter(const AnimatedNode& animated, const OldSceneSequence& sequence, float tween) {
    Node* const node = animated.node;
    node->stopActionByTag(actionTag_);
    const OldSceneAnimatedProperties* const properties = getAnimatedProperties(node, sequence.id);
    for (const auto& [name, base] : animated.baseValues) {
        const auto keyframes =
            properties ? properties->find(name) : OldSceneAnimatedProperties::const_iterator();
        // A property with an empty list of keyframes counts as not animated and gets its base
        // value; the loop below skips it. The iterator is compared only if `properties` exists,
        // since otherwise it belongs to no map.
        if (!properties || keyframes == properties->end() || keyframes->second.empty())
            show(node, name, base, tween);
    }
    if (!properties) return;
    for (const auto& [name, keyframes] : *properties) {
        if (keyframes.empty()) continue;
        // Both run side by side. With a first keyframe at 1 second and a tween of 0.5, the
        // property reaches the first value at 0.5, rests, and moves on at 1.5.
        show(node, name, keyframes.front(), tween);
        animate(node, name, keyframes, tween);
    }
}

// Changes a property to the value of a keyframe within `tween` seconds, or at once for 0.
void CCBAnimationManager::show(Node* node, const std::string& property, const OldSceneKeyframe& keyframe,
                               float tween) {
    // There is no keyframe to come from, so the time of this copy gives the length of the change.
    OldSceneKeyframe target = keyframe;
    target.time = std::max(0.0f, tween);
    IntervalAction* const action = getAction(nullptr, target, property, node);
    if (!action) return;
    if (tween > 0) {
        action->setTag(actionTag_);
        node->runAction(action);
    } else {
        // Plays the action by hand from start to stop, so that the property is changed before this
        // method returns and no action stays on the node.
        action->startWithTarget(node);
        action->step(0);
        action->stop();
    }
}

void CCBAnimationManager::animate(Node* node, const std::string& property, const OldSceneKeyframes& keyframes,
                                  float tween) {
    // `keyframes` must not be empty, which `enter` has checked.
    std::vector<FiniteAction*> steps{DelayTime::create(std::max(0.0f, keyframes.front().time + tween))};
    for (size_t i = 0; i + 1 < keyframes.size(); ++i) {
        IntervalAction* const action = getAction(&keyframes[i], keyframes[i + 1], property, node);
        // The easing belongs to the keyframe where a step begins, so that of the last keyframe is
        // not used.
        if (action) steps.push_back(getEaseAction(action, keyframes[i].easing, keyframes[i].easingOptions));
    }
    // Only the delay is there when the property has a single keyframe or no action could be made.
    // The value set by `show` then simply stays.
    if (steps.size() == 1) return;
    Action* const chain = Sequence::create(steps);
    chain->setTag(actionTag_);
    node->runAction(chain);
}

void CCBAnimationManager::playSounds(const OldSceneSequence& sequence) {
    for (const OldSceneSequence::Sound& sound : sequence.sounds) {
        Action* const action = Sequence::create(
            DelayTime::create(sound.time), CallFunc::create([file = sound.file] {
                // Read when the sound is due, so a change of the setting also affects a sequence
                // that is already running.
                if (!EngineConfig::getCCBAudioEnable()) return;
                int id = AudioEngine::play(EngineConfig::getCcbEfxPrefix() + file);
                // Listeners get a pointer to the local `id`, which is valid only until this
                // function returns.
                if (EngineConfig::pushNotificationWhenCCBSoundPlayed())
                    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("CCB_PLAY_SOUND", &id);
            }));
        action->setTag(actionTag_);
        root_->runAction(action);
    }
}

void CCBAnimationManager::complete() {
    // Cleared before the delegate is called, so that afterwards a set `running_` means that the
    // delegate has started another sequence. The chained one must not replace that.
    const OldSceneSequence* const ended = std::exchange(running_, nullptr);
    if (delegate_) delegate_->completedAnimationSequenceNamed(ended->name);
    // The delegate may also have destroyed the root or taken it off the scene, and then nothing
    // more starts. A `chainedId` of -1 finds no sequence and ends the playing here.
    if (!running_ && root_ && root_->isRunning()) runAnimations(ended->chainedId);
}

}  // namespace engine
