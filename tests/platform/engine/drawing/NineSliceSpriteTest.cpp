/*
 * Stretches a small picture with differently coloured corners, edges and middle, and checks by
 * pixels where the borders between them fall. framedPicture() paints the source, and the tests set
 * sizes and insets on a NineSliceSprite anchored at its lower left corner, so that screen points
 * equal points of the sprite.
 */
#include "engine/drawing/NineSliceSprite.h"

#include "Pictures.h"
#include "support/Screen.h"

using namespace engine;

namespace {

// 30 × 30: corners red, edges green, middle blue.
SpriteFrame* framedPicture() {
    return SpriteFrame::create(paintTexture(30, 30, [](int x, int y) {
        // Counts in how many directions the point lies in an outer third: 2 in a corner, 1 on an
        // edge, 0 in the middle. (5, 15) gives 1, which is green.
        const int outside = (x < 10 || x >= 20) + (y < 10 || y >= 20);
        return outside == 2 ? Color4::red : outside == 1 ? Color4::green : Color4(0, 0, 255, 255);
    }));
}

constexpr Color3 blue{0, 0, 255};

}  // namespace

TEST(NineSliceSprite, KeepsCornersAndStretchesTheRest) {
    Screen screen;
    auto* sprite = NineSliceSprite::create(framedPicture());
    EXPECT_EQ(sprite->getContentSize(), Size(30, 30));
    // With no insets given, each takes a third of the picture: 30 / 3 = 10.
    EXPECT_EQ(sprite->getInsetLeft(), 10);
    sprite->setAnchorPoint({0, 0});
    sprite->setPreferredSize({200, 100});
    screen.scene->addChild(sprite);
    screen.show();
    EXPECT_EQ(screen.at(9, 9), Color3::red);
    EXPECT_EQ(screen.at(190, 90), Color3::red);
    EXPECT_EQ(screen.at(11, 9), Color3::green);
    EXPECT_EQ(screen.at(188, 99), Color3::green);
    EXPECT_EQ(screen.at(11, 11), blue);
    EXPECT_EQ(screen.at(188, 88), blue);

    // Too small for two corners: they shrink until they meet.
    sprite->setPreferredSize({10, 100});
    screen.show();
    // Two corners of 10 share a width of 10, so each shrinks to 5 and they meet between x 4 and 5.
    // The height has room enough, so the corners still reach up to y 9.
    EXPECT_EQ(screen.at(4, 9), Color3::red);
    EXPECT_EQ(screen.at(5, 9), Color3::red);
    EXPECT_EQ(screen.at(4, 50), Color3::green);

    // Takes the picture away but keeps the preferred size.
    sprite->reset();
    screen.show();
    EXPECT_EQ(screen.at(4, 9), Color3::black);
    EXPECT_EQ(sprite->getPreferredSize(), Size(10, 100));
}

TEST(NineSliceSprite, TakesInsetsFromTheUntrimmedPicture) {
    Screen screen;
    SpriteFrame* whole = framedPicture();
    // The left 5 columns were cut off.
    auto* sprite = NineSliceSprite::create(
        SpriteFrame::create(whole->getTexture(), Rect(5, 0, 25, 30), false, {2.5f, 0}, {30, 30}));
    // The inset of 10 counts from the edge of the whole picture. The 5 missing columns stay empty,
    // the left corner fills x 5 to 9, and the stretched part starts at 10 as it would untrimmed.
    sprite->setAnchorPoint({0, 0});
    sprite->setPreferredSize({100, 30});
    screen.scene->addChild(sprite);
    screen.show();
    EXPECT_EQ(screen.at(4, 5), Color3::black);
    EXPECT_EQ(screen.at(5, 5), Color3::red);
    EXPECT_EQ(screen.at(9, 5), Color3::red);
    EXPECT_EQ(screen.at(10, 5), Color3::green);
    EXPECT_EQ(screen.at(89, 5), Color3::green);
    EXPECT_EQ(screen.at(90, 5), Color3::red);

    // Insets that meet leave one line of the picture to be stretched.
    sprite->setInsetLeft(15);
    sprite->setInsetRight(15);
    screen.show();
    EXPECT_EQ(screen.at(50, 5), Color3::green);
    EXPECT_EQ(screen.at(50, 15), blue);
}
