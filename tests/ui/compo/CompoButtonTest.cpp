/*
 * Taps and drags simulated fingers over buttons and checks how CompoButton turns the raw control
 * events into calls. A handler given to setClick receives the sender and the event and hands both
 * on to click, press or drag, which decide when the callback runs. Frames run between the touches,
 * because holding and repeating depend on elapsed time. The last test turns to shields, child
 * nodes that take touches before they reach what lies below.
 */
#include "ui/compo/CompoButton.h"

#include <gtest/gtest.h>

#include "engine/labels/Label.h"
#include "engine/scene/Layer.h"
#include "platform/engine/Stage.h"
#include "support/Finger.h"

using namespace engine;

namespace {

// A button of 100 × 40 at the scene's corner, with nothing behind it.
ControlButton* addButton(Node* parent, Control::Function handler) {
    ControlButton* const button = CompoButton::createEmptyButton();
    button->setPreferredSize({100, 40});
    // A zero anchor makes the position the lower left corner, so a button left at the origin
    // covers x 0 to 100 and y 0 to 40, and a tap at (10, 10) hits it.
    button->setAnchorPoint({});
    parent->addChild(button);
    CompoButton::GetOrCreateFrom(button)->setClick(std::move(handler));
    return button;
}

}  // namespace

TEST(CompoButton, AClickHoldsItsOwnButtonForAMoment) {
    int clicks = 0;
    // Both buttons share this handler and the counter, so a hold that was not kept per button
    // would show in the count.
    const auto handler = [&](Ref* sender, Control::EventType event) {
        CompoButton::click(sender, event, [&] { ++clicks; });
    };
    Scene* const scene = newScene();
    ControlButton* const other = addButton(scene, handler);
    other->setPosition(0, 100);
    ControlButton* const button = addButton(scene, handler);

    Finger().tap({10, 10});
    // Two frames do not end the hold, so the second tap on the same button is not counted.
    runFrames(2);
    Finger().tap({10, 10});
    EXPECT_EQ(clicks, 1);
    // The other button covers y 100 to 140. It clicks at once although the first one is still
    // held.
    Finger().tap({10, 110});
    EXPECT_EQ(clicks, 2);
    runFrames(2);
    Finger().tap({10, 10});
    EXPECT_EQ(clicks, 3);

    // Without its component it is a button like any other, and a new one starts afresh.
    CompoButton::RemoveFrom(button);
    Finger().tap({10, 10});
    EXPECT_EQ(clicks, 3);
    // No frame has run since the third click, so the old hold would still swallow this tap if it
    // outlived its component.
    CompoButton::GetOrCreateFrom(button)->setClick(handler);
    Finger().tap({10, 10});
    EXPECT_EQ(clicks, 4);
}

TEST(CompoButton, APressRepeatsOrCallsOnce) {
    struct Case {
        int frames;  // of 0.04 s, with a threshold of 0.5 s
        bool inside;
        std::string calls;  // + for true, - for false
    };
    // 8 frames are 0.32 s, below the threshold: one call with false on lifting, inside or outside.
    // 18 frames are 0.72 s and bring one repeat; 22 are 0.88 s, two intervals of 0.08 s more,
    // hence three. After a repeat there is no closing call with false.
    for (const Case& c :
         {Case{8, true, "-"}, Case{8, false, "-"}, Case{18, true, "+"}, Case{22, false, "+++"}}) {
        std::string calls;
        addButton(newScene(), [&](Ref* sender, Control::EventType event) {
            CompoButton::press(
                sender, event, [&](bool repeated) { calls += repeated ? '+' : '-'; }, 0.08f, 0.5f);
        });
        Finger finger;
        finger.down({10, 10});
        runFrames(c.frames, 0.04f);
        finger.move({c.inside ? 10.0f : 300.0f, 10}).up();
        // These frames show that the repeating stops when the finger is lifted.
        runFrames(10, 0.04f);
        EXPECT_EQ(calls, c.calls) << c.frames;
    }
}

TEST(CompoButton, ADragRepeatsAboveAndBelowTheButton) {
    std::string calls;
    // Capital letters mark a repeated call, small ones a call with false, so one string shows
    // direction, kind and order.
    const auto note = [&](char repeated, char ended) {
        return [&calls, repeated, ended](bool again) { calls += again ? repeated : ended; };
    };
    ControlButton* const button = addButton(newScene(), [&](Ref* sender, Control::EventType event) {
        CompoButton::drag(sender, event, note('U', 'u'), note('D', 'd'), 0.1f);
    });
    button->setPosition(0, 100);
    Finger finger;
    finger.tap({10, 110});
    EXPECT_EQ(calls, "ud");

    calls.clear();
    // The button covers y 100 to 140, so 150 is above it and 90 further down is below it.
    finger.down({10, 110}).move({10, 150});
    runFrames(3);
    EXPECT_EQ(calls, "UU");
    // Back on the button the last direction goes on repeating until the finger leaves on the other
    // side.
    finger.move({10, 120});  // back on the button
    runFrames(1);
    EXPECT_EQ(calls, "UUU");
    finger.move({10, 90});
    runFrames(2);
    EXPECT_EQ(calls, "UUUD");
    finger.up();
    runFrames(3);
    EXPECT_EQ(calls, "UUUDu");

    // A callback may take the button off.
    calls.clear();
    finger.down({10, 110});
    // The handler is exchanged while the finger is down, so the button is removed from its parent
    // in the middle of its own touch, and drag no longer hears the lifting.
    CompoButton::GetOrCreateFrom(button)->setClick(
        [](Ref* sender, Control::EventType) { static_cast<Node*>(sender)->removeFromParent(); });
    finger.up();
    EXPECT_EQ(calls, "");
}

TEST(CompoButton, AShieldTakesTouchesAndAShieldButtonClicksToo) {
    Scene* const scene = newScene();
    Node* const owner = Node::create();
    owner->setContentSize({50, 20});
    scene->addChild(owner);
    auto* const component = CompoButton::GetOrCreateFrom(owner);
    int below = 0, clicks = 0;
    // The handler counts events, not clicks: a tap that gets through adds two, one for touching
    // and one for lifting.
    addButton(scene, [&](Ref*, Control::EventType) { ++below; })->setLocalZOrder(-1);

    component->addShield(5);
    // A number that is already in use adds no second shield, so 5, 5 and 6 make two children.
    component->addShield(5);
    component->addShield(6);
    EXPECT_EQ(owner->getChildrenCount(), 2u);
    Finger().tap({10, 10});
    EXPECT_EQ(below, 0);
    component->removeShield(5);
    component->removeShield(6);
    Finger().tap({10, 10});
    EXPECT_EQ(below, 2);

    // With false the tap clicks and still reaches the button below, whose count goes from 2 to 4.
    component->addShieldButton(false, 1, [&] { ++clicks; });
    Finger().tap({10, 10});
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(below, 4);

    // Over a screen it reaches beyond the edges.
    Layer* const layer = Layer::create();
    layer->setContentSize({200, 100});
    CompoButton::GetOrCreateFrom(layer)->addShield(0);
    const Node* const shield = layer->getChildren().front();
    // Three times the layer's 200 × 100, placed at its middle.
    EXPECT_EQ(shield->getContentSize(), Size(600, 300));
    EXPECT_EQ(shield->getPosition(), Vec2(100, 50));
}
