/*
 * Plays timelines on small scenes and checks what QCoreLayer makes of them: which callbacks come,
 * when touches are blocked, and how a layer acts as a button, a popup or the root of a loaded
 * scene file. Most tests set up a Played, start a timeline, let frames pass and then look at the
 * callbacks or tap the screen. A frame is a tenth of a second, so 11 frames carry a timeline of
 * one second just past its end. The later tests write a scene file first and load it through the
 * registered loader.
 */
#include "ui/core/QCoreLayer.h"

#include <gtest/gtest.h>

#include "engine/labels/Label.h"
#include "engine/widgets/ControlButton.h"
#include "lumora/reader/SceneTest.h"
#include "lumora/timelines/Player.h"
#include "support/Finger.h"
#include "ui/core/QCoreLayerLoader.h"
#include "ui/qj/ccb.h"

using namespace engine;
using namespace lumora;

namespace {

// Counts the touches that reach it, and notes the clicks of layers inside it.
class Screens : public QCoreLayer {
public:
    static Screens* create() { return createObject<Screens>(); }
    // The count is raised before it is compared, so the result is true and the touch is claimed as
    // well as counted.
    bool onTouchBegan(Touch*, Event*) override { return ++touches > 0; }
    void OnClickCoreButton(QCoreLayer* source, int tag) override { clicks.emplace_back(source, tag); }

    int touches = 0;
    std::vector<std::pair<QCoreLayer*, int>> clicks;
};

// A screen on stage with the timelines "a" and "b" of a second each.
struct Played : Player {
    // The base class is built first, so root already holds the new Screens when layer is set from
    // it. The cast is right only because the same line created that root.
    Played() : Player(Screens::create()), layer(static_cast<Screens*>(root)) {
        add(1, "a", 1);
        add(2, "b", 1);
        layer->registerTouchListener();
    }
    // Taps for real and compares the count before and after, then checks that the interactive flag
    // tells the same story. A call can itself raise touches, so tests that compare the count
    // directly take their own reading.
    bool takesTouches() const {
        const int before = layer->touches;
        Finger().tap({0, 0});
        EXPECT_EQ(layer->touches > before, layer->interactive);
        return layer->touches > before;
    }

    Screens* layer;
};

}  // namespace

TEST(QCoreLayer, RunsTheLatestCallbackOfATimelineOnce) {
    Played scene;
    std::string heard;
    // This callback must never be heard: "a" is started again after 5 of its 10 frames, and the
    // newer callback takes the place of this one.
    scene.layer->playAnimation("a", [&] { heard += "first "; });
    runFrames(5);
    scene.layer->playAnimation("a", [&] {
        heard += "second ";
        // Starts the same timeline from within its own callback. The new callback has to survive
        // the clean-up of the one that is just running, or "third" would be lost.
        scene.layer->playAnimation("a", [&] {
            heard += "third ";
            // The layer leaves its parent while its own callback is still running, so whoever
            // calls the callback must cope with that.
            scene.layer->removeFromParent();
        });
    });
    // Together with the 5 frames before, 14 have passed. The first run would have ended after 10,
    // but the second one is only at 9, so nothing may be heard yet.
    runFrames(9);
    EXPECT_EQ(heard, "");
    runFrames(2);
    EXPECT_EQ(heard, "second ");
    // Enough frames for three whole runs, which shows that a callback is used up by the first end
    // it hears.
    runFrames(30);
    EXPECT_EQ(heard, "second third ");
}

