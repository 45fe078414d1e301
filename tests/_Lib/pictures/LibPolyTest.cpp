/*
 * Checks polygons made of whole-number points and the pictures drawn from them. Rectangles or
 * nodes go into a LibPoly, expand grows or shrinks the paths, and createPolyBlur turns them into
 * holes in a dark sprite as large as the window. The geometry is compared by points and boxes, the
 * pictures by reading single pixels back from the texture. NodeBlur is tested here too: it draws a
 * node into a texture and blurs it over several frames.
 */
#include "_Lib/pictures/LibPoly.h"

#include <gtest/gtest.h>

#include "engine/scene/ColorLayer.h"
#include "support/Pixel.h"
#include "support/Screen.h"

using namespace engine;
using ClipperLib::IntPoint;
using ClipperLib::jtMiter;
using ClipperLib::jtRound;

namespace {

// The size that the game is designed for.
using Window = ScreenOf<640, 1136>;

// A shadow's texture has one pixel for each unit of the 640x1136 scene, so the tests can pass
// scene positions as they are.
int alphaOf(const Sprite* sprite, int x, int y) {
    return pixelOf(sprite->getTexture(), x, y).a;
}

}  // namespace

TEST(LibPoly, PartsOfPointsAreCutOff) {
    LibPoly poly;
    // Each edge is cut towards zero on its own: 10.9 becomes 10 and 10.9 + 5 = 15.9 becomes 15,
    // while -0.5 becomes 0 and 4.5 becomes 4.
    poly.push_back(LibPoly::Rects{{10.9f, -0.5f, 5, 5}});
    EXPECT_EQ(poly.getPaths(), (LibPoly::Paths{{{10, 0}, {15, 0}, {15, 4}, {10, 4}}}));
    // The offset is cut before it is added: (10, 0) moves by (1, -1).
    EXPECT_EQ(poly.offset({1.9f, -1.9f})->getPaths()[0][0], IntPoint(11, -1));
    // Without points the box is inside out: its corner lies at 2^31 and its size is -2^32, so it
    // must not be used as an area.
    EXPECT_EQ(LibPoly().getBoundingBox(), Rect(2147483648.f, 2147483648.f, -4294967296.f, -4294967296.f));
}

TEST(LibPoly, NodesCountWithTheRectangleAroundThem) {
    Node* parent = Node::create();
    Node* node = Node::create();
    parent->setPosition(100, 0);
    parent->addChild(node);
    node->setContentSize({20, 10});
    node->setPosition(50, 50);
    node->setScale(2);
    LibPoly poly;
    // Without the flag a node counts in its parent's coordinates: 20x10 at scale 2 covers 40x20 at
    // (50, 50), and the parent's 100 is left out.
    poly.push_back({node}, false);
    EXPECT_EQ(poly.getBoundingBox(), Rect(50, 50, 40, 20));
    // With the flag the parent's position counts, so the node covers x from 150 to 190. Together
    // with the first rectangle that is 50 to 190, a width of 140.
    poly.push_back({node}, true);
    EXPECT_EQ(poly.getBoundingBox(), Rect(50, 50, 140, 20));
}

TEST(LibPoly, GrowingMergesAndShrinkingRemoves) {
    const LibPoly::Rects neighbours = {{0, 0, 10, 10}, {10, 0, 10, 10}};
    LibPoly poly;
    poly.push_back(neighbours);
    // Grown by 1 on each side, the neighbours overlap and merge into one path of 22x12.
    poly.expand(1, jtMiter);
    EXPECT_EQ(poly.getPaths().size(), 1u);
    EXPECT_EQ(poly.getBoundingBox(), Rect(-1, -1, 22, 12));
    // Shrinking takes 7 from each side, 14 in all, and the shape is 12 high: nothing remains.
    poly.expand(-7, jtRound);
    EXPECT_TRUE(poly.getPaths().empty());
    EXPECT_EQ(LibPoly::rectsToPoly(neighbours, 0, 1).size(), 1u);
    EXPECT_TRUE(LibPoly::rectsToPoly({}, 0, 1).empty());
}

TEST(LibPoly, StraightEdgesStayStraightBesideRoundCorners) {
    LibPoly poly;
    poly.push_back(LibPoly::Rects{{270, 518, 100, 100}});
    poly.expand(20, jtRound);
    // The square spans 270 to 370 and 518 to 618. Growing by 20 and then by 1 puts its right edge
    // at x = 391 and its far edge at y = 639, and each straight part still ends level with the old
    // corners, as at (391, 518).
    const LibPoly::Paths grown = LibPoly::pathsToPoly(poly.getPaths(), 0, 1);
    ASSERT_EQ(grown.size(), 1u);
    for (const IntPoint corner :
         {IntPoint(391, 518), IntPoint(391, 618), IntPoint(270, 639), IntPoint(249, 518)}) {
        EXPECT_EQ(std::count(grown[0].begin(), grown[0].end(), corner), 1) << corner.X << " " << corner.Y;
    }
}

TEST(LibPoly, AnswersWhereItIs) {
    const LibPoly::Path square = {{0, 0}, {10, 0}, {10, 10}, {0, 10}};
    // A point on the outline, even on a corner, counts as inside.
    EXPECT_TRUE(LibPoly::isPointInPoly({10, 10}, square));
    EXPECT_TRUE(LibPoly::isPointInPoly({5, 5}, square));
    EXPECT_FALSE(LibPoly::isPointInPoly({11, 5}, square));
    EXPECT_EQ(LibPoly::polyCenter({square}), std::vector{Vec2(5, 5)});
}

