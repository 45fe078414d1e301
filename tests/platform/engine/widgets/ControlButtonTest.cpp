/*
 * Checks how a button takes its size, title, font and picture from its state, and how pressing it
 * changes its scale. Fingers are simulated, and frames of fixed length move the actions forward,
 * so a scale can be read midway or at rest. The difficult part is the scale to come back to, which
 * must survive repeated presses, removal, and other actions on the same button.
 */
#include "engine/widgets/ControlButton.h"

#include "engine/actions/Moves.h"
#include "engine/drawing/SpriteFrame.h"
#include "engine/labels/Label.h"
#include "platform/engine/Stage.h"
#include "platform/engine/labels/TestFont.h"
#include "support/Finger.h"
#include "support/Screen.h"

using namespace engine;

namespace {

// A plate with a light rim, so that stretched corners show.
SpriteFrame* plate(Color4 color) {
    return SpriteFrame::create(paintTexture(24, 24, [color](int x, int y) {
        // The rim is 3 pixels wide, 0 to 2 and 21 to 23. Corners are part of it by this test, so
        // they must be asked for first below to stay transparent.
        const bool isRim = x < 3 || y < 3 || x > 20 || y > 20;
        const bool isCorner = (x < 3 || x > 20) && (y < 3 || y > 20);
        return isCorner ? Color4() : isRim ? Color4::white : color;
    }));
}

// Selected is given a title but no background or colour of its own, which leaves the button to
// fill in the rest.
ControlButton* addButton(Node* parent, Vec2 place, const std::string& title) {
    auto* button = ControlButton::create();
    button->setPosition(place);
    button->setTitleForState(title, Control::Normal);
    button->setTitleFontSizeForState(18, Control::Normal);
    button->setBackgroundSpriteFrameForState(plate({40, 90, 200, 255}), Control::Normal);
    button->setBackgroundSpriteFrameForState(plate({200, 80, 30, 255}), Control::Highlighted);
    button->setBackgroundSpriteFrameForState(plate({90, 90, 90, 255}), Control::Disabled);
    button->setTitleColorForState({255, 255, 0}, Control::Highlighted);
    button->setTitleForState("picked", Control::Selected);
    parent->addChild(button);
    return button;
}

}  // namespace

TEST(ControlButton, IsAsLargeAsTitleOrBackgroundUntilASizeIsSet) {
    Screen screen;
    ControlButton* button = ControlButton::create();
    EXPECT_EQ(button->getContentSize(), Size());
    button->setTitleForState("A long title", Control::Normal);
    const Size title = button->getTitleLabel()->getContentSize();
    EXPECT_EQ(button->getContentSize(), title);
    button->setBackgroundSpriteFrameForState(
        SpriteFrame::create(paintTexture(10, 60, [](int, int) { return Color4::white; })), Control::Normal);
    // The larger measure counts for each direction on its own: the width comes from the title, the
    // height from the background.
    EXPECT_EQ(button->getContentSize(), Size(title.width, 60));
    // A set size wins even where it is smaller than the background, here 20 against 60.
    button->setPreferredSize({200, 20});
    EXPECT_EQ(button->getContentSize(), Size(200, 20));
}

TEST(ControlButton, AStateOfItsOwnEndsWithTheState) {
    Screen screen;
    ControlButton* button = ControlButton::create();
    // Set on the label itself and not for a state, so leaving the highlight has to bring back 30
    // and not some default.
    button->getTitleLabel()->setSystemFontSize(30);
    button->setTitleForState("pressed", Control::Highlighted);
    button->setTitleFontForState("serif", Control::Highlighted);
    button->setTitleFontSizeForState(40, Control::Highlighted);
    button->setHighlighted(true);
    EXPECT_EQ(button->getCurrentTitle(), "pressed");
    EXPECT_EQ(button->getTitleLabel()->getSystemFontName(), "serif");
    EXPECT_EQ(button->getTitleLabel()->getSystemFontSize(), 40);
    button->setHighlighted(false);
    EXPECT_EQ(button->getCurrentTitle(), "");
    EXPECT_EQ(button->getTitleLabel()->getSystemFontName(), "");
    EXPECT_EQ(button->getTitleLabel()->getSystemFontSize(), 30);
}

