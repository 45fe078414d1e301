/*
 * Checks engine::triangulate, which turns an outline into a flat list of corners, three to a
 * triangle. areaOf measures both sides: each triangle must have an area above zero, and for
 * outlines that don't cross themselves the areas must add up to the outline's own.
 */
#include "engine/drawing/Triangulation.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

using engine::Vec2;

// Half the sum of the cross products of neighbouring corners; the sign tells the direction of the
// corners. (0,0), (10,0), (10,10) gives 100 / 2 = 50, the reverse order -50, no corners 0.
static double areaOf(const std::vector<Vec2>& corners) {
    double twice = 0;
    for (size_t i = 0; i < corners.size(); ++i) {
        const Vec2 a = corners[i], b = corners[(i + 1) % corners.size()];
        // Widened before multiplying, since the sums are later compared for equality without a
        // tolerance.
        twice += double{a.x} * b.y - double{b.x} * a.y;
    }
    return twice / 2;
}

TEST(Triangulation, TrianglesCoverTheOutlineOnce) {
    std::vector<Vec2> comb;  // with deep notches
    for (int i = 0; i < 100; ++i)
        comb.insert(comb.end(), {{i * 4.f, 50}, {i * 4.f + 2, 50}, {i * 4.f + 3, 1}});
    comb.insert(comb.end(), {{400, 50}, {400, 0}, {0, 0}});
    const std::vector<std::vector<Vec2>> outlines = {
        {{0, 0}, {5, 0}, {10, 0}, {10, 10}, {0, 10}},          // a corner on a straight line
        {{0, 0}, {10, 0}, {10, 4}, {4, 4}, {4, 10}, {0, 10}},  // hollow
        {{0, 0}, {10, 0}, {10, 5}, {15, 5}, {15, 15}, {5, 15}, {10, 5}, {0, 5}},  // touches itself
        {{0, 0}, {0, 0}, {10, 0}, {20, 0}, {10, 0}, {10, 10}},  // twice the same, and a spike
        comb,
    };
    for (std::vector<Vec2> outline : outlines) {
        for (int way = 0; way < 2; ++way) {
            const std::vector<Vec2> corners = engine::triangulate(outline);
            double sum = 0;
            for (size_t i = 0; i < corners.size(); i += 3) {
                const double area = areaOf({corners[i], corners[i + 1], corners[i + 2]});
                EXPECT_GT(area, 0);
                sum += area;
            }
            EXPECT_EQ(sum, std::abs(areaOf(outline)));
            // The second round hands in the same outline in the opposite direction. Its signed
            // area flips, hence the abs above, but the triangles must still come out positive.
            std::reverse(outline.begin(), outline.end());
        }
    }
}

TEST(Triangulation, OutlinesThatCrossThemselvesAreFilled) {
    // A bow tie: its two halves have opposite signs and areaOf gives 0 for the whole, so the
    // number of triangles is checked instead of the sum.
    const std::vector<Vec2> corners = engine::triangulate({{0, 0}, {10, 10}, {10, 0}, {0, 10}});
    ASSERT_EQ(corners.size(), 6u);
    for (const size_t i : {0, 3}) EXPECT_GT(areaOf({corners[i], corners[i + 1], corners[i + 2]}), 0);
}

TEST(Triangulation, LinesAndPointsHaveNoTriangles) {
    EXPECT_TRUE(engine::triangulate({}).empty());
    EXPECT_TRUE(engine::triangulate({{1, 1}, {2, 2}}).empty());
    EXPECT_TRUE(engine::triangulate({{1, 1}, {2, 2}, {3, 3}, {5, 5}}).empty());
}