TEST(LibPoly, AShadowHasAHoleWithSoftEdges) {
    Window window;
    window.scene->addChild(ColorLayer::create({120, 190, 250, 255}));
    LibPoly poly;
    poly.push_back(LibPoly::Rects{{270, 518, 100, 100}});
    Sprite* shadow = poly.createPolyBlur({0, 0, 0, 232}, true);
    ASSERT_EQ(shadow->getContentSize(), Size(640, 1136));
    EXPECT_EQ(shadow->getPosition(), Vec2(320, 568));
    EXPECT_EQ(alphaOf(shadow, 320, 568), 0);
    for (const Vec2 edge : {Vec2(270, 568), Vec2(370, 568), Vec2(320, 518), Vec2(320, 618)}) {
        const int x = static_cast<int>(edge.x), y = static_cast<int>(edge.y);
        EXPECT_GT(alphaOf(shadow, x, y), 0);
        EXPECT_LT(alphaOf(shadow, x, y), 200);
        // Goes on beyond the edge by 1.2 times the way from the centre: from 270 by 60 to 210,
        // where the softness has ended and nearly the full 232 is reached.
        const Vec2 outside = edge + (edge - Vec2(320, 568)) * 1.2f;
        EXPECT_GT(alphaOf(shadow, static_cast<int>(outside.x), static_cast<int>(outside.y)), 200);
    }

    // The first square is still in the poly, so the second shadow has two holes: the square and an
    // L of three rectangles that touch.
    poly.push_back(LibPoly::Rects{{100, 150, 90, 90}, {190, 150, 90, 90}, {100, 240, 90, 90}});
    poly.expand(20, jtRound);
    window.scene->addChild(poly.createPolyBlur({0, 0, 0, 232}, true));
    for (const bool isNewContext : {false, true}) {
        // A new GL context has none of the old textures, so the second round shows whether the
        // shadow is made again and looks the same.
        if (isNewContext) Director::getInstance()->getView()->renewContext();
        window.show();
        EXPECT_LOOKS_LIKE(window, "shadow");
    }
}

TEST(LibPoly, ASharpShadowShowsNothingElseThanItsHoles) {
    const Window window;
    const Color4 black(0, 0, 0, 232);
    LibPoly poly;
    // Without any path there is no hole, and the whole window is dark.
    EXPECT_GT(alphaOf(poly.createPolyBlur(black, false), 320, 568), 200);
    poly.push_back(LibPoly::Rects{{0, 0, 640, 1136}});
    for (const bool blurred : {false, true}) {
        const Sprite* clear = poly.createPolyBlur(black, blurred);
        // The hole reaches the rim of the window, and even blurred no darkness may creep in from
        // outside.
        for (const int x : {0, 320, 639}) EXPECT_EQ(alphaOf(clear, x, 0), 0);
    }
}

TEST(NodeBlur, ALongBlurChangesInStepsAndThenStandsStill) {
    Window window;
    ColorLayer* half = ColorLayer::create({255, 0, 0, 255}, 100, 200);
    Node* node = Node::create();
    node->setContentSize({200, 200});
    node->addChild(half);
    // Green covers the whole node. If the blur did not leave this child out, the red read below
    // would be green.
    ColorLayer* hidden = ColorLayer::create({0, 255, 0, 255}, 200, 200);
    node->addChild(hidden);
    window.scene->addChild(node);

    Sprite* sprite = NodeBlur::blur(node, {0, 20}, {8, 8}, {100, 50}, 0.1f, false, {hidden});
    window.scene->addChild(sprite);
    sprite->setPosition(300, 400);
    // The child is hidden just for the drawing and has to be visible again afterwards.
    EXPECT_TRUE(hidden->isVisible());
    EXPECT_EQ(pixelOf(sprite->getTexture(), 50, 50), Color4(255, 0, 0, 255));
    node->removeFromParent();  // the blur keeps it

    // Five frames take 0.083 s, less than the 0.1 s given to the blur, so it still runs on a
    // smaller texture. Ten take 0.167 s, and it has ended at full size.
    for (int i = 0; i < 5; ++i) window.show(1 / 60.f);
    EXPECT_TRUE(sprite->isScheduled("__Blur__"));
    EXPECT_LT(sprite->getContentSize().width, 200);
    for (int i = 0; i < 5; ++i) window.show(1 / 60.f);
    EXPECT_FALSE(sprite->isScheduled("__Blur__"));
    EXPECT_EQ(sprite->getContentSize(), Size(200, 200));
    EXPECT_EQ(sprite->getPosition(), Vec2(300, 400));
    EXPECT_EQ(sprite->getProgramState(), GLProgramState::getStock());
    const auto red = [&](int x) { return int{pixelOf(sprite->getTexture(), x, 100).r}; };
    EXPECT_GT(red(20), 250);
    // Red ends at x = 100, so the blur leaves about half of 255 there, while 20 and 180 are too
    // far away to be touched by it.
    EXPECT_NEAR(red(100), 128, 30);
    EXPECT_LT(red(180), 5);
}
