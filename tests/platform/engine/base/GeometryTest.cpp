/*
 * Builds a matrix from known parts, takes it apart again and checks its inverse by sending a point
 * there and back.
 */
#include "engine/base/Geometry.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Mat4, SplitsIntoWhatItWasMadeOfAndInverts) {
    // Has length 1, as a rotation must: 0.25 + 0.25 + 0.01 + 0.49 = 1.
    const Quaternion turn{0.5f, -0.5f, 0.1f, std::sqrt(0.49f)};
    Mat4 matrix, scaling, inverse;
    matrix.SetTR({1, 2, 3}, turn);
    scaling.m[0] = 2;
    scaling.m[5] = 3;
    scaling.m[10] = 4;
    // Scaling stands on the right and so acts first, before turn and translation.
    matrix = matrix * scaling;

    Vec3 scale, translation;
    Quaternion rotation;
    matrix.decompose(scale, rotation, translation);

    EXPECT_NEAR((scale - Vec3(2, 3, 4)).length(), 0, 1e-5);
    EXPECT_EQ(translation, Vec3(1, 2, 3));
    EXPECT_NEAR(rotation.x, turn.x, 1e-5);
    EXPECT_NEAR(rotation.y, turn.y, 1e-5);
    EXPECT_NEAR(rotation.z, turn.z, 1e-5);
    EXPECT_NEAR(rotation.w, turn.w, 1e-5);

    ASSERT_TRUE(matrix.inverse(inverse));
    EXPECT_NEAR((inverse.transformPoint(matrix.transformPoint(Vec3(5, 6, 7))) - Vec3(5, 6, 7)).length(), 0,
                1e-4);

    scaling.m[0] = 0;
    EXPECT_FALSE(scaling.inverse(inverse));
    // A failed inversion overwrites the earlier result with a default matrix.
    EXPECT_EQ(inverse, Mat4());
}
