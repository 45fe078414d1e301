// Timelines of scene files, as components play them.

#include <gtest/gtest.h>

#include "lumora/timelines/Player.h"
#include "platform/engine/files/TestPackage.h"
#include "skeleton/SkeletonAnimation.h"
#include "support/Finger.h"
#include "support/Screen.h"
#include "ui/compo/CompoBasic.h"
#include "ui/compo/CompoButton.h"

using namespace engine;

// A name without a timeline measures 0 and starts nothing, and a node without any timelines
// measures 0 as well.
TEST(Animations, ATimelineIsPlayedAndMeasuredByItsName) {
    lumora::Player player;
    player.add(0, "open", 1.5f);
    auto* const component = CompoBasic::GetOrCreateFrom(player.root);
    EXPECT_EQ(component->getAniTime("open"), 1.5f);
    EXPECT_EQ(component->getAniTime("close"), 0);
    component->playAni("close", 0, false);
    EXPECT_EQ(player.manager->getRunningSequenceName(), "");
    component->playAni("open", 0, false);
    EXPECT_EQ(player.manager->getRunningSequenceName(), "open");
    EXPECT_EQ(CompoBasic::GetOrCreateFrom(Node::create())->getAniTime("open"), 0);
}

// The click's own timeline is as long as the next click has to wait.
TEST(Animations, AButtonShowsWhatItsTouchesMean) {
    lumora::Player player;
    // Press and release last far longer than the click, so a wait taken from either of them would
    // still refuse the last tap.
    player.add(0, "press", 9);
    player.add(1, "click", 0.5f);
    player.add(2, "release", 9);
    int clicks = 0;
    ControlButton* const button = CompoButton::createEmptyButton();
    button->setPreferredSize({100, 40});
    // Puts the button's lower left corner at the origin, so {10, 10} lies within its 100 by 40 and
    // {200, 10} outside.
    button->setAnchorPoint({});
    player.scene->addChild(button);
    CompoButton::GetOrCreateFrom(button)->setClick([&](Ref* sender, Control::EventType event) {
        CompoButton::click(
            sender, event, [&] { ++clicks; }, player.root, "press", "click", "", "release");
    });

    Finger finger;
    finger.down({10, 10});
    EXPECT_EQ(player.manager->getRunningSequenceName(), "press");
    finger.move({200, 10});
    EXPECT_EQ(player.manager->getRunningSequenceName(), "release");
    // Coming back before lifting still makes a click, even though release was played on the way
    // out.
    finger.move({10, 10}).up();
    EXPECT_EQ(player.manager->getRunningSequenceName(), "click");
    runFrames(4);
    finger.tap({10, 10});
    EXPECT_EQ(clicks, 1);
    // Four frames were too few for the tap above, so two are enough only if the wait runs on from
    // the first click and the refused tap did not start it again.
    runFrames(2);
    finger.tap({10, 10});
    EXPECT_EQ(clicks, 2);
}

// A skeleton tells the length of an animation by starting it.
TEST(Animations, AClickThatComesTooSoonStartsNothing) {
    Screen screen;
    writePackageFile("doll.atlas", R"({"pages": [], "regions": []})");
    writePackageFile("doll.json", R"({"version": "4.2", "bones": [{"name": "root"}], "animations": {
        "click": {"duration": 0.5, "events": [{"time": 0, "name": "begin"}]}}})");
    auto* const doll = spine4::SkeletonAnimation::create("doll.json", "doll.atlas");
    screen.scene->addChild(doll);
    int starts = 0;
    // The event "begin" lies at time 0 of the animation, so it counts each start, including one
    // made just to measure the length.
    doll->setEventCallback([&](const std::string&) { ++starts; });
    ControlButton* const button = CompoButton::createEmptyButton();
    CompoButton::GetOrCreateFrom(button);  // lets a later button at the same address be clicked at once
    screen.scene->addChild(button);
    screen.show();
    const auto click = [&] {
        // Calls the click directly, without a finger or a function to run, so the skeleton's
        // events are all there is to observe.
        CompoButton::click(button, Control::TouchUpInside, nullptr, doll, "", "click", "", "");
        runFrames(3);
    };
    click();
    EXPECT_EQ(starts, 1);
    // Three frames into an animation of half a second this click is refused, and it must not even
    // start the skeleton to learn how long to wait.
    click();
    EXPECT_EQ(starts, 1);
    runFrames(3);
    // Nine frames after the first click the wait is over, and the animation starts a second time.
    click();
    EXPECT_EQ(starts, 2);
}
