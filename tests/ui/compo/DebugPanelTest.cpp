// The buttons, labels and fields that screens show for trying things out.

#include "engine/labels/Label.h"
#include "platform/engine/Stage.h"
#include "platform/engine/labels/TestFont.h"
#include "support/Finger.h"
#include "support/Screen.h"
#include "ui/compo/CompoButton.h"
#include "ui/compo/CompoDraw.h"
#include "ui/compo/CompoInput.h"
#include "ui/compo/CompoLabel.h"

using namespace engine;

TEST(DebugPanel, LooksLikeAPanel) {
    Screen screen;
    auto* const buttons = CompoButton::GetOrCreateFrom(screen.scene);
    // Places are percentages of the scene and the second pair is the anchor. On 320 × 240, {5, 80}
    // is (16, 192), and the anchor {0, 0.5} makes the button start there and grow to the right.
    buttons->addDebugClickButton(
        {5, 80}, {0, 0.5f}, [] {}, [](auto) { return "click"; });
    CompoButton::addPressButton(
        screen.scene, {95, 80}, {1, 0.5f}, [] {}, [](auto) { return "press"; });
    CompoLabel::addDebugLabel(screen.scene, {50, 55}, {0.5f, 0.5f}, [](Label*) { return "score 120"; });
    auto* const inputs = CompoInput::GetOrCreateFrom(screen.scene);
    inputs->addDebugInput({5, 30}, {0, 0.5f}, "a number", nullptr, nullptr, 20, "", 150);
    inputs->addDebugInput({95, 30}, {1, 0.5f}, "rank", nullptr, nullptr, 20, "", 150)
        ->setText("many words in two lines");

    auto* const draw = CompoDraw::GetOrCreateFrom(screen.scene);
    draw->setDrawEnable(true);
    draw->addBeginPoint({60, 10});
    // A zigzag through x 100, 140, 180 and 220, with y changing between 25 and 10.
    for (int i = 1; i < 5; ++i) draw->addMovePoint({60.f + 40 * i, i % 2 ? 25.f : 10.f});
    draw->addEndPoint({260, 25});
    draw->addTouchListAABB();
    // Captions are asked for as frames run, so the panel gets two to settle before it is compared
    // with the stored picture.
    screen.show(0.1f);
    screen.show(0.1f);
    EXPECT_LOOKS_LIKE(screen, "DebugPanel");
}

TEST(DebugPanel, AButtonStandsInPercentAndGrowsWithItsCaption) {
    Screen screen;
    const auto caption = std::make_shared<std::string>("a");  // asked for until the scene ends
    int clicks = 0;
    ControlButton* const button = CompoButton::addClickButton(
        screen.scene, {50, 50}, {0.5f, 0.5f}, [&] { ++clicks; },
        [caption](ControlButton*) { return *caption; });
    EXPECT_EQ(button->getPosition(), Vec2(160, 120));
    // One less than the largest 32-bit integer, so the button lies above siblings with ordinary
    // orders.
    EXPECT_EQ(button->getLocalZOrder(), 2147483646);
    // The caption is read during a frame. Before one has run, the width says nothing about the
    // text.
    runFrames(1);
    const float narrow = button->getContentSize().width;
    *caption = "ab";
    runFrames(1);
    EXPECT_GT(button->getContentSize().width, narrow);
    // The button is a fifth wider than its title: a title of 50 makes a button of 60.
    EXPECT_FLOAT_EQ(button->getContentSize().width, button->getTitleLabel()->getContentSize().width * 1.2f);
    Finger().tap({160, 120});
    EXPECT_EQ(clicks, 1);
}

