#include "lumora/timelines/Easing.h"

#include "engine/actions/Sequence.h"
#include "engine/services/Log.h"

using namespace engine;

namespace lumora {

namespace {

IntervalAction* reverseOf(const EaseAction& ease) {
    return static_cast<IntervalAction*>(ease.getInnerAction()->reverse());
}

IntervalAction* bezier(IntervalAction* action, const ZUBKeyframe::EasingOptions& options) {
    EaseBezierByTimeAction* ease = EaseBezierByTimeAction::create(action);
    if (ease) ease->setBezierParamer(options[0], options[1], options[2], options[3]);
    return ease;
}

}  // namespace

ZUBEaseInstant* ZUBEaseInstant::reverse() const {
    return create(reverseOf(*this));
}

EaseBezierByTimeAction* EaseBezierByTimeAction::clone() const {
    EaseBezierByTimeAction* copy = create(cloneInnerAction());
    if (copy) copy->setBezierParamer(first_.x, first_.y, second_.x, second_.y);
    return copy;
}

// Returns an action that follows the same curve from its end to its start.
EaseBezierByTimeAction* EaseBezierByTimeAction::reverse() const {
    EaseBezierByTimeAction* back = create(reverseOf(*this));
    if (back) back->setBezierParamer(1 - second_.x, 1 - second_.y, 1 - first_.x, 1 - first_.y);
    return back;
}

void EaseBezierByTimeAction::update(float t) {
    EaseAction::update(tween::bezierByTime(t, first_.x, first_.y, second_.x, second_.y));
}

FiniteAction* getEaseAction(FiniteAction* action, ZUBKeyframe::EasingType type,
                            const ZUBKeyframe::EasingOptions& options) {
    auto* const interval = dynamic_cast<IntervalAction*>(action);
    if (!interval || dynamic_cast<Sequence*>(action)) return action;
    if (type == ZUBKeyframe::EasingType::Instant) return ZUBEaseInstant::create(interval);
    if (type == ZUBKeyframe::EasingType::BezierByTime) return bezier(interval, options);
    if (auto* const eased = easeByNumber(interval, static_cast<int>(type), options[0])) return eased;
    log("ZUBReader: Unknown easing type %d", static_cast<int>(type));
    return action;
}

void addSteps(std::vector<FiniteAction*>& steps, const RefVector<ZUBKeyframe*>& keyframes,
              const MakeStep& makeStep) {
    for (size_t i = 1; i < keyframes.size(); ++i) {
        ZUBKeyframe* const from = keyframes[i - 1];
        FiniteAction* const step = makeStep(from, keyframes[i]);
        if (step) steps.push_back(getEaseAction(step, from->getEasingType(), from->getEasingOpt()));
    }
}

}  // namespace lumora
