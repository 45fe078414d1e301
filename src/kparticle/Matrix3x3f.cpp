/*
 * Provides 3x3 matrices for rotation and scale, conversions to and from Euler angles, axes and 4x4
 * matrices, and a few operations on whole transforms. Elements are stored column after column, and
 * in a product the right matrix acts on a vector first. Angles are in radians. Degenerate input,
 * such as a singular matrix or an axis that is too short, is caught by small limits and answered
 * with a zero matrix, an identity matrix or a substitute axis; several functions also return
 * false.
 */
#include "kparticle/Matrix3x3f.h"

#include "kparticle/VectorMath.h"

using namespace engine;

namespace {

constexpr float smallest = 1e-5f;

// A rotation about x counts as 90 degrees when its sine is at least this. At 90 degrees, rotations about y
// and z have the same effect.
constexpr float gimbalLimit = 0.999f;

}  // namespace

Matrix3x3f::Matrix3x3f(const Mat4& matrix) {
    for (int column = 0; column < 3; ++column) {
        // Takes over rotation and scale only; the translation and the last row are dropped.
        for (int row = 0; row < 3; ++row) Get(row, column) = matrix.m[4 * column + row];
    }
}

void Matrix3x3f::SetIdentity() {
    SetScale({1, 1, 1});
}

void Matrix3x3f::SetOrthoNormalBasis(Vec3 x, Vec3 y, Vec3 z) {
    m = {x.x, x.y, x.z, y.x, y.y, y.z, z.x, z.y, z.z};
}

void Matrix3x3f::SetOrthoNormalBasisInverse(Vec3 x, Vec3 y, Vec3 z) {
    // Writes the axes as rows. This transpose is the inverse only if the axes have length 1 and
    // are at right angles to each other.
    m = {x.x, y.x, z.x, x.y, y.y, z.y, x.z, y.z, z.z};
}

void Matrix3x3f::SetScale(Vec3 scale) {
    m = {scale.x, 0, 0, 0, scale.y, 0, 0, 0, scale.z};
}

void Matrix3x3f::Scale(Vec3 scale) {
    const float factors[] = {scale.x, scale.y, scale.z};
    // i / 3 is the column, so m[4] is multiplied by scale.y. Scaling columns means that the scale
    // acts on a vector before the old matrix does.
    for (int i = 0; i < 9; ++i) m[i] *= factors[i / 3];
}

void Matrix3x3f::SetAxisAngle(Vec3 a, float angle) {
    // The axis must have length 1. With the z axis and 90 degrees, c is 0 and s is 1, so the first
    // column becomes (0, 1, 0): x turns to y.
    const float c = std::cos(angle), s = std::sin(angle), t = 1 - c;
    m = {t * a.x * a.x + c,       t * a.x * a.y + s * a.z, t * a.x * a.z - s * a.y,
         t * a.x * a.y - s * a.z, t * a.y * a.y + c,       t * a.y * a.z + s * a.x,
         t * a.x * a.z + s * a.y, t * a.y * a.z - s * a.x, t * a.z * a.z + c};
}

void Matrix3x3f::SetFromToRotation(Vec3 from, Vec3 to) {
    const float f[] = {from.x, from.y, from.z}, t[] = {to.x, to.y, to.z};
    float rows[3][3];
    fromToRotation(f, t, rows);
    for (int row = 0; row < 3; ++row) {
        // fromToRotation delivers rows, while `m` holds columns, so the elements are copied
        // through Get.
        for (int column = 0; column < 3; ++column) Get(row, column) = rows[row][column];
    }
}

float Matrix3x3f::GetDeterminant() const {
    return m[0] * m[4] * m[8] + m[3] * m[7] * m[2] + m[6] * m[1] * m[5] - m[2] * m[4] * m[6] -
           m[8] * m[3] * m[1] - m[0] * m[7] * m[5];
}

void Matrix3x3f::Transpose() {
    std::swap(m[1], m[3]);
    std::swap(m[2], m[6]);
    std::swap(m[5], m[7]);
}

