#pragma once
// Small calculations on vectors that the modules share.

#include <cmath>

#include "engine/base/Geometry.h"

namespace KQV {

inline constexpr float degreesToRadians = 0.017453292f;

constexpr engine::Vec3 LerpV(engine::Vec3 a, engine::Vec3 b, float t) {
    return a * (1 - t) + b * t;
}

// Multiplies x by x, y by y and z by z.
constexpr engine::Vec3 Multiply(engine::Vec3 a, engine::Vec3 b) {
    return {a.x * b.x, a.y * b.y, a.z * b.z};
}

// Divides each part of `v` by the same part of `scale`. Where the scale is almost 0, the part of `v` stays as
// it is.
inline engine::Vec3 Unscale(engine::Vec3 v, engine::Vec3 scale) {
    constexpr float least = 9.9999997e-06f;
    return {std::abs(scale.x) > least ? v.x / scale.x : v.x, std::abs(scale.y) > least ? v.y / scale.y : v.y,
            std::abs(scale.z) > least ? v.z / scale.z : v.z};
}

// Returns the vector scaled to length 1, or the zero vector when `v` is too short to be scaled.
inline engine::Vec3 NormalizeSafe(engine::Vec3 v) {
    const float length = v.length();
    return length > 1.1920929e-07f ? v * (1 / length) : engine::Vec3();
}

// Widens the box until the point lies in it.
inline void Enclose(engine::AABB& box, engine::Vec3 point) {
    box.min = {std::min(box.min.x, point.x), std::min(box.min.y, point.y), std::min(box.min.z, point.z)};
    box.max = {std::max(box.max.x, point.x), std::max(box.max.y, point.y), std::max(box.max.z, point.z)};
}

// Maps a range to the numbers 0 to 1: value × scale + offset is 0 at the start of the range and 1 at its end.
struct InverseLerp {
    float scale, offset;
};
constexpr InverseLerp CalculateInverseLerpOffsetScale(engine::Vec2 range) {
    const float scale = 1 / (range.y - range.x);
    return {scale, -range.x * scale};
}

}  // namespace KQV
