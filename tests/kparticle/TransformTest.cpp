/*
 * Checks rotation and scaling matrices, whole affine transforms and the world transforms of nodes,
 * mostly by pushing vectors through them and comparing where they land. Different ways of building
 * one turn are held against the same expected vectors, and inverses are checked by going there and
 * back. Degenerate input gets its own cases, where both the returned flag and what is left in the
 * output matter.
 */
#include "kparticle/Transform.h"

#include <gtest/gtest.h>

#include <numbers>

using namespace engine;
using namespace KQV;

namespace {

constexpr float pi = std::numbers::pi_v<float>;

// Compares by distance, so the errors of all three axes count together; a NaN fails too, because
// the comparison is then false.
void expectNear(Vec3 a, Vec3 b) {
    EXPECT_LT((a - b).length(), 1e-4f)
        << a.x << " " << a.y << " " << a.z << " / " << b.x << " " << b.y << " " << b.z;
}

Matrix3x3f scaling(float x, float y, float z) {
    Matrix3x3f matrix;
    matrix.SetScale({x, y, z});
    return matrix;
}

}  // namespace

TEST(Matrix3x3f, TurnsAgreeWithEachOther) {
    const float root = std::sqrt(0.5f);
    Matrix3x3f quaternion, angles, axis, look, between;
    // The components are x, y, z, w: sine and cosine of 45 degrees make a quarter turn about z.
    QuaternionToMatrix({0, 0, root, root}, quaternion);
    EulerToMatrix({0, 0, pi / 2}, angles);
    axis.SetAxisAngle({0, 0, 1}, pi / 2);
    between.SetFromToRotation({1, 0, 0}, {0, 1, 0});
    for (const Matrix3x3f& matrix : {quaternion, angles, axis, between}) {
        expectNear(matrix * Vec3(1, 0, 0), {0, 1, 0});
        expectNear(matrix * Vec3(0, 0, 1), {0, 0, 1});
    }
    ASSERT_TRUE(LookRotationToMatrix({0, 5, 0}, {0, 0, 1}, look));
    expectNear(look * Vec3(0, 0, 1), {0, 1, 0});
    EXPECT_FALSE(LookRotationToMatrix({}, {0, 0, 1}, look));
    EXPECT_FALSE(LookRotationToMatrix({0, 0, 1}, {0, 0, 1}, look));
    // After a failed call the result leaves vectors unchanged; the earlier turn, which sent z to
    // y, is gone.
    expectNear(look * Vec3(1, 2, 3), {1, 2, 3});

    // Opposite directions do not determine an axis. A mirror would also send x to -x, so the
    // determinant has to rule it out.
    between.SetFromToRotation({1, 0, 0}, {-1, 0, 0});
    expectNear(between * Vec3(1, 0, 0), {-1, 0, 0});
    EXPECT_NEAR(between.GetDeterminant(), 1, 1e-5);
}

TEST(Matrix3x3f, AnglesComeBack) {
    const struct {
        Vec3 given, expected;
        // Whether the angles were unambiguous. With x at a quarter turn up or down, y and z turn
        // about the same axis and z comes back as 0.
        bool clear;
    } cases[] = {{{0.3f, 0.2f, 0.1f}, {0.3f, 0.2f, 0.1f}, true},
                 {{-0.3f, 0, 0}, {2 * pi - 0.3f, 0, 0}, true},
                 {{pi / 2, 0.5f, 0}, {pi / 2, 0.5f, 0}, false},
                 {{-pi / 2, 0.5f, 0}, {1.5f * pi, 0.5f, 0}, false}};
    for (const auto& [given, expected, clear] : cases) {
        Matrix3x3f matrix;
        Vec3 angles;
        EulerToMatrix(given, matrix);
        EXPECT_EQ(MatrixToEuler(matrix, angles), clear);
        expectNear(angles, expected);
    }
}

TEST(Matrix3x3f, InvertsUnlessThereIsNextToNothing) {
    Matrix3x3f matrix, inverse;
    EulerToMatrix({1, 2, 3}, matrix);
    matrix.Scale({2, 3, 4});
    inverse = matrix;
    ASSERT_TRUE(inverse.Invert());
    expectNear(inverse * (matrix * Vec3(5, 6, 7)), {5, 6, 7});

    // The determinant is only 1e-6, which this call refuses, resetting the matrix to its default.
    matrix = scaling(0.01f, 0.01f, 0.01f);
    EXPECT_FALSE(matrix.InvertTranspose());
    EXPECT_EQ(matrix.m, Matrix3x3f().m);

    Matrix3x3f skewed;
    // The first two axes are parallel, so a new direction has to be found for one of them;
    // handedness is left open by the absolute value.
    skewed.SetOrthoNormalBasis({2, 0, 0}, {5, 0, 0}, {1, 0, 4});
    OrthoNormalize(skewed);
    EXPECT_NEAR(std::abs(skewed.GetDeterminant()), 1, 1e-5);
}

TEST(Matrix3x3f, WholeTransforms) {
    Mat4 matrix, inverse, product;
    matrix.SetTR({3, 4, 5}, {0.5f, 0.5f, 0.5f, 0.5f});
    matrix.m[3] = 9;  // the last row counts for nothing
    ASSERT_TRUE(InvertMatrix4x4_General3D(matrix.m.data(), inverse.m.data()));
    MultiplyMatrices3x4(inverse, matrix, product);
    expectNear(product.transformPoint(Vec3(1, 2, 3)), {1, 2, 3});
    EXPECT_EQ(product.m[3], 0);

    const auto squeezed = [](float x) {
        Mat4 result;
        result.m[0] = x;
        // Input and output are the same array, so inversion has to work in place.
        return InvertMatrix4x4_General3D(result.m.data(), result.m.data());
    };
    EXPECT_TRUE(squeezed(1e-5f));
    EXPECT_FALSE(squeezed(1e-13f));

    AABB box{{0, 0, 0}, {1, 2, 3}};
    matrix.SetTR({10, 0, 0}, {0, 0, std::sqrt(0.5f), std::sqrt(0.5f)});
    // The box is also its own output. The turn maps x to -y, giving -2 to 0, and the move by 10
    // makes that 8 to 10.
    TransformAABBSlow(box, matrix, box);
    expectNear(box.min, {8, 0, 0});
    expectNear(box.max, {10, 1, 3});
}

TEST(Transform, CountsAllNodesAbove) {
    const RefPtr<Node> parent = Node::create();
    Node* const node = Node::create();
    parent->addChild(node);
    parent->setScale(0.5f, 0.5f);
    parent->setPosition(10, 0);
    node->setScale(2, 3);
    node->setPosition(4, 0);
    expectNear(Transform::GetWorldScaleLossy(node), {1, 1.5f, 1});
    expectNear(Transform::GetPosition(node), {12, 0, 0});

    parent->setRotation(90);  // clockwise
    // The offset of 4 shrinks to 2 under the parent's scale, then turns from +x to -y.
    expectNear(Transform::GetPosition(node), {10, -2, 0});
    const Mat4 still = Transform::GetLocalToWorldMatrixNoScale(node);
    expectNear(still.transformDirection({1, 0, 0}), {0, -1, 0});
    Matrix3x3f turn;
    QuaternionToMatrix(Transform::GetRotation(node), turn);
    expectNear(turn * Vec3(1, 0, 0), {0, -1, 0});
}