TEST(DebugPanel, ADragButtonCallsOnlyWhileItIsDragged) {
    Screen screen;
    std::string calls;
    ControlButton* const button = CompoButton::GetOrCreateFrom(screen.scene)
                                      ->addDebugDragButton(
                                          {50, 50}, {0.5f, 0.5f}, [&] { calls += 'u'; },
                                          [&] { calls += 'd'; }, [](auto) { return "drag"; });
    // The button needs its caption first, as its height is used below to leave it.
    runFrames(2);
    Finger finger;
    // Unlike a bare drag handler, this button drops the calls that a mere tap brings.
    finger.tap({160, 120});
    EXPECT_EQ(calls, "");
    // From the middle a whole height up ends half a height above the upper edge, which counts as
    // dragging up.
    finger.down({160, 120}).move({160, 120 + button->getContentSize().height});
    // Three frames make 0.24 s and bring two calls; the two frames after lifting add none.
    runFrames(3, 0.08f);
    finger.up();
    runFrames(2, 0.08f);
    EXPECT_EQ(calls, "uu");
}

TEST(DebugPanel, AFieldIsAsLargeAsItsText) {
    Screen screen;
    // Shared with the first callback, which may still be called after the test's own variables
    // have gone.
    const auto words = std::make_shared<std::string>();
    std::string& heard = *words;
    EditBox* const box = CompoInput::GetOrCreateFrom(screen.scene)
                             ->addDebugInput(
                                 {50, 50}, {0, 0}, "name", [words](EditBox*) { *words += "."; },
                                 [&](EditBox*, const std::string& text) { heard += text; }, 20, "", 150);
    const Size first = box->getContentSize();
    // The anchor is the lower left corner, at (160, 120), so this is just inside the field.
    Finger().tap({165, 125});
    box->insertText("x");
    EXPECT_EQ(heard, ".x");
    // Text that is set rather than typed does not reach the text callback: by the end only dots
    // have been added.
    box->setText("much longer than one line");
    runFrames(2, 0.1f);
    // Text too long for the allowed width of 150 wraps, so the field grows in height.
    EXPECT_GT(box->getContentSize().height, first.height);
    EXPECT_LE(box->getContentSize().width, 150);
    box->setText("");
    runFrames(1, 0.1f);
    // An empty field goes back to the size it had with its hint.
    EXPECT_EQ(box->getContentSize(), first);
    EXPECT_EQ(heard, ".x..");
}

TEST(DebugPanel, ALongLabelIsSeenWhole) {
    Screen screen;
    const auto text = std::make_shared<std::string>(100, 'x');
    const Label* const label =
        CompoLabel::addDebugLabel(screen.scene, {50, 50}, {0.5f, 0.5f}, [text](Label*) { return *text; });
    runFrames(1);
    // A line wider than the scene is scaled down to the scene's width.
    EXPECT_NEAR(label->getBoundingBox().size.width, screen.scene->getContentSize().width, 0.1f);
    *text = "x";
    runFrames(1);
    // The scale is worked out anew, so a short text returns to full size.
    EXPECT_EQ(label->getScale(), 1);
}

TEST(CompoLabel, RollsToItsTarget) {
    struct Case {
        const char* shown;
        int start, target;
        const char* numbers;  // in four steps
    };
    // From 0 to 10 the steps are 2.5, 5, 7.5 and 10, cut to 2, 5, 7 and 10; downwards it is 7, 5,
    // 2 and 0. With start and target equal nothing is called if the label already shows the
    // number, otherwise there is one call with the target.
    for (const Case& c : {Case{"abc", 0, 10, "2 5 7 10 "}, Case{"10", 10, 0, "7 5 2 0 "}, Case{"5", 5, 5, ""},
                          Case{"0", 123456789, 123456789, "123456789 "}}) {
        Scene* const scene = newScene();
        Label* const label = Label::create();
        label->setString(c.shown);
        scene->addChild(label);
        std::string numbers;
        CompoLabel::GetOrCreateFrom(label)->scrollLabel(
            c.start, c.target, 0.4f, [&](int number) { numbers += std::to_string(number) + " "; });
        // More frames than steps, to show that no call follows the target.
        runFrames(6);
        EXPECT_EQ(numbers, c.numbers);
        EXPECT_EQ(label->getString(), std::to_string(c.target));
    }
    CompoLabel::GetOrCreateFrom(Node::create())->scrollLabel(5, 1, nullptr);  // no label, nothing to do
}
