#pragma once
// Rotations and scales, and conversions between matrices, quaternions and angles. Angles are in radians.

#include <array>

#include "engine/base/Geometry.h"

// A 3×3 matrix, stored column by column like Mat4.
class Matrix3x3f {
public:
    std::array<float, 9> m{};

    Matrix3x3f() = default;
    Matrix3x3f(const engine::Mat4& matrix);

    float& Get(int row, int column) { return m[row + 3 * column]; }
    float Get(int row, int column) const { return m[row + 3 * column]; }
    engine::Vec3 GetColumn(int column) const { return {m[3 * column], m[3 * column + 1], m[3 * column + 2]}; }

    void SetIdentity();
    void SetZero() { m = {}; }
    void SetOrthoNormalBasis(engine::Vec3 x, engine::Vec3 y, engine::Vec3 z);  // makes x, y and z the columns
    void SetOrthoNormalBasisInverse(engine::Vec3 x, engine::Vec3 y, engine::Vec3 z);
    void SetScale(engine::Vec3 scale);
    void Scale(engine::Vec3 scale);  // multiplies the columns by x, y and z of `scale`
    void SetAxisAngle(engine::Vec3 axis, float angle);
    // Makes the rotation that turns `from` to `to`, which must both have the length 1.
    void SetFromToRotation(engine::Vec3 from, engine::Vec3 to);

    float GetDeterminant() const;
    void Transpose();
    bool Invert();  // inverts the matrix; if that is impossible, sets it to zero and returns false
    bool InvertTranspose();

    Matrix3x3f& operator*=(float factor);
    Matrix3x3f& operator*=(const Matrix3x3f& right);
    Matrix3x3f& operator*=(const engine::Mat4& right);
    engine::Vec3 operator*(engine::Vec3 v) const;
};

void QuaternionToMatrix(const engine::Quaternion& rotation, Matrix3x3f& matrix);

// Makes the matrix that rotates about z first, then about x, then about y.
void EulerToMatrix(engine::Vec3 angles, Matrix3x3f& matrix);
// Gives the angles from which EulerToMatrix makes this matrix. Returns false if there are several such
// angles, and then sets the angle about z to 0.
bool MatrixToEuler(const Matrix3x3f& matrix, engine::Vec3& angles);

// Makes the rotation that turns the z axis to `view` and the y axis as far as possible to `up`. Returns false
// when the two directions do not determine a rotation.
bool LookRotationToMatrix(engine::Vec3 view, engine::Vec3 up, Matrix3x3f& matrix);
void OrthoNormalize(Matrix3x3f& matrix);
void converterMatrix(engine::Mat4& result, const Matrix3x3f& matrix);
void GetRotMatrixNormVec(float* result, const float* axis, float angle);
// Calculates the rotation that turns `from` to `to`. `result` gets the matrix row by row.
void fromToRotation(const float* from, const float* to, float (&result)[3][3]);

// Inverts a matrix whose last row is 0 0 0 1. If there is no inverse, returns false and sets `result` to
// zero.
bool InvertMatrix4x4_General3D(const float* matrix, float* result);
// Multiplies two matrices whose last row is 0 0 0 1.
void MultiplyMatrices3x4(const engine::Mat4& a, const engine::Mat4& b, engine::Mat4& result);

// Gives the smallest box around the transformed `box` whose sides are parallel to the axes. `result` may be
// `box` itself.
void TransformAABBSlow(const engine::AABB& box, const engine::Mat4& matrix, engine::AABB& result);