bool Matrix3x3f::Invert() {
    // These three cofactors serve twice: for the determinant and as the first column of the
    // inverse.
    const float c0 = m[4] * m[8] - m[7] * m[5], c1 = m[7] * m[2] - m[1] * m[8],
                c2 = m[1] * m[5] - m[4] * m[2];
    const float determinant = m[0] * c0 + m[3] * c1 + m[6] * c2;
    // The limit is absolute. A uniform scale of 0.02 has the determinant 0.000008 and so counts as
    // singular. The negation also catches NaN.
    if (!(std::abs(determinant) > smallest)) {
        SetZero();
        return false;
    }
    const float f = 1 / determinant;
    m = {c0 * f,
         c1 * f,
         c2 * f,
         (m[6] * m[5] - m[3] * m[8]) * f,
         (m[0] * m[8] - m[6] * m[2]) * f,
         (m[3] * m[2] - m[0] * m[5]) * f,
         (m[3] * m[7] - m[6] * m[4]) * f,
         (m[6] * m[1] - m[0] * m[7]) * f,
         (m[0] * m[4] - m[3] * m[1]) * f};
    return true;
}

bool Matrix3x3f::InvertTranspose() {
    // If Invert fails, the matrix is zero and stays so when transposed.
    const bool inverted = Invert();
    Transpose();
    return inverted;
}

Matrix3x3f& Matrix3x3f::operator*=(float factor) {
    for (float& part : m) part *= factor;
    return *this;
}

Matrix3x3f& Matrix3x3f::operator*=(const Matrix3x3f& right) {
    const Matrix3x3f left = *this, other = right;
    // Each new column is the left matrix times a column of the right one. SetOrthoNormalBasis only
    // stores the columns, so they may be of any length and direction.
    SetOrthoNormalBasis(left * other.GetColumn(0), left * other.GetColumn(1), left * other.GetColumn(2));
    return *this;
}

Matrix3x3f& Matrix3x3f::operator*=(const Mat4& right) {
    return *this *= Matrix3x3f(right);
}

Vec3 Matrix3x3f::operator*(Vec3 v) const {
    return GetColumn(0) * v.x + GetColumn(1) * v.y + GetColumn(2) * v.z;
}

// ---- Rotations

void QuaternionToMatrix(const Quaternion& rotation, Matrix3x3f& matrix) {
    Mat4 whole;
    whole.SetTR({}, rotation);
    matrix = whole;
}

void EulerToMatrix(Vec3 angles, Matrix3x3f& matrix) {
    const float cx = std::cos(angles.x), sx = std::sin(angles.x);
    const float cy = std::cos(angles.y), sy = std::sin(angles.y);
    const float cz = std::cos(angles.z), sz = std::sin(angles.z);
    // The rotation about z acts first, then the one about x, then the one about y. This order
    // leaves -sx alone in row 1, column 2, where MatrixToEuler reads it.
    matrix.m = {cy * cz + sx * sy * sz,
                cx * sz,
                sx * cy * sz - sy * cz,
                sx * sy * cz - cy * sz,
                cx * cz,
                sx * cy * cz + sy * sz,
                cx * sy,
                -sx,
                cx * cy};
}

bool MatrixToEuler(const Matrix3x3f& matrix, Vec3& angles) {
    // Brings angles into the range from 0 to a full turn: -1.5708 becomes about 4.7124. The
    // tolerance of 0.0001 keeps an angle just below 0 from jumping to almost a full turn.
    const auto wrap = [](float angle) {
        constexpr float turn = 6.2831855f;
        if (angle < -0.0001f) return angle + turn;
        return angle > 6.2830853f ? angle - turn : angle;
    };
    const float e = matrix.Get(1, 2);
    if (e > -gimbalLimit && e < gimbalLimit) {
        // asin gives x between -90 and 90 degrees, where its cosine is positive. That cosine is a
        // factor in both arguments of each atan2 and so cancels out.
        angles = {wrap(std::asin(-e)), wrap(std::atan2(matrix.Get(0, 2), matrix.Get(2, 2))),
                  wrap(std::atan2(matrix.Get(1, 0), matrix.Get(1, 1)))};
        return true;
    }
    if (e < 0) {
        // Only the difference of y and z can be recovered here, so y takes all of it and z becomes
        // 0: y = 50 and z = 20 degrees come back as y = 30.
        angles = {1.5707964f, wrap(std::atan2(matrix.Get(0, 1), matrix.Get(0, 0))), 0};
    } else {
        // At x = -90 degrees, written as 270, the sum of y and z is what remains: 50 and 20
        // degrees give y = 70.
        angles = {4.712389f, wrap(std::atan2(-matrix.Get(0, 1), matrix.Get(0, 0))), 0};
    }
    return false;
}

