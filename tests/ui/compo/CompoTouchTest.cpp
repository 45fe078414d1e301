/*
 * Sends touches to a node and compares what CompoTouch reports with the expected words. Pad sets
 * up scene, node and component and turns a list of places into one touch: down at the first, moves
 * through the rest, then lifting or cancelling. The tests cover event numbers as a button gives
 * them, sliding distances, named areas, taps made without a finger, and boxes in world
 * coordinates.
 */
#include "ui/compo/CompoTouch.h"

#include "engine/widgets/TableView.h"
#include "platform/engine/Stage.h"
#include "support/Finger.h"
#include "support/Screen.h"

using namespace engine;

namespace {

// A node of 100 × 100 at (20, 20) that notes its touches.
struct Pad {
    Pad() {
        node->setContentSize({100, 100});
        node->setPosition(20, 20);
        scene->addChild(node);
    }
    // Takes whatever arguments the listener is given. It keeps a pointer to the pad, which must
    // not be moved while listeners are set.
    auto say(const std::string& word) {
        return [this, word](auto...) { heard += word + " "; };
    }
    auto tell(const std::string& word) {
        return [this, word](float distance) { heard += word + std::to_string(int(distance)) + " "; };
    }

    // Touches at the first place, moves through the others and lifts the finger.
    std::string touch(const std::vector<Vec2>& places, bool cancel = false) {
        // Cleared first, so that the result belongs to this one touch.
        heard.clear();
        Finger finger;
        finger.down(places[0]);
        for (size_t i = 1; i < places.size(); ++i) finger.move(places[i]);
        cancel ? finger.cancel() : finger.up();
        return heard;
    }

    std::string heard;
    Scene* scene = newScene();
    Node* node = Node::create();
    // Members are set up in the order of declaration: the component needs the node, and both exist
    // before the constructor's body runs.
    CompoTouch* component = CompoTouch::GetOrCreateFrom(node);
};

}  // namespace

TEST(CompoTouch, TellsTouchesLikeAButton) {
    Pad pad;
    pad.component->addTouch([&](Ref*, Control::EventType event) { pad.heard += std::to_string(event) + " "; },
                            true);
    // A finger lifted 9.5 from its start still counts as a click and gives 32; at exactly 10 it
    // does not.
    EXPECT_EQ(pad.touch({{50, 50}, {59.5f, 50}}), "1 32 ");
    EXPECT_EQ(pad.touch({{50, 50}, {60, 50}}), "1 ");
    EXPECT_EQ(pad.touch({{50, 50}, {62, 50}, {80, 50}}), "1 16 ");
    // At (54, 53) the finger is √(16 + 9) = 5 from its start, near enough for a click again. 16 is
    // told once, not for each move.
    EXPECT_EQ(pad.touch({{50, 50}, {70, 50}, {90, 50}, {54, 53}}), "1 16 32 ");
    EXPECT_EQ(pad.touch({{50, 50}}, true), "1 128 ");
    // The node begins at x 20. A touch that starts outside is not followed, even when it moves in.
    EXPECT_EQ(pad.touch({{10, 50}, {50, 50}}), "");
}

TEST(CompoTouch, TellsHowFarAFingerSlides) {
    Pad pad;
    pad.component->addTouch([&](Ref*, Control::EventType) { pad.heard += "old "; }, true);
    // Takes the place of the listener above: "old" is never heard.
    pad.component->addSlideListener(pad.say("tap"), pad.tell("slide"), pad.say("end"));
    EXPECT_EQ(pad.touch({{50, 50}}), "end tap ");
    EXPECT_EQ(pad.touch({{50, 50}, {50, 60}, {50, 50}}), "slide10 end tap ");
    // A cancelled touch brings the end but no tap.
    EXPECT_EQ(pad.touch({{50, 50}, {51, 50}}, true), "slide1 end ");
    EXPECT_EQ(pad.touch({{10, 50}}), "");

    pad.component->addSlideListener(pad.say("tap"), pad.tell("left"), pad.tell("right"), pad.say("end"));
    // Straight up has no side, so nothing is told. (47, 46) and (53, 54) are both √(9 + 16) = 5
    // from the start, to the left and to the right.
    EXPECT_EQ(pad.touch({{50, 50}, {50, 70}, {47, 46}, {53, 54}}), "left5 right5 end ");
}

TEST(CompoTouch, AreasAreMadeOnceAndFeelTouches) {
    Pad pad;
    int made = 0;
    for (int i = 0; i < 2; ++i) {
        // The second call finds the name taken and does not run the function that makes the area.
        pad.component->addTouchArea("area", [&] {
            ++made;
            Node* const area = Node::create();
            area->setContentSize({10, 10});
            area->setPosition(50, 50);
            return area;
        });
    }
    EXPECT_EQ(made, 1);
    // The area covers 70 to 80 in the world, 20 of the node plus 50 of its own place. The edge at
    // 80 belongs to it, 81 does not.
    const Touch inside(0, {80, 80}), outside(0, {81, 80});
    EXPECT_TRUE(pad.component->isTouchInArea("area", &inside));
    EXPECT_FALSE(pad.component->isTouchInArea("area", &outside));
    EXPECT_FALSE(pad.component->isTouchInArea("other", &inside));
}

TEST(CompoTouch, ATapCanBeMadeWithoutAFinger) {
    const Screen screen;
    Pad pad;
    Vec2 tapped;
    pad.component->addTouchListener([&](Vec2 point) { tapped = point; }, nullptr, pad.say("end"), true);
    // The tap waits for the next frame, so nothing is heard until one has run.
    CompoTouch::touchInUI({30, 40});
    EXPECT_EQ(pad.heard, "");
    runFrames(1);
    EXPECT_EQ(pad.heard, "end ");
    EXPECT_EQ(tapped, Vec2(30, 40));
    // The node now covers x from -100 to 0, left of the screen, and -30 lies on it.
    pad.node->setPositionX(-100);
    CompoTouch::touchInUI({-30, 40});
    runFrames(1);
    EXPECT_EQ(tapped, Vec2(-30, 40)) << "out of sight";
    EXPECT_EQ(CompoTouch::toUIPos(CompoTouch::toGLPos({30, 40})), Vec2(30, 40));
}

TEST(CompoTouch, BoxesInTheWorldAreUpright) {
    Pad pad;
    pad.node->setScale(2, 1);
    EXPECT_EQ(CompoTouch::nodeWorldBox(pad.node), Rect(20, 20, 200, 100));
    EXPECT_EQ(CompoTouch::nodeWorldBoxCenter(pad.node), Vec2(120, 70));
    ScrollView* const view = ScrollView::create({50, 50});
    view->setContentSize({80, 200});
    view->setContentOffset({-10, 0});
    pad.node->addChild(view);
    // For a scroll view the box is that of the content, not of the 50 × 50 window: x is 20 - 10 ×
    // 2 = 0 and the width 80 × 2 = 160.
    EXPECT_EQ(CompoTouch::nodeWorldBox(view), Rect(0, 20, 160, 200));
}
