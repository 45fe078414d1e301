#include "lumora/timelines/BezierEqualPointsAction.h"

#include "engine/actions/PropertyAction.h"
#include "engine/scene/Node.h"
#include "engine/services/Log.h"

using namespace engine;

namespace lumora {

bool BezierEqualPointsAction::init(float seconds, const std::vector<Vec2>& points) {
    points_ = points;
    return initWithDuration(seconds);
}

Action* BezierEqualPointsAction::clone() const {
    logAssert("Paths are not copied", __func__, __LINE__);
    return nullptr;
}

Action* BezierEqualPointsAction::reverse() const {
    logAssert("Paths are not reversed", __func__, __LINE__);
    return nullptr;
}

void BezierEqualPointsAction::update(float t) {
    if (points_.empty()) return;
    const size_t last = points_.size() - 1;
    const float place = std::clamp(t, 0.0f, 1.0f) * static_cast<float>(last);
    const auto i = static_cast<size_t>(place);
    const Vec2 next = points_[std::min(i + 1, last)];
    getTarget()->setPosition(between(points_[i], next, place - static_cast<float>(i)));
}

}  // namespace lumora