TEST(QCoreLayer, BlocksTouchesWhileATimelineRunsAndNoLonger) {
    // Each act follows 5 frames of a blocking "a". Running "a" anew without asking for a block
    // keeps the block, and 11 more frames end it; starting "b" lifts the block unless "b" asks for
    // one itself.
    const struct {
        const char* name;
        std::function<void(Played&)> act;  // after half of "a", which blocks touches
        bool takesTouches;
    } cases[] = {
        {"it still runs", [](Played&) {}, false},
        {"it has ended", [](Played&) { runFrames(6); }, true},
        {"it runs anew", [](Played& scene) { scene.layer->playAnimation("a"); }, false},
        {"it has run anew", [](Played& scene) { scene.layer->playAnimation("a"), runFrames(11); }, true},
        {"another took its place", [](Played& scene) { scene.layer->playAnimation("b"); }, true},
        {"another blocks too", [](Played& scene) { scene.layer->playAnimation("b", {}, true); }, false},
        {"both are over", [](Played& scene) { scene.layer->playAnimation("b", {}, true), runFrames(11); },
         true},
    };
    for (const auto& [name, act, takesTouches] : cases) {
        SCOPED_TRACE(name);
        Played scene;
        // Without this check a layer that never takes touches would pass the cases that expect a
        // block.
        ASSERT_TRUE(scene.takesTouches());
        scene.layer->playAnimation("a", {}, true);
        runFrames(5);
        act(scene);
        EXPECT_EQ(scene.takesTouches(), takesTouches);
    }

    // A timeline that does not exist never ends, so a block set for it could never be lifted. The
    // request must leave the layer touchable.
    Played scene;
    scene.layer->playAnimation("missing", {}, true);
    EXPECT_TRUE(scene.takesTouches());
}

TEST(QCoreLayer, IsTouchableAgainWhenTheLayerItWaitsForGoes) {
    Player popup(Screens::create());
    popup.add(1, "in", 5);
    // Keeps the layer alive between leaving its first stage and becoming a child of the other
    // scene's layer.
    RefPtr<QCoreLayer> layer = static_cast<QCoreLayer*>(popup.root);
    layer->removeFromParent();
    Played scene;
    scene.layer->addChild(layer);

    scene.layer->playAnimationOther(layer, "in", {}, true);
    // No frames are run in between, so the block has to begin with the call itself.
    EXPECT_FALSE(scene.takesTouches());
    // The layer leaves its parent, the reference is dropped and the pool is drained long before
    // the five seconds of "in" are over. The end of "in" can no longer lift the block, so the
    // layer's going has to.
    layer->removeFromParent();
    layer.reset();
    ReleasePool::drain();
    EXPECT_TRUE(scene.takesTouches());
}

TEST(QCoreLayer, TellsNobodyWhenTheLayerThatWaitedHasGone) {
    Played scene;
    RefPtr<QCoreLayer> waiting = QCoreLayer::create();
    bool told = false;
    waiting->playAnimationOther(
        scene.layer, "a", [&] { told = true; }, true);
    // The waiting layer was never on a stage, and the test gives up its reference here. The 20
    // frames that follow take "a" well past its end, where the callback would have come.
    waiting.reset();
    runFrames(20);
    EXPECT_FALSE(told);
}

TEST(QCoreLayer, PlaysTimelinesOneAfterAnother) {
    Played scene;
    bool over = false;
    // The result is the length of the whole row: 1 + 1 = 2 seconds. The first timeline starts
    // within the call.
    EXPECT_EQ(scene.layer->playAnimations({"a", "b"}, [&] { over = true; }), 2);
    EXPECT_EQ(scene.manager->getRunningSequenceName(), "a");
    // Ten frames end "a" and the eleventh falls into "b". After 22 frames both are over, and only
    // then may the callback come.
    runFrames(11);
    EXPECT_EQ(scene.manager->getRunningSequenceName(), "b");
    EXPECT_FALSE(over);
    runFrames(11);
    EXPECT_TRUE(over);

    over = false;
    // An empty row is over at once: the callback comes within the call, without a frame. In the
    // sum below, a missing timeline counts as zero, so 1 + 0 = 1.
    EXPECT_EQ(scene.layer->playAnimations({}, [&] { over = true; }), 0);
    EXPECT_TRUE(over);
    EXPECT_EQ(scene.layer->getAnimationsTime({"a", "missing"}), 1);
}

