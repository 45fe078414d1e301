#pragma once
// Leads a node along points at equal distances, at constant speed.

#include <vector>

#include "engine/actions/Action.h"
#include "engine/base/Vec2.h"

namespace lumora {

// Without points the node stays where it is.
class BezierEqualPointsAction : public engine::IntervalAction {
public:
    static BezierEqualPointsAction* create(float seconds, const std::vector<engine::Vec2>& points) {
        return engine::createObject<BezierEqualPointsAction>(seconds, points);
    }
    bool init(float seconds, const std::vector<engine::Vec2>& points);

    // Null, and a note in the log: a path is made anew wherever it is needed.
    Action* clone() const override;
    Action* reverse() const override;
    void update(float t) override;

private:
    std::vector<engine::Vec2> points_;
};

}  // namespace lumora
