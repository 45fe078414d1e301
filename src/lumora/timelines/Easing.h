#pragma once
// How the change from one keyframe to the next is eased.

#include <functional>
#include <vector>

#include "engine/actions/Ease.h"
#include "lumora/timelines/ZUBSequence.h"

namespace lumora {

// Lets an action jump to its end value at once. The value then stays for the rest of the action's time.
class ZUBEaseInstant : public engine::EaseAction {
public:
    static ZUBEaseInstant* create(engine::IntervalAction* action) {
        return engine::createObject<ZUBEaseInstant>(action);
    }

    // Returns a copy that shares the inner action with this one.
    ZUBEaseInstant* clone() const override { return create(getInnerAction()); }
    ZUBEaseInstant* reverse() const override;
    void update(float t) override { EaseAction::update(t < 0 ? 0 : 1); }
};

// Eases an action along a curve that says how far the action has come at each time. Two control points shape
// the curve.
class EaseBezierByTimeAction : public engine::EaseAction {
public:
    static EaseBezierByTimeAction* create(engine::IntervalAction* action) {
        return engine::createObject<EaseBezierByTimeAction>(action);
    }
    void setBezierParamer(float x1, float y1, float x2, float y2) {
        first_ = {x1, y1};
        second_ = {x2, y2};
    }

    EaseBezierByTimeAction* clone() const override;
    EaseBezierByTimeAction* reverse() const override;
    void update(float t) override;

private:
    engine::Vec2 first_{0, 0}, second_{1, 1};
};

// Returns the action with easing around it. A Sequence is returned as it is, because it only waits and then
// changes something at once. If the type of easing is unknown, logs that and returns the action as it is.
engine::FiniteAction* getEaseAction(engine::FiniteAction* action, ZUBKeyframe::EasingType type,
                                    const ZUBKeyframe::EasingOptions& options);

// Makes the action that leads from one keyframe to the next. May return null.
using MakeStep = std::function<engine::FiniteAction*(ZUBKeyframe* from, ZUBKeyframe* to)>;

// Adds an action for each pair of neighbouring keyframes. The first keyframe of a pair tells how the action
// is eased. Pairs for which `makeStep` returns null are left out.
void addSteps(std::vector<engine::FiniteAction*>& steps, const engine::RefVector<ZUBKeyframe*>& keyframes,
              const MakeStep& makeStep);

}  // namespace lumora