TEST(QCoreLayer, LetsACopyMoveInPlaceOfANode) {
    Played scene;
    Node* const node = scene.addChild();
    node->setPosition(5, 5);
    // The turn from 0 to 90 degrees belongs to timeline 1, which is "a". After the fork the copy
    // makes it, while the node stays at 0.
    scene.animate(node, 1, track("rotation", {keyframe(0, Value(0.0f)), keyframe(1, Value(90.0f))}));
    Node* const copy = Node::create();
    EXPECT_TRUE(scene.layer->forkAni(node, copy));
    EXPECT_EQ(copy->getPosition(), Vec2(5, 5));
    scene.layer->playAnimation("a");
    runFrames(11);
    EXPECT_EQ(copy->getRotation(), 90);
    EXPECT_EQ(node->getRotation(), 0);
}

TEST(QCoreLayer, PlaysSceneButtonsAndReportsTheFirstClick) {
    // One button goes through all the steps in order, so each result depends on those before it.
    // Letting go without a press plays nothing; dragging outside plays "up" early, so the later
    // release is silent; a second press without a release plays "up" too.
    const struct {
        Control::EventType event;
        const char* plays;
    } steps[] = {
        {Control::TouchUpInside, ""},   {Control::TouchDown, "down"}, {Control::DragInside, ""},
        {Control::TouchUpInside, "up"}, {Control::TouchDown, "down"}, {Control::DragOutside, "up"},
        {Control::TouchUpOutside, ""},  {Control::TouchDown, "down"}, {Control::TouchDown, "up"},
        {Control::TouchUpInside, ""},   {Control::TouchDown, "down"}, {Control::TouchUpInside, "up"},
        {Control::TouchUpInside, "up"},
    };
    Player button(QCoreLayer::create());
    button.add(1, "down", 1);
    button.add(2, "up", 1);
    button.root->setTag(7);
    auto* const layer = static_cast<QCoreLayer*>(button.root);
    RefPtr<Screens> around = Screens::create();
    // Makes the button a member of the outer layer, which is the one that hears of its clicks.
    ASSERT_TRUE(around->onAssignZUBMemberVariable(around, "button", layer));
    const auto press = layer->onResolveZUBCCControlSelector(layer, "OnClickCCBButton");
    for (const auto& [event, plays] : steps) {
        SCOPED_TRACE(event);
        // Clears the running timeline, so that a name left by the step before cannot pass for one
        // started by this event.
        button.manager->stopAllNodeAction();
        (layer->*press)(layer, event);
        EXPECT_EQ(button.manager->getRunningSequenceName(), plays);
        runFrames(1);
    }
    // Several releases play "up", yet over all the steps just one click arrives, with the tag 7
    // set above.
    const std::vector<std::pair<QCoreLayer*, int>> once = {{layer, 7}};
    EXPECT_EQ(around->clicks, once);

    // Whoever was told may be gone.
    around.reset();
    ReleasePool::drain();
    // With the outer layer released, a click has nobody left to tell and must not reach for it.
    layer->clickBtnSechel(0);
}

TEST(QCoreLayer, ShowsAPopupAboveEverything) {
    Played scene;
    std::string heard;
    const RefPtr<Node> popup = Node::create();
    scene.layer->presentModalViewDirectO(
        popup, false, {3, 4}, [&] { heard += "shown "; }, [&] { heard += "tapped "; });
    EXPECT_EQ(popup->getPosition(), Vec2(3, 4));
    const int before = scene.layer->touches;
    // Far away from the popup at (3, 4): a tap anywhere counts as tapped, and the layer below does
    // not get it.
    Finger().tap({5000, 5000});
    EXPECT_EQ(scene.layer->touches, before);
    scene.layer->dismissModalViewDirectO(popup, [&] { heard += "gone"; });
    // The test runs no frames itself, so none of the three callbacks may depend on a timeline.
    EXPECT_EQ(heard, "shown tapped gone");
    EXPECT_TRUE(scene.takesTouches());
}

