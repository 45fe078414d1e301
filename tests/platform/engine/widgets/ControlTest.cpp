/*
 * Sends simulated touches, or events directly, to controls and compares the numbers that their
 * targets note. The numbers are the bits of the event types, so one mask can ask for several. Many
 * tests act from inside a handler by disabling the control, removing targets or taking down the
 * screen, since sending an event has to survive all of these. The rest checks which touches reach
 * a control at all and what ends a press.
 */
#include "engine/widgets/Control.h"

#include <gtest/gtest.h>

#include <functional>

#include "engine/base/ReleasePool.h"
#include "engine/widgets/ScrollView.h"
#include "platform/engine/Stage.h"
#include "support/Finger.h"

using namespace engine;

namespace {

using Events = std::vector<int>;

// A target that notes events and may do something with the first one.
struct Listener : Node {
    Events heard;
    std::function<void()> first;
    void hear(Ref*, Control::EventType event) {
        heard.push_back(event);
        // Emptied before it is called, so that it acts once even if it causes further events. The
        // local copy keeps the function alive while it runs.
        if (const auto act = std::exchange(first, nullptr)) act();
    }
};

Control* addControl(Node* parent, Rect place) {
    auto* control = Control::create();
    control->setPosition(place.origin);
    control->setContentSize(place.size);
    parent->addChild(control);
    return control;
}

}  // namespace

TEST(Control, TheHighlightFollowsTheFinger) {
    auto* control = addControl(newScene(), {100, 100, 50, 50});
    auto* listener = createObject<Listener>();
    control->addTarget(listener, &Listener::hear, Control::AllEvents);
    Finger finger;

    finger.down({120, 120});
    EXPECT_EQ(control->getState(), Control::Highlighted);
    finger.move({200, 120});
    EXPECT_EQ(control->getState(), Control::Normal);
    finger.move({210, 120}).move({150, 150}).up();
    // Down gives 1, leaving the control 16, moving on outside 4, coming back 8, and lifting inside
    // 32. The control reaches from 100 to 150, so the point (150, 150) shows that its edge still
    // belongs to it.
    EXPECT_EQ(listener->heard, (Events{1, 16, 4, 8, 32}));
    EXPECT_FALSE(control->isHighlighted());

    listener->heard.clear();
    finger.down({120, 120}).move({90, 120}).up();
    finger.down({120, 120}).cancel();
    finger.down({99, 120}).up();
    // Lifting outside gives 64 and a cancelled touch 128. The last touch begins at 99, just
    // outside, and adds nothing.
    EXPECT_EQ(listener->heard, (Events{1, 16, 64, 1, 128}));
}

TEST(Control, TwoFingersPressItOnce) {
    auto* control = addControl(newScene(), {0, 0, 50, 50});
    auto* listener = createObject<Listener>();
    control->addTarget(listener, &Listener::hear, Control::TouchUpInside);
    Finger first, second;
    first.down({20, 20});
    second.down({30, 20});
    // The first finger owns the press, so lifting the second brings no further event. After that
    // the control must accept touches again.
    first.up();
    second.up();
    EXPECT_EQ(listener->heard.size(), 1u);
    first.down({20, 20}).up();
    EXPECT_EQ(listener->heard.size(), 2u);
}

TEST(Control, DisabledByItsOwnHandlerItStillHearsTheEndOfTheTouch) {
    auto* control = addControl(newScene(), {0, 0, 50, 50});
    auto* listener = createObject<Listener>();
    listener->first = [&] { control->setEnabled(false); };
    control->addTarget(listener, &Listener::hear, Control::AllEvents);

    Finger().down({20, 20}).move({21, 21}).up();
    // The move inside would have been noted as an event of its own, but the control is disabled by
    // then. Only the end of the touch still comes through.
    EXPECT_EQ(listener->heard, (Events{1, 32}));
    Finger().tap({20, 20});
    EXPECT_EQ(listener->heard.size(), 2u);
}

