#include "Classes/map/MapTypes.h"

#include <cmath>
#include <numbers>

using engine::Vec2;

static constexpr float degree = std::numbers::pi_v<float> / 180;

CVector::CVector(Vec2 vector)
    : angle(std::atan2(vector.y, vector.x) / degree), length(std::hypot(vector.x, vector.y)) {
    if (angle < 0) angle += 360;
}

Vec2 CVector::toVec2() const {
    return Vec2(std::cos(angle * degree), std::sin(angle * degree)) * length;
}