bool LookRotationToMatrix(Vec3 view, Vec3 up, Matrix3x3f& matrix) {
    if (view.length() < smallest) {
        matrix.SetIdentity();
        return false;
    }
    const Vec3 z = view * (1 / view.length());
    Vec3 x = up.cross(z);
    // The cross product vanishes if `up` is parallel to the view or is itself too short.
    if (x.length() < smallest) {
        matrix.SetIdentity();
        return false;
    }
    x *= 1 / x.length();
    const Vec3 y = z.cross(x);
    // Unlike the two failures above, this one leaves `matrix` unchanged. It also catches NaN in
    // the input.
    if (!(std::abs(y.lengthSquared() - 1) < 1e-6f)) return false;
    matrix.SetOrthoNormalBasis(x, y, z);
    return true;
}

void OrthoNormalize(Matrix3x3f& matrix) {
    const auto isShort = [](Vec3 v) { return !(v.length() > smallest); };
    Vec3 a = matrix.GetColumn(0), b = matrix.GetColumn(1), c = matrix.GetColumn(2);
    // The first column keeps its direction. The second then loses its part along the first, and
    // the third its parts along both, so the order of the columns decides which of them are bent.
    a = isShort(a) ? Vec3(1, 0, 0) : a.normalized();

    b = b - a * a.dot(b);
    if (!isShort(b)) {
        b = b.normalized();
    } else if (std::abs(a.z) > 0.70710677f) {
        b = Vec3(0, -a.z, a.y).normalized();
    } else {
        b = Vec3(-a.y, a.x, 0).normalized();
    }

    c = c - a * a.dot(c) - b * b.dot(c);
    // A usable third column keeps its side, so a mirrored matrix stays mirrored. Only the
    // substitute is always right-handed.
    c = isShort(c) ? a.cross(b) : c.normalized();
    matrix.SetOrthoNormalBasis(a, b, c);
}

void converterMatrix(Mat4& result, const Matrix3x3f& matrix) {
    result = {};
    for (int column = 0; column < 3; ++column) {
        for (int row = 0; row < 3; ++row) result.m[4 * column + row] = matrix.Get(row, column);
    }
}

void GetRotMatrixNormVec(float* result, const float* axis, float angle) {
    Matrix3x3f matrix;
    matrix.SetAxisAngle({axis[0], axis[1], axis[2]}, angle);
    // Writes nine floats, column after column.
    std::copy(matrix.m.begin(), matrix.m.end(), result);
}

void fromToRotation(const float* from, const float* to, float (&result)[3][3]) {
    const Vec3 f(from[0], from[1], from[2]), t(to[0], to[1], to[2]);
    // Both directions must have length 1, so that this is the cosine of the angle between them.
    const float e = f.dot(t);
    // For almost equal directions, v.dot(v) below would be close to zero, so the identity is
    // returned without the division.
    if (e > 0.999999f) {
        for (int i = 0; i < 3; ++i) {
            for (int j = 0; j < 3; ++j) result[i][j] = i == j;
        }
    } else if (e < -0.999999f) {
        // The directions are opposite, so the result is half a turn about any axis at a right angle to them.
        Vec3 side = f.cross({1, 0, 0});
        // If `from` lies along the x axis, the first cross product is zero and the y axis is used
        // instead.
        if (side.lengthSquared() < 1e-6f) side = f.cross({0, 1, 0});
        side = side.normalized();
        const Vec3 up = side.cross(f);
        const float u[] = {up.x, up.y, up.z}, s[] = {side.x, side.y, side.z};
        for (int i = 0; i < 3; ++i) {
            // Keeps `up` and reverses `from` and `side`. For from = (1, 0, 0), `up` is (0, 1, 0)
            // and the diagonal is -1, 1, -1.
            for (int j = 0; j < 3; ++j) result[i][j] = u[i] * u[j] - from[i] * from[j] - s[i] * s[j];
        }
    } else {
        const Vec3 v = f.cross(t);
        // v.dot(v) is the squared sine, so h equals 1 / (1 + e). From x to y, e is 0, v is (0, 0,
        // 1) and h is 1, which gives a quarter turn about z.
        const float h = (1 - e) / v.dot(v);
        const float rows[3][3] = {{e + h * v.x * v.x, h * v.x * v.y - v.z, h * v.x * v.z + v.y},
                                  {h * v.x * v.y + v.z, e + h * v.y * v.y, h * v.y * v.z - v.x},
                                  {h * v.x * v.z - v.y, h * v.y * v.z + v.x, e + h * v.z * v.z}};
        for (int i = 0; i < 3; ++i) std::copy_n(rows[i], 3, result[i]);
    }
}