TEST(Control, AHandlerMayRemoveTheWholeScreen) {
    Scene* scene = newScene();
    auto* screen = Node::create();
    scene->addChild(screen);
    auto* control = addControl(screen, {0, 0, 50, 50});
    auto* first = new Listener;
    auto* second = new Listener;
    for (Listener* listener : {first, second}) {
        screen->addChild(listener);
        // Gives up the reference from new, which leaves the screen as the owner of both listeners.
        listener->release();
        control->addTarget(listener, &Listener::hear, Control::TouchUpInside);
    }
    runFrames(1);  // from here on only the scene holds the screen
    Events heard;
    first->first = [&] { screen->removeFromParent(); };
    // The first handler lets go of the screen, and the control and both listeners with it. The
    // second must still be called, and it copies what it heard, since the listener may be gone
    // when the tap returns.
    second->first = [&heard, second] { heard = second->heard; };

    Finger().tap({20, 20});
    EXPECT_EQ(heard, (Events{32}));
    EXPECT_TRUE(scene->getChildren().empty());
}

TEST(Control, TargetsAreKeptByObjectMethodAndBit) {
    auto* control = addControl(newScene(), {0, 0, 50, 50});
    auto* listener = createObject<Listener>();
    Events functions;
    const auto note = [&](Ref*, Control::EventType event) { functions.push_back(event); };
    control->addTarget(listener, &Listener::hear, Control::TouchDown | Control::TouchUpInside);
    // The object and method are known already, so only the bit for cancelling is new, and
    // TouchDown is heard once. The function below counts separately for the listener and for no
    // target, hence two calls.
    control->addTarget(listener, &Listener::hear, Control::TouchDown | Control::TouchCancel);
    control->addTarget(listener, note, Control::TouchDown);
    control->addTarget(nullptr, note, Control::TouchDown);
    control->sendEvent(Control::TouchDown);
    control->sendEvent(Control::TouchCancel);
    EXPECT_EQ(listener->heard, (Events{1, 128}));
    EXPECT_EQ(functions, (Events{1, 1}));

    // What a target removes is not called any more.
    listener->heard.clear();
    functions.clear();
    // Removes both the method and the function of the listener, but for this bit alone. In the
    // first event the listener's function is therefore skipped, and only the one without a target
    // is called, once per event. TouchUpInside still reaches the method.
    listener->first = [&] { control->removeTarget(listener, Control::TouchDown); };
    control->sendEvent(Control::TouchDown);
    control->sendEvent(Control::TouchDown);
    control->sendEvent(Control::TouchUpInside);
    EXPECT_EQ(listener->heard, (Events{1, 32}));
    EXPECT_EQ(functions, (Events{1, 1}));

    // Nor is one that is gone.
    functions.clear();
    control->addTarget(listener, note, Control::TouchDown);
    // Releases the listener. The control does not keep its targets alive, and from here on it may
    // call only the function that has no target.
    ReleasePool::drain();
    control->sendEvent(Control::TouchDown);
    control->sendEvent(Control::TouchUpInside);
    EXPECT_EQ(functions, (Events{1}));
}

TEST(Control, OnlyWhatIsSeenIsTouched) {
    Scene* scene = newScene();
    auto* view = ScrollView::create({100, 100});
    scene->addChild(view);
    auto* control = addControl(view, {80, 0, 50, 50});
    auto* listener = createObject<Listener>();
    control->addTarget(listener, &Listener::hear, Control::TouchDown);

    // The control reaches from 80 to 130 but the view ends at 100, so this point lies on the
    // control where it is cut off.
    Finger().tap({110, 20});  // beyond the view's edge
    EXPECT_EQ(listener->heard.size(), 0u);
    Finger().tap({90, 20});
    EXPECT_EQ(listener->heard.size(), 1u);
    // Hiding the scene is enough, although the control itself stays visible.
    scene->setVisible(false);
    Finger().tap({90, 20});
    EXPECT_EQ(listener->heard.size(), 1u);
}

TEST(Control, AButtonThatGoesUnderTheFingerIsNotPressed) {
    Scene* scene = newScene();
    auto* control = addControl(scene, {0, 0, 50, 50});
    auto* listener = createObject<Listener>();
    control->addTarget(listener, &Listener::hear, Control::AllEvents);
    Finger finger;
    finger.down({20, 20});
    scene->setVisible(false);
    // The finger has not moved, but a hidden control counts as left, so the press ends outside.
    finger.up();
    EXPECT_EQ(listener->heard, (Events{Control::TouchDown, Control::TouchUpOutside}));
}

TEST(Control, LeavingTheSceneEndsThePress) {
    Scene* scene = newScene();
    // Keeps the control alive after its parent lets go, so that its state can be read.
    const RefPtr<Control> control = addControl(scene, {0, 0, 50, 50});
    Finger().down({20, 20});
    control->removeFromParent(false);
    EXPECT_FALSE(control->isHighlighted());
}