TEST(ControlButton, GrowsWhileItIsPressedAndComesBackToItsScale) {
    Screen screen;
    ControlButton* button = addButton(screen.scene, {160, 120}, "Play");
    button->setPreferredSize({100, 40});
    button->setScale(2, 1);
    Finger finger;
    finger.down({160, 120});
    // Three frames make 0.09 s, enough to finish growing by a tenth in each direction: 2 to 2.2
    // and 1 to 1.1.
    runFrames(3, 0.03f);
    EXPECT_FLOAT_EQ(button->getScaleX(), 2.2f);
    EXPECT_FLOAT_EQ(button->getScaleY(), 1.1f);
    finger.up();
    runFrames(1, 0.03f);
    EXPECT_GT(button->getScaleX(), 2) << "not all at once";
    // The scale is still above 2 here. Were it taken as the new resting scale, the button would
    // grow beyond 2.2 and then never come back to 2.
    finger.down({160, 120});  // on the way back
    runFrames(3, 0.03f);
    EXPECT_FLOAT_EQ(button->getScaleX(), 2.2f);
    finger.up();
    runFrames(3, 0.03f);
    EXPECT_FLOAT_EQ(button->getScaleX(), 2);

    button->setSelected(true);
    finger.down({160, 120});
    runFrames(3, 0.03f);
    // A selected button does not grow when pressed.
    EXPECT_FLOAT_EQ(button->getScaleX(), 2);
    finger.up();
    button->setSelected(false);

    // Taken off while it is pressed, it does not keep the larger scale.
    finger.down({160, 120});
    runFrames(3, 0.03f);
    // The parent's hold ends with the removal, and the scale is read after it.
    const RefPtr<ControlButton> kept(button);
    button->removeFromParent();
    EXPECT_FLOAT_EQ(button->getScaleX(), 2);
}

TEST(ControlButton, EndsAtTheScaleThatItIsLedToWhileItIsPressed) {
    Screen screen;
    ControlButton* button = addButton(screen.scene, {160, 120}, "Play");
    button->setPreferredSize({100, 40});
    Finger finger;
    for (const int framesPressed : {1, 4, 7, 20}) {  // let go on its way, and after that
        button->setScale(0.3f);
        // This action and the button's own both change the scale. The press lasts 0.03, 0.12, 0.21
        // or 0.6 s against an action of 0.2 s, so the finger is lifted before or after its end. In
        // each case the button must rest at 1, not at the scale it had when touched.
        button->runAction(ScaleTo::create(0.2f, 1));
        runFrames(2, 0.03f);
        finger.down({160, 120});
        runFrames(framesPressed, 0.03f);
        finger.up();
        runFrames(9, 0.03f);
        EXPECT_FLOAT_EQ(button->getScaleX(), 1) << framesPressed;
    }
}

TEST(ControlButton, ComesBackToItsScaleWhenItsActionsAreStopped) {
    Screen screen;
    ControlButton* button = addButton(screen.scene, {160, 120}, "Play");
    button->setPreferredSize({100, 40});
    // The handler runs when the finger is lifted and stops the button's own way back as well. The
    // scale must return regardless.
    button->addTarget(
        nullptr, [button](Ref*, Control::EventType) { button->stopAllActions(); }, Control::TouchUpInside);
    Finger finger;
    // The second press would show a larger scale kept from the first.
    for (int press = 0; press < 2; ++press) {
        finger.down({160, 120});
        runFrames(3, 0.03f);
        finger.up();
        runFrames(3, 0.03f);
        EXPECT_FLOAT_EQ(button->getScaleX(), 1);
    }
}

TEST(ControlButton, LooksAsItsState) {
    Screen screen;
    for (int i = 0; i < 4; ++i) {
        // From the upper left to the lower right: normal, highlighted, disabled, and selected at
        // half opacity.
        ControlButton* button =
            addButton(screen.scene, {80.f + 160 * (i % 2), 180.f - 100 * (i / 2)}, "Play");
        button->setPreferredSize({110, 60});
        // Keeps the highlighted button at the size of the others, so that the picture shows states
        // alone.
        button->setZoomOnTouchDown(false);
        if (i == 1) button->setHighlighted(true);
        if (i == 2) button->setEnabled(false);
        if (i == 3) button->setSelected(true);
        if (i == 3) button->setOpacity(128);
    }
    screen.show();
    EXPECT_LOOKS_LIKE(screen, "ControlButton");
}
