/*
 * Draws progress timers on a black screen and reads single pixels back to see which part of the
 * picture is uncovered. The timers stand with their lower left corner at (100, 100) and y grows
 * upwards, so a picture of 40 points fills 100 to 139 both ways. Changes are looked at after the
 * next screen.show().
 */
#include "engine/widgets/ProgressTimer.h"

#include "engine/drawing/Sprite.h"
#include "platform/engine/drawing/Pictures.h"
#include "support/Screen.h"

using namespace engine;

namespace {

// Ten rows of 4 points, each with a colour of its own.
Sprite* rows() {
    // Row 0 at the top has red 250 and row 9 at the bottom has 70, so the red of a pixel tells
    // which row was drawn there.
    return Sprite::create(paintTexture(
        40, 40, [](int, int y) { return Color4(static_cast<uint8_t>(250 - y / 4 * 20), 9, 9, 255); }));
}

ProgressTimer* addTimer(Screen& screen, Sprite* sprite) {
    auto* timer = ProgressTimer::create(sprite);
    timer->setAnchorPoint({0, 0});
    timer->setPosition(100, 100);
    screen.scene->addChild(timer);
    return timer;
}

}  // namespace

TEST(ProgressTimer, ABarUncoversWithoutSqueezing) {
    Screen screen;
    ProgressTimer* timer = addTimer(screen, rows());
    timer->setType(ProgressTimer::Type::Bar);
    timer->setMidpoint({0, 0});
    timer->setBarChangeRate({0, 1});
    screen.show();
    EXPECT_EQ(screen.at(120, 101), Color3::black);
    // A quarter of 40 is 10 points, 100 to 109. Height 109 belongs to row 7, 250 - 7 * 20 = 110; a
    // squeezed picture would show the top row's 250 there.
    timer->setPercentage(25);
    screen.show();
    EXPECT_EQ(screen.at(120, 100), (Color3{70, 9, 9}));
    EXPECT_EQ(screen.at(139, 109), (Color3{110, 9, 9}));
    EXPECT_EQ(screen.at(120, 110), Color3::black);
    timer->setPercentage(1e9f);
    screen.show();
    EXPECT_EQ(timer->getPercentage(), 100);
    EXPECT_EQ(screen.at(120, 139), (Color3{250, 9, 9}));

    timer->setPercentage(0);
    screen.show();
    EXPECT_EQ(screen.at(120, 100), Color3::black);
    // At a rate of 0.5 only half the height depends on the percentage, so 0 % still shows the
    // lower 20 points.
    timer->setBarChangeRate({0, 0.5f});
    screen.show();
    EXPECT_EQ(screen.at(120, 119), (Color3{150, 9, 9}));
    EXPECT_EQ(screen.at(120, 120), Color3::black);
}

TEST(ProgressTimer, AClockRunsFromTheTop) {
    Screen screen;
    ProgressTimer* timer = addTimer(screen, rows());
    // 30 % is 108 degrees clockwise about (120, 120): points at about 6, 84 and 96 degrees are
    // shown, those at 135 and 354 are not.
    timer->setPercentage(30);
    screen.show();
    const auto shown = [&](int x, int y) { return screen.at(x, y) != Color3::black; };
    EXPECT_TRUE(shown(122, 138));
    EXPECT_TRUE(shown(138, 122));
    EXPECT_TRUE(shown(138, 118));
    EXPECT_FALSE(shown(138, 102));
    EXPECT_FALSE(shown(118, 138));
}

TEST(ProgressTimer, AClockMayTurnAboutAnyPointOfTheEdge) {
    Screen screen;
    ProgressTimer* timer = addTimer(screen, rows());
    timer->setPercentage(100);
    // From a middle on the top edge, a hand pointing up has no length; even so, all four corners
    // must be covered at 100 %.
    for (const Vec2 middle : {Vec2(0, 0.5f), Vec2(1, 0.5f), Vec2(0.5f, 0), Vec2(0.5f, 1), Vec2(1, 1)}) {
        timer->setMidpoint(middle);
        screen.show();
        for (const Vec2 corner : {Vec2(102, 102), Vec2(137, 102), Vec2(102, 137), Vec2(137, 137)})
            EXPECT_NE(screen.at(corner.x, corner.y), Color3::black) << middle.x << " " << middle.y;
    }
}

TEST(ProgressTimer, ShowsTheTrimmedRotatedAndFlippedFrameInItsPlace) {
    Screen screen;
    // In the sheet the picture lies turned clockwise: its upright top left pixel is at the top right.
    Texture* sheet =
        paintTexture(40, 30, [](int x, int y) { return x >= 20 && y < 15 ? Color4::red : Color4::green; });
    ProgressTimer* timer = addTimer(screen, rows());
    timer->setType(ProgressTimer::Type::Bar);
    timer->setMidpoint({0, 0});
    timer->setBarChangeRate({1, 0});
    timer->setPercentage(50);
    // The upright frame is 30 wide in a place of 40 and shifted by 5, so (40 - 30) / 2 + 5 = 10
    // points are trimmed on the left. The percentage counts the whole 40, so 50 % ends at 120.
    timer->setSpriteFrame(SpriteFrame::create(sheet, {0, 0, 30, 40}, true, {5, 0}, {40, 40}));
    screen.show();
    EXPECT_EQ(screen.at(105, 130), Color3::black);  // trimmed off
    EXPECT_EQ(screen.at(111, 130), Color3::red);
    EXPECT_EQ(screen.at(111, 110), Color3::green);
    EXPECT_EQ(screen.at(119, 130), Color3::red);
    EXPECT_EQ(screen.at(121, 130), Color3::black);

    // Flipping moves the trimmed margin to the right, so the picture now begins at 100, while the
    // bar still grows from the left.
    timer->getSprite()->setFlippedX(true);
    timer->getSprite()->setFlippedY(true);
    timer->resetBySpriteFrame();
    screen.show();
    EXPECT_EQ(screen.at(101, 110), Color3::green);
    EXPECT_EQ(screen.at(119, 110), Color3::red);
    EXPECT_EQ(screen.at(119, 130), Color3::green);
}

TEST(ProgressTimer, FadesWithItsParentAndLivesWithoutASprite) {
    Screen screen;
    ProgressTimer* timer =
        addTimer(screen, Sprite::create(paintTexture(4, 4, [](int, int) { return Color4::white; })));
    timer->setPercentage(100);
    screen.scene->setCascadeOpacityEnabled(true);
    screen.scene->setOpacity(128);
    screen.show();
    EXPECT_EQ(timer->getSprite()->getDisplayedOpacity(), 128);
    EXPECT_EQ(screen.at(102, 102), (Color3{128, 128, 128}));
    timer->getSprite()->setColor({255, 255, 0});
    // The two colours multiply to pure green, which the opacity of 128 halves.
    timer->setColor({0, 255, 255});
    screen.show();
    EXPECT_EQ(screen.at(102, 102), (Color3{0, 128, 0}));
    // From here the setters have to manage without a sprite, and nothing is drawn.
    timer->setSprite(nullptr);
    timer->setSpriteFrame(nullptr);
    timer->resetBySpriteFrame();
    timer->setPercentage(30);
    timer->setOpacity(3);
    screen.show();
    EXPECT_EQ(screen.at(102, 102), Color3::black);
}
