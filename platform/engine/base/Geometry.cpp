/*
 * Multiplies, applies, inverts and splits matrices stored column by column. A point stands to the
 * right of its matrix, so in `a * b` the matrix `b` acts first. `SetTR` builds a matrix from a
 * move and a turn, and `decompose` goes the other way and also finds a scale. The transform
 * functions ignore the bottom row, so they make no perspective division, while the product and the
 * inverse use all sixteen elements.
 */
#include "engine/base/Geometry.h"

namespace engine {

Mat4 Mat4::operator*(const Mat4& right) const {
    Mat4 result;
    for (int column = 0; column < 4; ++column) {
        for (int row = 0; row < 4; ++row) {
            float sum = 0;
            // Row of the left matrix times column of the right one. The sum goes into a separate
            // matrix, so `a = a * b` reads unchanged elements.
            for (int k = 0; k < 4; ++k) sum += m[k * 4 + row] * right.m[column * 4 + k];
            result.m[column * 4 + row] = sum;
        }
    }
    return result;
}

Vec3 Mat4::transformPoint(Vec3 p) const {
    return transformDirection(p) + Vec3(m[12], m[13], m[14]);
}

// Treats the point as lying at z = 0 and drops the z of the result.
Vec2 Mat4::transformPoint(Vec2 p) const {
    return {m[0] * p.x + m[4] * p.y + m[12], m[1] * p.x + m[5] * p.y + m[13]};
}

Vec3 Mat4::transformDirection(Vec3 d) const {
    return {m[0] * d.x + m[4] * d.y + m[8] * d.z, m[1] * d.x + m[5] * d.y + m[9] * d.z,
            m[2] * d.x + m[6] * d.y + m[10] * d.z};
}

// Expects a quaternion of length 1; any other length would distort the axes. Each column is the
// image of one axis: with z = w = 0.7071, a quarter turn about z, the first column becomes (0, 1,
// 0), so x turns into y.
void Mat4::SetTR(Vec3 t, const Quaternion& q) {
    m = {1 - 2 * (q.y * q.y + q.z * q.z),
         2 * (q.x * q.y + q.w * q.z),
         2 * (q.x * q.z - q.w * q.y),
         0,
         2 * (q.x * q.y - q.w * q.z),
         1 - 2 * (q.x * q.x + q.z * q.z),
         2 * (q.y * q.z + q.w * q.x),
         0,
         2 * (q.x * q.z + q.w * q.y),
         2 * (q.y * q.z - q.w * q.x),
         1 - 2 * (q.x * q.x + q.y * q.y),
         0,
         t.x,
         t.y,
         t.z,
         1};
}

bool Mat4::inverse(Mat4& result) const {
    // The inverse is the adjugate divided by the determinant. Both are computed from the 2 × 2 determinants
    // of the first two columns (s) and of the last two (c).
    const auto& a = m;
    const float s0 = a[0] * a[5] - a[4] * a[1], s1 = a[0] * a[6] - a[4] * a[2],
                s2 = a[0] * a[7] - a[4] * a[3];
    const float s3 = a[1] * a[6] - a[5] * a[2], s4 = a[1] * a[7] - a[5] * a[3],
                s5 = a[2] * a[7] - a[6] * a[3];
    const float c0 = a[8] * a[13] - a[12] * a[9], c1 = a[8] * a[14] - a[12] * a[10];
    const float c2 = a[8] * a[15] - a[12] * a[11], c3 = a[9] * a[14] - a[13] * a[10];
    const float c4 = a[9] * a[15] - a[13] * a[11], c5 = a[10] * a[15] - a[14] * a[11];
    const float determinant = s0 * c5 - s1 * c4 + s2 * c3 + s3 * c2 - s4 * c1 + s5 * c0;
    // No tolerance is used: a scale of 0.001 on three axes gives a determinant near 1e-9 and is
    // still inverted. One near 1e-39 is refused because its reciprocal overflows a float, and NaN
    // is refused too.
    if (determinant == 0 || !std::isfinite(1 / determinant)) {
        result = Mat4();
        return false;
    }
    Mat4 r;
    r.m = {a[5] * c5 - a[6] * c4 + a[7] * c3,     -a[1] * c5 + a[2] * c4 - a[3] * c3,
           a[13] * s5 - a[14] * s4 + a[15] * s3,  -a[9] * s5 + a[10] * s4 - a[11] * s3,
           -a[4] * c5 + a[6] * c2 - a[7] * c1,    a[0] * c5 - a[2] * c2 + a[3] * c1,
           -a[12] * s5 + a[14] * s2 - a[15] * s1, a[8] * s5 - a[10] * s2 + a[11] * s1,
           a[4] * c4 - a[5] * c2 + a[7] * c0,     -a[0] * c4 + a[1] * c2 - a[3] * c0,
           a[12] * s4 - a[13] * s2 + a[15] * s0,  -a[8] * s4 + a[9] * s2 - a[11] * s0,
           -a[4] * c3 + a[5] * c1 - a[6] * c0,    a[0] * c3 - a[1] * c1 + a[2] * c0,
           -a[12] * s3 + a[13] * s1 - a[14] * s0, a[8] * s3 - a[9] * s1 + a[10] * s0};
    for (float& part : r.m) part /= determinant;
    // Stored last, so `result` may be this same matrix.
    result = r;
    return true;
}

// The scale is the length of each of the first three columns. The rotation is exact when these
// columns are perpendicular, since shear has no place in the results.
void Mat4::decompose(Vec3& scale, Quaternion& rotation, Vec3& translation) const {
    translation = {m[12], m[13], m[14]};
    Vec3 x(m[0], m[1], m[2]), y(m[4], m[5], m[6]), z(m[8], m[9], m[10]);
    scale = {x.length(), y.length(), z.length()};
    // A negative triple product means the matrix mirrors, which no quaternion can express, so the
    // mirroring goes into z. A matrix that flips x comes back as scale (1, 1, -1) with a half turn
    // about y. The division below then flips z and leaves a pure rotation.
    if (x.cross(y).dot(z) < 0) scale.z = -scale.z;
    rotation = {};
    // A flattened axis has no direction to divide out, so the rotation stays the identity; scale
    // and translation are already set.
    if (scale.x == 0 || scale.y == 0 || scale.z == 0) return;

    x *= 1 / scale.x;
    y *= 1 / scale.y;
    z *= 1 / scale.z;
    // The largest part of the quaternion is found first, because dividing by a small one would be inexact.
    const float w2 = 1 + x.x + y.y + z.z, x2 = 1 + x.x - y.y - z.z;
    const float y2 = 1 - x.x + y.y - z.z, z2 = 1 - x.x - y.y + z.z;
    // The four candidates are four times the squared parts and add up to 4 for a pure rotation.
    // The largest is thus at least 1, and `root` at least 2.
    const float largest = std::max({w2, x2, y2, z2});
    const float root = 2 * std::sqrt(largest);
    if (largest == w2) {
        rotation = {(y.z - z.y) / root, (z.x - x.z) / root, (x.y - y.x) / root, root / 4};
    } else if (largest == x2) {
        rotation = {root / 4, (x.y + y.x) / root, (z.x + x.z) / root, (y.z - z.y) / root};
    } else if (largest == y2) {
        rotation = {(x.y + y.x) / root, root / 4, (y.z + z.y) / root, (z.x - x.z) / root};
    } else {
        rotation = {(z.x + x.z) / root, (y.z + z.y) / root, root / 4, (x.y - y.x) / root};
    }
}

Rect transformRect(const Rect& rect, const Mat4& matrix) {
    const Vec2 corners[] = {matrix.transformPoint(Vec2(rect.getMinX(), rect.getMinY())),
                            matrix.transformPoint(Vec2(rect.getMaxX(), rect.getMinY())),
                            matrix.transformPoint(Vec2(rect.getMinX(), rect.getMaxY())),
                            matrix.transformPoint(Vec2(rect.getMaxX(), rect.getMaxY()))};
    // Starting from a real corner keeps the point (0, 0) out of the bounds. A quarter turn takes
    // the rectangle (0, 0, 2, 1) to origin (-1, 0) and size (1, 2).
    Vec2 low = corners[0], high = corners[0];
    for (Vec2 corner : corners) {
        low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
        high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
    }
    return {low, Size(high - low)};
}

// Neighbours within each group of four share an edge, and corners i and i + 4 differ just in z.
std::array<Vec3, 8> AABB::GetVertices() const {
    return {Vec3(min.x, min.y, min.z), Vec3(max.x, min.y, min.z), Vec3(max.x, max.y, min.z),
            Vec3(min.x, max.y, min.z), Vec3(min.x, min.y, max.z), Vec3(max.x, min.y, max.z),
            Vec3(max.x, max.y, max.z), Vec3(min.x, max.y, max.z)};
}

}  // namespace engine
