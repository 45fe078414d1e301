// Makes the actions with which timelines change properties from one keyframe to the next, and their easing.

#include <cmath>
#include <unordered_map>

#include "engine/actions/Calls.h"
#include "engine/actions/Ease.h"
#include "engine/actions/Looks.h"
#include "engine/actions/Moves.h"
#include "engine/actions/Sequence.h"
#include "engine/drawing/LogOnce.h"
#include "engine/drawing/Sprite.h"
#include "engine/labels/Label.h"
#include "engine/oldscene/CCBAnimationManager.h"
#include "engine/widgets/Control.h"

namespace engine {

using LumoraInfo::EasingType;

namespace {

// ---- Actions for each property

// Moves a node through points, in straight lines that all take the same time.
class MoveAlong : public IntervalAction {
public:
    // At least one point is needed; getMove makes this action only for a path that is not empty.
    // The points are stored before initWithDuration, so they are in place before the action can be
    // updated.
    bool init(float seconds, std::vector<Vec2> points) {
        points_ = std::move(points);
        return initWithDuration(seconds);
    }
    void update(float t) override {
        // With 4 points there are 3 lines, so t = 0.5 gives place 1.5: from point 1 to point 2,
        // halfway. At t = 1 the place is 3, but begin is held at 2, so the move ends on point 3
        // with a fraction of 1 instead of looking for a line after the last. If an easing passes a
        // t outside 0 to 1, the fraction falls below 0 on the first line or above 1 on the last.
        const float place = t * static_cast<float>(points_.size() - 1);
        // Subtracting after the conversion to float lets a single point give -1, which the clamp
        // below turns into 0. Subtracting 2 from the unsigned size would wrap to a huge number.
        const float last = static_cast<float>(points_.size()) - 2;
        const float begin = std::max(0.0f, std::min(std::floor(place), last));
        const auto from = static_cast<size_t>(begin);
        const size_t to = std::min(from + 1, points_.size() - 1);
        getTarget()->setPosition(between(points_[from], points_[to], place - begin));
    }

private:
    std::vector<Vec2> points_;
};

// Returns an action that waits and then makes the change. For properties that cannot change gradually.
template <class Node_, class Change>
IntervalAction* changeAfter(float seconds, Change change) {
    // The change is copied into the callback and runs only after the delay, so it must hold its
    // own data and not refer to the keyframe. A node of another class than Node_ is left as it is.
    return Sequence::create(DelayTime::create(seconds), CallFuncN::create([change](Node* node) {
                                if (auto* const target = dynamic_cast<Node_*>(node)) change(*target);
                            }));
}

// A list with fewer than two numbers gives a default Vec2, so an incomplete value does not read
// past the end of the list.
Vec2 pairOf(const Value& value) {
    const ValueVector& list = value.asValueVector();
    return list.size() < 2 ? Vec2() : Vec2(list[0].asFloat(), list[1].asFloat());
}

using Factories = std::unordered_map<std::string, CCBAnimationManager::ActionFactory>;
using Keyframe = OldSceneKeyframe;

Factories& factories() {
    // The map is made at the first call and never destroyed, so it stays usable while other static
    // objects are torn down at exit. The factories below use just the target keyframe and the
    // duration, and ignore the start keyframe and the node.
    static auto& all = *new Factories{
        {"opacity", [](const Keyframe*, const Keyframe& to, Node*,
                       float seconds) { return FadeTo::create(seconds, to.value.asByte()); }},
        {"color",
         [](const Keyframe*, const Keyframe& to, Node*, float seconds) {
             const ValueMap& color = to.value.asValueMap();
             return TintTo::create(seconds, valueAt(color, "r").asByte(), valueAt(color, "g").asByte(),
                                   valueAt(color, "b").asByte());
         }},
        {"rotation", [](const Keyframe*, const Keyframe& to, Node*,
                        float seconds) { return RotateTo::create(seconds, to.value.asFloat()); }},
        {"rotationX", [](const Keyframe*, const Keyframe& to, Node*,
                         float seconds) { return RotateXTo::create(seconds, to.value.asFloat()); }},
        {"rotationY", [](const Keyframe*, const Keyframe& to, Node*,
                         float seconds) { return RotateYTo::create(seconds, to.value.asFloat()); }},
        {"scale",
         [](const Keyframe*, const Keyframe& to, Node*, float seconds) {
             return ScaleTo::create(seconds, pairOf(to.value).x, pairOf(to.value).y);
         }},
        {"skew",
         [](const Keyframe*, const Keyframe& to, Node*, float seconds) {
             return SkewTo::create(seconds, pairOf(to.value).x, pairOf(to.value).y);
         }},
        {"visible",
         [](const Keyframe*, const Keyframe& to, Node*, float seconds) {
             return changeAfter<Node>(
                 seconds, [visible = to.value.asBool()](Node& node) { node.setVisible(visible); });
         }},
        {"displayFrame",
         [](const Keyframe*, const Keyframe& to, Node*, float seconds) {
             // The callback holds its own copy of to.object, and the cast happens when the change
             // runs. An object that is not a SpriteFrame reaches setSpriteFrame as null.
             return changeAfter<Sprite>(seconds, [frame = to.object](Sprite& sprite) {
                 sprite.setSpriteFrame(dynamic_cast<SpriteFrame*>(frame.get()));
             });
         }},
        {"enabled",
         [](const Keyframe*, const Keyframe& to, Node*, float seconds) {
             return changeAfter<Control>(
                 seconds, [enabled = to.value.asBool()](Control& control) { control.setEnabled(enabled); });
         }},
        {"string",
         [](const Keyframe*, const Keyframe& to, Node*, float seconds) {
             return changeAfter<Label>(
                 seconds, [text = to.value.asString()](Label& label) { label.setLocalizationString(text); });
         }},
    };
    return all;
}

// ---- Easing

class EaseInstant : public EaseAction {
public:
    // Every t from 0 up counts as 1, so the property takes its end value at the first such update
    // and holds it for the rest of the interval.
    void update(float t) override { EaseAction::update(t < 0 ? 0 : 1); }
};

class EaseByTimeCurve : public EaseAction {
public:
    bool init(IntervalAction* action, const std::array<float, 4>& points) {
        points_ = points;
        return EaseAction::init(action);
    }
    void update(float t) override {
        EaseAction::update(tween::bezierByTime(t, points_[0], points_[1], points_[2], points_[3]));
    }

private:
    std::array<float, 4> points_{};
};

}  // namespace

IntervalAction* CCBAnimationManager::getEaseAction(IntervalAction* action, EasingType type,
                                                   const std::array<float, 4>& options) {
    // Sequences, such as those of changeAfter, stay uneased because easing would shift the moment
    // of the change: Instant would pass 1 at once and fire the callback at the start of the wait.
    // A null action, which getAction returns for an unknown property, passes straight through.
    if (!action || dynamic_cast<Sequence*>(action)) return action;
    if (type == EasingType::Instant) return createObject<EaseInstant>(action);
    if (type == EasingType::BezierByTime) return createObject<EaseByTimeCurve>(action, options);
    // Only the first option is passed on, so the curve with its four numbers has to be handled
    // above. When this gives null, the type is logged and the action runs uneased.
    if (auto* const eased = easeByNumber(action, static_cast<int>(type), options[0])) return eased;
    logOnce("Unknown easing type " + std::to_string(static_cast<int>(type)));
    return action;
}

void CCBAnimationManager::addActionFactory(const std::string& property, ActionFactory factory) {
    // The map is shared, so this replaces an earlier entry for all managers. An entry for
    // "position" has no effect, because getAction handles that name before it looks here.
    factories()[property] = std::move(factory);
}

IntervalAction* CCBAnimationManager::getAction(const OldSceneKeyframe* from, const OldSceneKeyframe& to,
                                               const std::string& property, Node* node) const {
    // Keyframes at 1.5 and 2.25 give 0.75 seconds. Without a start keyframe the time counts from
    // 0, so the same target gives 2.25.
    const float seconds = to.time - (from ? from->time : 0);
    if (property == "position") return getMove(from, to, node, seconds);
    const auto factory = factories().find(property);
    if (factory != factories().end()) return factory->second(from, to, node, seconds);
    logOnce("Timelines cannot change the property " + property);
    return nullptr;
}

// Converts the position of a keyframe to points. Keyframes use the same corner and the same units as the
// node's position in the scene file.
Vec2 CCBAnimationManager::getPlace(const Node* node, Vec2 keyframe) const {
    // The third number of the base position selects how the keyframe's two numbers are read. A
    // shorter list counts as 0.
    const ValueVector& base = getBaseValue(node, "position").asValueVector();
    return getAbsolutePosition(keyframe, base.size() < 3 ? 0 : base[2].asInt(), getContainerSize(node));
}

IntervalAction* CCBAnimationManager::getMove(const OldSceneKeyframe* from, const OldSceneKeyframe& to,
                                             Node* node, float seconds) const {
    // The path belongs to the keyframe where the move starts. When it has points, they alone
    // decide the route and to.value is not read, so the last point is where the move ends.
    if (!from || from->path.empty()) return MoveTo::create(seconds, getPlace(node, pairOf(to.value)));
    std::vector<Vec2> path;
    for (const Vec2 point : from->path) path.push_back(getPlace(node, point));
    return createObject<MoveAlong>(seconds, std::move(path));
}

// ---- What one node does in a sequence

FiniteAction* CCBAnimationManager::getNodeAniByName(const std::string& name, Node* node, Vec2 offset) const {
    const OldSceneAnimatedProperties* const properties = getAnimatedProperties(node, getSequenceId(name));
    if (!properties) return nullptr;
    std::vector<FiniteAction*> parts;
    for (const auto& [property, keyframes] : *properties) {
        std::vector<FiniteAction*> steps;
        // Each property waits for its own first keyframe. Keyframes at 0.5, 1 and 2 give a delay
        // of 0.5 and then actions of 0.5 and 1, which end at 2. A single keyframe has nothing to
        // change to, so it gets no delay.
        if (keyframes.size() > 1 && keyframes.front().time > 0)
            steps.push_back(DelayTime::create(keyframes.front().time));
        for (size_t i = 0; i + 1 < keyframes.size(); ++i) {
            const OldSceneKeyframe &from = keyframes[i], &to = keyframes[i + 1];
            // Position is handled here because getAction has no parameter for the offset, which is
            // added after getPlace has converted the point.
            IntervalAction* const action =
                property == "position"
                    ? MoveTo::create(to.time - from.time, getPlace(node, pairOf(to.value)) + offset)
                    : getAction(&from, to, property, node);
            // The easing of the earlier keyframe shapes the change to the next one, so the easing
            // of the last keyframe is never read.
            steps.push_back(getEaseAction(action, from.easing, from.easingOptions));
        }
        parts.push_back(Sequence::create(steps));
    }
    return Spawn::create(parts);
}

}  // namespace engine
