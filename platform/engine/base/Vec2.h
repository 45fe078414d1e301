#pragma once

#include <cmath>

namespace engine {

// A point or vector in the plane. Needs no other part of the engine, so that programs without the engine can
// use it, too.
struct Vec2 {
    float x = 0;
    float y = 0;

    constexpr Vec2() = default;
    constexpr Vec2(float x, float y) : x(x), y(y) {}

    constexpr Vec2 operator+(Vec2 other) const { return {x + other.x, y + other.y}; }
    constexpr Vec2 operator-(Vec2 other) const { return {x - other.x, y - other.y}; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2 operator*(float factor) const { return {x * factor, y * factor}; }
    constexpr Vec2 operator*(Vec2 other) const { return {x * other.x, y * other.y}; }
    constexpr Vec2& operator+=(Vec2 other) { return *this = *this + other; }
    constexpr Vec2& operator-=(Vec2 other) { return *this = *this - other; }
    constexpr Vec2& operator*=(float factor) { return *this = *this * factor; }
    constexpr bool operator==(const Vec2&) const = default;

    constexpr float dot(Vec2 other) const { return x * other.x + y * other.y; }
    constexpr float lengthSquared() const { return dot(*this); }
    float length() const { return std::sqrt(lengthSquared()); }
    float distance(Vec2 other) const { return (*this - other).length(); }

    // Returns the point turned counter-clockwise about `pivot`.
    Vec2 rotated(Vec2 pivot, float radians) const {
        const float c = std::cos(radians), s = std::sin(radians);
        const Vec2 d = *this - pivot;
        return {pivot.x + d.x * c - d.y * s, pivot.y + d.x * s + d.y * c};
    }
};

}  // namespace engine
