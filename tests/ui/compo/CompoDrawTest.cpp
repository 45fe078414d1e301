/*
 * Feeds CompoDraw the points of a finger's way and checks what it works out from them. The first
 * test replays slides step by step, with a frame after each, and then asks for the point where the
 * finger slipped away. The second looks at the values kept for a single point. Tile places and
 * user info go to the point added last, so they have to follow the call that adds it.
 */
#include "ui/compo/CompoDraw.h"

#include <gtest/gtest.h>

#include "engine/scene/Director.h"

using namespace engine;

namespace {

// A way to the right. The tiles of the dragged shape are counted from 1 on, so that the first move counts as
// one from the origin.
struct Slide {
    const char* name;
    std::vector<float> steps;
    std::vector<int> tiles;  // where the shape is after each step
    int missed;              // the point whose place is told; 0: none
    // With 0 the steps follow each other without any time passing on the stage.
    float frame = 0;         // seconds from a step to the next, and to the end
};

}  // namespace

TEST(CompoDraw, TellsWhereASlideSlippedAway) {
    // In "flick" the way jumps from 5 to 80 after the fourth step, so point 4 is told. "on
    // purpose" has jumps of 30 on a slow screen and tells nothing, while 40 at the same rate does.
    const Slide slides[] = {
        {"even", {10, 10, 10, 10, 10, 10, 10}, {1, 2, 3, 4, 5, 6, 7}, 0},
        {"flick", {5, 5, 5, 5, 80, 80, 80}, {1, 2, 3, 4, 5, 6, 7}, 4},
        {"flick after the first tile", {5, 5, 5, 5, 80, 80, 80}, {1, 1, 1, 1, 1, 1, 1}, 4},
        {"flick without a tile among the last points",
         {5, 5, 5, 5, 5, 80, 80, 80},
         {1, 1, 1, 1, 1, 1, 1, 1},
         0},
        {"too early", {1, 1, 80, 80, 80}, {1, 2, 3, 4, 5}, 0},
        {"from rest", {0, 0, 0, 80, 80}, {1, 2, 3, 4, 5}, 3},
        {"no move", {}, {}, 0},
        {"on a fast screen", {0, 0, 0, 5, 10, 20, 30, 40, 50}, {1, 1, 1, 1, 1, 1, 2, 2, 3}, 4, 1 / 120.0f},
        {"on a slow screen", {0, 0, 0, 40, 40}, {1, 1, 1, 1, 2}, 3, 1 / 30.0f},
        {"on purpose", {0, 0, 0, 30, 30, 20}, {1, 1, 1, 1, 2, 2}, 0, 1 / 30.0f},
    };
    const RefPtr<Node> node(Node::create());
    auto* const draw = CompoDraw::GetOrCreateFrom(node);
    for (const Slide& slide : slides) {
        Vec2 place;
        // One component serves all slides, so the points of the slide before must go first.
        draw->clear();
        draw->addBeginPoint(place);
        for (size_t i = 0; i < slide.steps.size(); ++i) {
            place.x += slide.steps[i];
            draw->addMovePoint(place);
            // The step's number, counted from 1, goes in as the place, so the x that comes back
            // below names the point.
            draw->setEndDrawInfoForVexa({static_cast<float>(i + 1), 0},
                                        {static_cast<float>(slide.tiles[i]), 0});
            Director::getInstance()->runFrame(slide.frame);
        }
        // Stays 0 when the callback is not called.
        int missed = 0;
        draw->judgeMissSlideForVexa([&](Vec2 curPt) { missed = static_cast<int>(curPt.x); });
        EXPECT_EQ(missed, slide.missed) << slide.name;
    }
}

TEST(CompoDraw, APointKnowsTheWayFromTheOneBefore) {
    const RefPtr<Node> node(Node::create());
    auto* const draw = CompoDraw::GetOrCreateFrom(node);
    // There is no point yet to write to, and the distance asked for is 0.
    draw->appendUserInfo("a", 1);
    draw->setEndDrawInfoForVexa({1, 1}, {1, 1});
    EXPECT_EQ(draw->getDeltaPixel(), 0);
    draw->addBeginPoint({0, 0});
    draw->addMovePoint({3, 4});
    draw->addEndPoint({3, 14});
    draw->appendUserInfo("a", 1);
    draw->appendUserInfo("a", "b");
    const CompoDraw::DrawInfo& last = draw->getDrawInfoByEnd();
    EXPECT_EQ(last.deltaPixel, 10);
    // The last way is 10 long, from (3, 4) to (3, 14), the one before 5, from (0, 0) to (3, 4);
    // the difference is 5.
    EXPECT_EQ(last.deltaAccelerate, 5);
    // The second value under the same key replaces the first.
    EXPECT_EQ(last.userInfo.at("a").string_value(), "b");
    // No tile was given for this point, which reads as -1.
    EXPECT_EQ(last.deltaTpos, -1);
    EXPECT_TRUE(CompoDraw::RemoveFrom(node));
    EXPECT_EQ(node->getChildrenCount(), 0u);
}
