#pragma once
// Types for sizes, rectangles, vectors, rotations and matrices. A new object holds zeros unless its type says
// otherwise; `==` compares exactly.

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/base/Vec2.h"

namespace engine {

// A vector whose squared length is at most this number is too short to tell a direction.
inline constexpr float vectorEpsilon = 1e-5f;

struct Vec3 {
    float x = 0, y = 0, z = 0;

    constexpr Vec3() = default;
    constexpr Vec3(float x, float y, float z) : x(x), y(y), z(z) {}

    constexpr Vec3 operator+(Vec3 other) const { return {x + other.x, y + other.y, z + other.z}; }
    constexpr Vec3 operator-(Vec3 other) const { return {x - other.x, y - other.y, z - other.z}; }
    constexpr Vec3 operator*(float factor) const { return {x * factor, y * factor, z * factor}; }
    constexpr Vec3& operator+=(Vec3 other) { return *this = *this + other; }
    constexpr Vec3& operator*=(float factor) { return *this = *this * factor; }
    constexpr bool operator==(const Vec3&) const = default;

    constexpr float dot(Vec3 other) const { return x * other.x + y * other.y + z * other.z; }
    constexpr Vec3 cross(Vec3 other) const {
        return {y * other.z - z * other.y, z * other.x - x * other.z, x * other.y - y * other.x};
    }
    constexpr float lengthSquared() const { return dot(*this); }
    float length() const { return std::sqrt(lengthSquared()); }

    // Returns a vector with the same direction and the length 1. The zero vector stays as it is.
    Vec3 normalized() const {
        const float size = length();
        return size > 0 ? *this * (1 / size) : *this;
    }
};

struct Size {
    float width = 0, height = 0;

    constexpr Size() = default;
    constexpr Size(float width, float height) : width(width), height(height) {}
    constexpr explicit Size(Vec2 corner) : width(corner.x), height(corner.y) {}
    constexpr Size operator*(float factor) const { return {width * factor, height * factor}; }
    constexpr bool operator==(const Size&) const = default;
};

struct Rect {
    Vec2 origin;
    Size size;

    constexpr Rect() = default;
    constexpr Rect(Vec2 origin, Size size) : origin(origin), size(size) {}
    constexpr Rect(float x, float y, float width, float height) : origin(x, y), size(width, height) {}
    constexpr bool operator==(const Rect&) const = default;

    constexpr float getMinX() const { return origin.x; }
    constexpr float getMidX() const { return origin.x + size.width / 2; }
    constexpr float getMaxX() const { return origin.x + size.width; }
    constexpr float getMinY() const { return origin.y; }
    constexpr float getMidY() const { return origin.y + size.height / 2; }
    constexpr float getMaxY() const { return origin.y + size.height; }

    // Returns whether the point lies inside the rectangle or on its edge.
    constexpr bool containsPoint(Vec2 point) const {
        return point.x >= getMinX() && point.x <= getMaxX() && point.y >= getMinY() && point.y <= getMaxY();
    }
};

struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;

    constexpr bool operator==(const Quaternion&) const = default;
    constexpr Quaternion conjugate() const { return {-x, -y, -z, w}; }
    constexpr Quaternion operator*(const Quaternion& q) const {
        return {w * q.x + x * q.w + y * q.z - z * q.y, w * q.y - x * q.z + y * q.w + z * q.x,
                w * q.z + x * q.y - y * q.x + z * q.w, w * q.w - x * q.x - y * q.y - z * q.z};
    }
};

// A 4 × 4 matrix, stored column by column. The elements 12 to 14 hold the translation. A new matrix is the
// identity.
struct Mat4 {
    std::array<float, 16> m = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    constexpr bool operator==(const Mat4&) const = default;

    Mat4 operator*(const Mat4& right) const;
    Vec3 transformPoint(Vec3 point) const;
    Vec2 transformPoint(Vec2 point) const;
    Vec3 transformDirection(Vec3 direction) const;

    void SetTR(Vec3 translation, const Quaternion& rotation);

    // Stores the inverse matrix in `result`. When there is no inverse, stores the identity and returns false.
    bool inverse(Mat4& result) const;

    void decompose(Vec3& scale, Quaternion& rotation, Vec3& translation) const;
};

// Transforms a rectangle and returns the smallest upright rectangle around the result.
Rect transformRect(const Rect& rect, const Mat4& matrix);

struct AABB {
    Vec3 min, max;

    // Returns the corners: (min,min,min) (max,min,min) (max,max,min) (min,max,min), then the same four with
    // the largest z.
    std::array<Vec3, 8> GetVertices() const;
};

}  // namespace engine
