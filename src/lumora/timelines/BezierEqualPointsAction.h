#pragma once

#include <vector>

#include "engine/actions/Action.h"
#include "engine/base/Vec2.h"

namespace lumora {

// Moves a node along points. Each part of the way, from one point to the next, takes the same time, so points
// at equal distances give a constant speed. Without points the node stays where it is.
class BezierEqualPointsAction : public engine::IntervalAction {
public:
    static BezierEqualPointsAction* create(float seconds, const std::vector<engine::Vec2>& points) {
        return engine::createObject<BezierEqualPointsAction>(seconds, points);
    }
    bool init(float seconds, const std::vector<engine::Vec2>& points);

    // `clone` and `reverse` return null and log an error: a path can neither be copied nor reversed.
    Action* clone() const override;
    Action* reverse() const override;
    void update(float t) override;

private:
    std::vector<engine::Vec2> points_;
};

}  // namespace lumora
