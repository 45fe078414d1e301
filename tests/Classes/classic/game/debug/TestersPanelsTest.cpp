// What testers see and press over the classic game. The overlay cannot be switched off again, so these tests
// have a program of their own.

#include <climits>

#include "../Play.h"
#include "_Lib/debug/LibDebug.h"

static bool overlap(const engine::Rect& a, const engine::Rect& b) {
    return std::max(a.getMinX(), b.getMinX()) < std::min(a.getMaxX(), b.getMaxX()) &&
           std::max(a.getMinY(), b.getMinY()) < std::min(a.getMaxY(), b.getMaxY());
}

TEST_F(Play, TheTestersPanelsDoNotCoverEachOther) {
    _LibDebug.setEnable(true);
    setCurrentGroup(500);
    open();
    std::vector<engine::Rect> places;
    for (const engine::Node* const node : layer->getChildren()) {
        const engine::Rect place = node->getBoundingBox();
        if (node->getLocalZOrder() != INT_MAX - 1 || place.size.width == 0) continue;
        for (const engine::Rect& other : places)
            EXPECT_FALSE(overlap(place, other)) << place.origin.x << ", " << place.origin.y;
        places.push_back(place);
    }
    EXPECT_GT(places.size(), 15u);
}

TEST_F(Play, AGameThatIsOverIsNotEndedAgain) {
    open();
    board()->endByDebug();
    wait(3);
    const engine::Node* const page = layer->getMember("lbOverTitle");
    ASSERT_TRUE(page);
    board()->endByDebug();
    wait(3);
    EXPECT_EQ(layer->getMember("lbOverTitle"), page) << "a second page would stay over the next game";
}