// ---- Whole transforms

bool InvertMatrix4x4_General3D(const float* a, float* result) {
    // The last row is taken to be 0, 0, 0, 1 and is never read, so projections cannot be inverted
    // here.
    const float positive = a[0] * a[5] * a[10] + a[4] * a[9] * a[2] + a[8] * a[1] * a[6];
    const float negative = -a[8] * a[5] * a[2] - a[4] * a[1] * a[10] - a[0] * a[9] * a[6];
    const float determinant = positive + negative;
    // Rejects determinants below about 3e-13 in size, a far lower limit than that of
    // Matrix3x3f::Invert.
    if (!(static_cast<double>(determinant) * determinant >= 1e-25)) {
        std::fill_n(result, 16, 0.0f);
        return false;
    }
    const float f = 1 / determinant;
    Mat4 inverse;
    auto& r = inverse.m;
    r[0] = (a[5] * a[10] - a[9] * a[6]) * f;
    r[1] = (a[9] * a[2] - a[1] * a[10]) * f;
    r[2] = (a[1] * a[6] - a[5] * a[2]) * f;
    r[4] = (a[8] * a[6] - a[4] * a[10]) * f;
    r[5] = (a[0] * a[10] - a[8] * a[2]) * f;
    r[6] = (a[4] * a[2] - a[0] * a[6]) * f;
    r[8] = (a[4] * a[9] - a[8] * a[5]) * f;
    r[9] = (a[8] * a[1] - a[0] * a[9]) * f;
    r[10] = (a[0] * a[5] - a[4] * a[1]) * f;
    // The inverted 3x3 part must be complete at this point, because it is applied to the
    // translation. A scale of 2 with a translation of 6 becomes a scale of 0.5 with a translation
    // of -3.
    const Vec3 back = inverse.transformDirection({a[12], a[13], a[14]});
    r[12] = -back.x;
    r[13] = -back.y;
    r[14] = -back.z;
    // Copying only at the end lets `result` be the same array as `a`.
    std::copy(r.begin(), r.end(), result);
    return true;
}

void MultiplyMatrices3x4(const Mat4& a, const Mat4& b, Mat4& result) {
    const auto& m = b.m;
    const Vec3 x = a.transformDirection({m[0], m[1], m[2]}), y = a.transformDirection({m[4], m[5], m[6]}),
               z = a.transformDirection({m[8], m[9], m[10]});
    const Vec3 translation = a.transformPoint(Vec3(m[12], m[13], m[14]));
    // `b` acts first, then `a`. Everything is computed before this assignment, so `result` may be
    // one of the two inputs.
    result.m = {x.x, x.y, x.z, 0, y.x,           y.y,           y.z,           0,
                z.x, z.y, z.z, 0, translation.x, translation.y, translation.z, 1};
}

void TransformAABBSlow(const AABB& box, const Mat4& matrix, AABB& result) {
    // The box starts inside out, so that the first corner replaces both limits. This holds for
    // coordinates between -99999 and 99999.
    AABB around{{99999, 99999, 99999}, {-99999, -99999, -99999}};
    // A rotation can make any corner the outermost one, so transforming just the minimum and
    // maximum would not be enough.
    for (const Vec3 corner : box.GetVertices()) KQV::Enclose(around, matrix.transformPoint(corner));
    result = around;
}