class ScreenFiles : public lumora::SceneTest {
protected:
    // Ties the class name "QCoreLayer" in scene files to its loader. The files are loaded after
    // this, so their roots can become such layers.
    ScreenFiles() { qj::ccb::registerNodeLoaderLibrary({{"QCoreLayer", createObject<QCoreLayerLoader>()}}); }
};

TEST_F(ScreenFiles, BecomeScreensWithMembersButtonsAndCallbacks) {
    using lumora::SceneBuilder;
    SceneBuilder file("QCoreLayer");
    LumoraInfo::Node& label = file.addChild(file.root(), "CCLabelTTF");
    // Type 1 makes the node a member of the file's root, which is why getMember finds it on the
    // loaded layer.
    label.set_membervarassignmenttype(1);
    label.set_membervarassignmentname(file.string("lbScore"));
    LumoraInfo::Node& button = file.addChild(file.root(), "CCControlButton");
    button.set_membervarassignmenttype(1);
    button.set_membervarassignmentname(file.string("btnOk"));
    LumoraInfo::BlockControl& click =
        *file.add(button, LumoraInfo::PropertyType::BlockControl, "ccControl").mutable_block_control();
    click.set_selectorname(file.string("OnClickButton"));
    click.set_selectortarget(1);
    click.set_controlevents(Control::TouchUpInside);
    LumoraInfo::Sequences& timeline = *file.file.add_sequences();
    timeline.set_name(file.string("in"));
    timeline.set_duration(1);
    LumoraInfo::CallbackKeyframe& callback = *timeline.add_callbackkeyframes();
    callback.set_time(0.5f);
    callback.set_name(file.string("half"));
    callback.set_target(1);
    save(file, "screen.lumora");

    // The name goes without the ".lumora" of the saved file, and the Json object ends up in
    // layerData.
    QCoreLayer* const layer = createQcoreLayerFromCCb("screen", json11::Json::object{{"level", 3}});
    ASSERT_TRUE(layer);
    EXPECT_EQ(layer->layerData["level"].int_value(), 3);
    layer->setQjLableStr("lbScore", "12");
    EXPECT_EQ(layer->getMember<Label>("lbScore")->getString(), "12");
    // The first call names a button where a label is wanted, the second a member that does not
    // exist. Both must pass without harm.
    layer->setQjLableStr("btnOk", "no label");
    layer->setQjNodeVisible("missing", false);

    std::string heard;
    layer->clickWithLayer = [&](QCoreLayer*, Ref*, Control::EventType) { heard += "layer "; };
    layer->clickWithTag = [&](int tag) { heard += std::to_string(tag) + " "; };
    layer->getMember<ControlButton>("btnOk")->setTag(5);
    layer->getMember<ControlButton>("btnOk")->sendEvent(Control::TouchUpInside);
    EXPECT_EQ(heard, "layer 5 ");

    heard.clear();
    screen.scene->addChild(layer);
    // Set once and heard in both rounds, unlike the callback given to playAnimation, which has to
    // be passed again for each run. "half" comes first because its keyframe is at 0.5 of 1 second.
    layer->setTimelineCallback("half", [&] { heard += "half "; });
    for (int round = 0; round < 2; ++round) {
        layer->playAnimation("in", [&] { heard += "end "; });
        runFrames(11);
    }
    EXPECT_EQ(heard, "half end half end ");

    // Once the node is gone, the lookup has to give null and not a stale pointer.
    layer->getMember("lbScore")->removeFromParent();
    ReleasePool::drain();
    EXPECT_EQ(layer->getMember("lbScore"), nullptr);
}

TEST_F(ScreenFiles, OfAnotherKindAreRefused) {
    save(lumora::SceneBuilder("CCNode"), "node.lumora");
    // The file itself loads, so the null below comes from the kind of its root and not from a
    // broken file.
    EXPECT_TRUE(qj::ccb::loadFromCCB("node"));
    EXPECT_EQ(createQcoreLayerFromCCb("node", {}), nullptr);
}
