/*
 * Plays timelines built in memory on a stage and checks, after a given number of frames, both the
 * state of the nodes and who was told of an end. Frames last 0.1 s unless a test says otherwise,
 * and the first one after a start is at time 0, so n frames reach (n - 1) / 10 s. Ends are
 * reported on three paths with different reach: the callback of a run, its listener, and the
 * delegate of the manager. Later tests cover lifetimes, where callbacks close the screen or nodes
 * and listeners go away in the middle of a run.
 */
#include "lumora/timelines/ZUBAnimationManager.h"

#include <gtest/gtest.h>

#include "Player.h"
#include "engine/actions/Calls.h"
#include "engine/base/ReleasePool.h"
#include "engine/events/EventDispatcher.h"

using namespace engine;
using namespace lumora;
using Heard = std::vector<std::string>;

namespace {

// What callbacks are called with, as letters: next, completed, stopped.
ZUBAnimationManager::Callback noteInto(std::string& text) {
    // The type is used as an index, so this relies on the values 0, 1 and 2 being next, completed
    // and stopped. The text is held by reference and has to outlive the run.
    return [&text](Node*, AnimationCompleteType type) { text += "ncs"[static_cast<int>(type)]; };
}

struct EventNode : Node {
    // Events are joined without a separator: "13" is event 1 followed by event 3.
    void triggerLumoraTimelineEvent(int event) override { heard += std::to_string(event); }
    std::string heard;
};

}  // namespace

TEST(Player, ATweenHoldsFirstFramesAndTheEndBackButNotTheChannels) {
    Player player;
    Node* node = player.addChild();
    Node* still = player.addChild();
    ZUBSequence* sequence = player.add(0, "open", 2);
    player.animate(node, 0, track("position", {keyframe(0, listOf(10, 0)), keyframe(2, listOf(30, 0))}));
    // This node has keyframes in timeline 1 alone. When timeline 0 is played it goes to its base
    // value of 45, not to the 90 of its first keyframe.
    player.animate(still, 1, track("rotation", {keyframe(0, Value(90.0f)), keyframe(1, Value(0.0f))}));
    player.manager->setBaseValue(Value(45.0f), still, "rotation");
    bool announced = false;
    sequence->setCallbackChannel(track("", {keyframe(1, Value(ValueVector{Value("x"), Value(3)}))}));
    auto* listener = Director::getInstance()->getEventDispatcher()->addCustomListener(
        "ZUBAnimationManager_ActionForCallbackChannel_ZubWiseEvent",
        [&](CustomEvent* event) { announced = *static_cast<std::string*>(event->getUserData()) == "x"; });

    std::string end;
    player.manager->runAnimationsForSequenceNamedTweenDuration("open", 0.5f, noteInto(end));
    // The tween of 0.5 s comes before the 2 s of the timeline, so the end is at 2.5 s. At 0.9 s
    // the move has run for 0.4 s: 10 + 20 * 0.4 / 2 = 14. The callback keyframe at 1 s is
    // announced at 1 s, not at 1.5 s.
    const struct {
        int frames;
        float x, rotation;
        bool announced;
        const char* end;
    } expected[] = {
        {5, 0, 0, false, ""},    // 0.4 s
        {1, 10, 45, false, ""},  // 0.5 s
        {4, 14, 45, false, ""},  // 0.9 s
        {1, 15, 45, true, ""},   // 1 s
        {14, 29, 45, true, ""},  // 2.4 s
        {1, 30, 45, true, "c"},  // 2.5 s
    };
    for (const auto& moment : expected) {
        runFrames(moment.frames);
        const auto at = &moment - expected;
        EXPECT_NEAR(node->getPositionX(), moment.x, 1e-3) << at;
        EXPECT_EQ(still->getRotation(), moment.rotation) << at;
        EXPECT_EQ(announced, moment.announced) << at;
        EXPECT_EQ(end, moment.end) << at;
    }
    // The listener writes to a local variable, so it must not stay behind in the shared
    // dispatcher.
    Director::getInstance()->getEventDispatcher()->removeListener(listener);
}

TEST(Player, EventsOfNodesComeAtTheirTimesOnly) {
    Player player;
    player.add(0, "burst", 2);
    auto* const once = createObject<EventNode>();
    auto* const twice = createObject<EventNode>();
    const std::string name = "lumoraTimelineEvent";
    player.animate(player.addChild(once), 0, track(name, {keyframe(0.5f, Value(1))}));
    player.animate(player.addChild(twice), 0, track(name, {keyframe(0.5f, Value(1)), keyframe(1, Value(3))}));
    player.manager->runAnimations("burst");
    // The three checks are at 0.4, 0.9 and 1.4 s, between the keyframes at 0.5 and 1 s.
    for (const auto& [first, second] : {std::pair("", ""), {"1", "1"}, {"1", "13"}}) {
        runFrames(5);
        EXPECT_EQ(once->heard, first);
        EXPECT_EQ(twice->heard, second);
    }
}

TEST(Player, PositionsInPercentGoByTheParent) {
    Player player;
    player.root->setContentSize({200, 100});
    Node* node = player.addChild();
    player.add(0, "move", 1);
    player.animate(node, 0, track("position", {keyframe(0, listOf(50, 50)), keyframe(1, listOf(100, 50))}));
    // The keyframes hold bare pairs of numbers, and the base value makes them percentages. 50 and
    // 50 in a parent of 200 by 100 give the point (100, 50).
    const ValueVector base{Value(50.0f), Value(50.0f), Value(0), Value(2), Value(2)};
    player.manager->setBaseValue(Value(base), node, "position");

    player.manager->runAnimations("move");
    // The first keyframe applies as soon as the run starts, before any frame. Six frames then
    // reach 0.5 s, which is 75 percent of 200 = 150.
    EXPECT_EQ(node->getPosition(), Vec2(100, 50));
    runFrames(6);
    EXPECT_NEAR(node->getPositionX(), 150, 1e-3);
    runFrames(5);
    EXPECT_EQ(node->getPosition(), Vec2(200, 50));
}

TEST(Player, TellsOfEndsAlongAChain) {
    Player player;
    player.add(1, "a", 0.2f, 2);
    player.add(2, "b", 0.2f);
    // A second timeline with the name "a". Id and duration are taken from the first one, so this
    // long one is never played.
    player.add(3, "a", 9);
    const RefPtr<Ear> delegate(createObject<Ear>()), listener(createObject<Ear>());
    player.manager->setDelegate(delegate);
    std::string types;
    player.manager->runAnimationsForSequenceIdTweenDuration(player.manager->getSequenceId("a"), 0,
                                                            noteInto(types), listener);
    EXPECT_EQ(player.manager->getRunningSequenceName(), "a");
    runFrames(3);
    EXPECT_EQ(player.manager->getLastCompletedSequenceName(), "a");
    EXPECT_EQ(player.manager->getRunningSequenceName(), "b");
    runFrames(5);
    EXPECT_EQ(player.manager->getRunningSequenceName(), "");
    // The callback follows the whole chain: "n" when "b" takes over, "c" when "b" ends. The
    // listener belongs to "a" alone and hears nothing of "b", while the delegate hears of both.
    EXPECT_EQ(types, "nc");
    EXPECT_EQ(delegate->heard, (Heard{"next a 0", "end a 0", "end b 0"}));
    EXPECT_EQ(listener->heard, (Heard{"next a 0", "end a 0"}));
    EXPECT_EQ(player.manager->getSequenceDuration("a"), 0.2f);
    EXPECT_EQ(player.manager->getSequenceDuration("c"), 0);
}

TEST(Player, AChainGoesOnWhenItsRootIsBackOnTheStage) {
    Player player;
    player.add(1, "a", 0.2f, 2);
    player.add(2, "b", 0.2f);
    // Off the stage no parent holds the root, so this reference keeps it alive until it is added
    // again.
    const RefPtr<Node> root(player.root);
    std::string types;
    const auto note = noteInto(types);
    player.manager->runAnimationsForSequenceNamedTweenDuration("a", 0, [&](Node* node, auto type) {
        note(node, type);
        node->removeFromParent(false);
    });
    // "b" has been started but stands still without a stage: nine frames would have been enough
    // for both timelines, yet the second letter is missing.
    runFrames(9);
    EXPECT_EQ(player.manager->getRunningSequenceName(), "b");
    EXPECT_EQ(types, "n");
    player.scene->addChild(root);
    runFrames(5);
    EXPECT_EQ(types, "nc");
}

TEST(Player, StopsWhatRunsBeforeItStartsAnother) {
    Player player;
    Node* node = player.addChild();
    player.add(1, "a", 1);
    player.add(2, "b", 1);
    player.add(3, "c", 1);
    player.animate(node, 1, track("opacity", {keyframe(0, Value(10)), keyframe(1, Value(20))}));
    const RefPtr<Ear> delegate(createObject<Ear>()), listener(createObject<Ear>());
    player.manager->setDelegate(delegate);

    // Starting the timeline again stops the first run, which is reported with its own tag 7.
    // Stopping when nothing runs and asking for an unknown name are not reported to the delegate.
    player.manager->runAnimationsWithTag(1, 7);
    player.manager->runAnimationsWithTag(1, 8);
    player.manager->stopAllNodeAction();
    EXPECT_EQ(node->getNumberOfRunningActions(), 0u);
    player.manager->stopAllNodeAction();
    player.manager->runAnimations("unknown");
    EXPECT_EQ(delegate->heard, (Heard{"stop a 7", "stop a 8"}));

    // Played again before its end, a timeline ends once, and only for who asked last.
    std::string first, second;
    player.manager->runAnimationsForSequenceNamedTweenDuration("a", 0, noteInto(first));
    runFrames(5);
    player.manager->runAnimationsForSequenceNamedTweenDuration("a", 0, noteInto(second));
    // Fifteen frames go past both the end of the second run and the time at which the first would
    // have ended, so a second report would show up in the texts.
    runFrames(15);
    EXPECT_EQ(first, "s");
    EXPECT_EQ(second, "c");

    // A screen that answers every stop with a timeline of its own does not keep another one from playing.
    delegate->heard.clear();
    // The delegate hears two stops and asks for "c" both times. The listener is told of a stop for
    // both requests, so neither is left waiting, and "b" is what runs in the end. The stop of "a"
    // still carries tag 8, since starting it with tag 0 leaves the earlier tag in place.
    delegate->answer = [&] { player.manager->runAnimationsWithListen(3, listener); };
    player.manager->runAnimationsWithTag(1, 0);
    player.manager->runAnimations("b");
    EXPECT_EQ(player.manager->getRunningSequenceName(), "b");
    EXPECT_EQ(delegate->heard, (Heard{"stop a 8", "stop c 8"}));
    EXPECT_EQ(listener->heard, (Heard{"stop c 0", "stop c 8"}));

    // Who waits for a timeline that is not there does not wait for ever.
    delegate->answer = nullptr;
    // The answer comes within the call, before any frame, with an empty name and tag 0.
    player.manager->runAnimationsWithListen(99, listener);
    EXPECT_EQ(listener->heard.back(), "stop  0");
}

TEST(Player, ScreensMayCloseThemselvesWhenTheyHearOfAnEnd) {
    // The root holds the manager as its user object and the test holds it too. Without keepPlayer
    // both references go while the manager is still reporting the end, and with it the manager
    // survives without a root.
    for (const bool keepPlayer : {false, true}) {
        Player player;
        player.add(1, "close", 0.2f, 2);
        player.add(2, "next", 0.2f);
        Ear* owner = createObject<Ear>();
        owner->answer = [&] {
            // The delegate may be called more than once for one end, so the root is set to null
            // after the first time.
            if (player.root) player.root->removeFromParent();
            player.root = nullptr;
            if (!keepPlayer) player.manager.reset();
        };
        player.manager->setDelegate(owner);
        const WeakPtr<Node> root(player.root);
        const WeakPtr<ZUBAnimationManager> manager(player.manager);
        std::string types;
        player.manager->runAnimationsForSequenceNamedTweenDuration("close", 0, noteInto(types));
        runFrames(8);
        // "close" reports that another follows, but with the root gone "next" gets no end of its
        // own, and a surviving manager has nothing running.
        EXPECT_EQ(types, "n");
        EXPECT_EQ(root.get(), nullptr);
        ASSERT_EQ(manager.get() != nullptr, keepPlayer);
        EXPECT_TRUE(!manager || manager->getRunningSequenceName().empty());
    }
}

TEST(Player, OutlivesNodesAndListenersAndKeepsNoRoot) {
    // The root is also the delegate and owns the manager as its user object. A manager that held
    // either of them strongly would form a cycle, and the root would never be freed.
    struct Root : Node, ZUBAnimationManagerDelegate {
        void completedAnimationSequenceNamed(const std::string&, int, int) override { ++ends; }
        int ends = 0;
    };
    Root* const root = createObject<Root>();
    const WeakPtr<Node> weak(root);
    {
        Player player(root);
        player.add(1, "a", 0.1f);
        Node* node = player.addChild();
        player.animate(node, 1, track("rotation", {keyframe(0, Value(90.0f))}));
        Ear* listener = createObject<Ear>();
        player.manager->setDelegate(root);
        player.manager->runAnimationsWithListen(1, listener);
        node->removeFromParent();
        // The pool gives up its references here, in the middle of the run, after the animated node
        // has left its parent. The end must still come, and so must that of a second run.
        ReleasePool::drain();
        runFrames(2);
        player.manager->runAnimations("a");
        runFrames(2);
        EXPECT_EQ(root->ends, 2);
        root->removeFromParent();
    }
    EXPECT_EQ(weak.get(), nullptr);
}

TEST(Player, KeepsCallFunctionsAndTheTargetOfItsEndUntilTheyAreReplaced) {
    const Player player;
    const auto keep = [&](const std::string& name) {
        CallFunc* const action = CallFunc::create([] {});
        player.manager->setCallFunc(action, name);
        return WeakPtr<CallFunc>(action);
    };
    const WeakPtr<CallFunc> replaced = keep("a"), other = keep("b"), last = keep("a");
    const WeakPtr<Node> target = Node::create();
    player.manager->setAnimationCompletedCallback(target, nullptr);
    // Without the pool, what is still alive is held by the manager. The first "a" has lost its
    // place to the later one, while the target stays although its callback is null.
    ReleasePool::drain();
    EXPECT_FALSE(replaced.get());
    EXPECT_TRUE(other.get() && last.get() && target.get());
    player.manager->setAnimationCompletedCallback(nullptr, nullptr);
    EXPECT_FALSE(target.get());
}

TEST(Player, LoopsOfDifferentStepsStayInStep) {
    // 65 degrees in 65/30 s is 30 degrees per second. The five parts turn 13 degrees each and
    // follow each other in a ring.
    const float length = 65.0f / 30;
    Player whole;
    Node* first = whole.addChild();
    whole.add(0, "whole", length, 0);
    whole.animate(first, 0, track("rotation", {keyframe(0, Value(0.0f)), keyframe(length, Value(65.0f))}));

    // The same turn in five timelines, on another root of the same scene.
    Node* const root = Node::create();
    whole.scene->addChild(root);
    Node* const second = Node::create();
    root->addChild(second);
    const RefPtr<ZUBAnimationManager> parts = ZUBAnimationManager::create();
    parts->setRootNode(root);
    ZUBAnimationManager::Timelines timelines;
    for (int i = 0; i < 5; ++i) {
        ZUBSequence* part = ZUBSequence::create();
        part->setSequenceId(i);
        part->setDuration(length / 5);
        part->setChainedSequenceId((i + 1) % 5);
        parts->getSequences().pushBack(part);
        const float from = 13.0f * static_cast<float>(i);
        timelines[i]["rotation"] =
            track("rotation", {keyframe(0, Value(from)), keyframe(length / 5, Value(from + 13))});
    }
    parts->addNode(second, timelines);

    whole.manager->runAnimations(0, 0);
    parts->runAnimations(0, 0);
    // A frame of no length uses up the start at time 0, so that the clock below and the timelines
    // begin together.
    runFrames(1, 0);
    double now = 0;
    for (int frame = 0; now < 1000 * length; ++frame) {
        // Steps go through 0.004, 0.017 and 0.03 s, so ends rarely fall on a frame and the time
        // left over has to be carried into the next timeline. The single step of 9 s skips more
        // than four whole rounds at once.
        const float seconds = frame == 5000 ? 9 : 0.004f + 0.013f * static_cast<float>(frame % 3);
        now += seconds;
        runFrames(1, seconds);
    }
    // Half a round later both are where the clock says, not a frame behind it.
    for (int i = 0; i < 65; ++i) runFrames(1, 1.0f / 60);
    // The loop stops just after a round has begun, so half a round more leads to its middle, where
    // a small error can't jump between 65 and 0 degrees. The 0.3 degrees allowed are 0.01 s, less
    // than one frame of 1/60 s, which is 0.5 degrees.
    now += 65.0 / 60;
    const double angle = std::fmod(now, length) * 30;
    EXPECT_NEAR(first->getRotation(), angle, 0.3);
    EXPECT_NEAR(second->getRotation(), angle, 0.3);
}

TEST(Player, SpeedChangesPropertiesOnly) {
    Player player;
    Node* node = player.addChild();
    player.add(1, "a", 0.4f);
    player.animate(node, 1, track("rotation", {keyframe(0, Value(0.0f)), keyframe(0.4f, Value(40.0f))}));
    player.manager->runAnimations("a");
    // At double speed the turn of 0.4 s is done after 0.2 s, which is three frames. The timeline
    // keeps its own time and ends at 0.4 s.
    player.manager->updateSpeed(2);
    runFrames(3);
    EXPECT_NEAR(node->getRotation(), 40, 1e-3);
    EXPECT_EQ(player.manager->getRunningSequenceName(), "a");
    runFrames(2);
    EXPECT_EQ(player.manager->getRunningSequenceName(), "");
}

TEST(Player, ShowsFirstFramesAndTheLoadedStateWithoutPlaying) {
    Player player;
    Node* from = player.addChild();
    Node* node = player.addChild();
    player.add(1, "a", 1);
    player.animate(from, 1, track("rotation", {keyframe(0.5f, Value(90.0f)), keyframe(1, Value(0.0f))}));
    player.manager->setBaseValue(Value(45.0f), from, "rotation");
    // Keyframes and base value both go to the other node, and the old one keeps its rotation of 0
    // to the end.
    player.manager->moveAnimationsFromNode(from, node);
    player.manager->runAnimations("a");
    const struct {
        int id;
        float rotation;
    } cases[] = {{1, 90}, {-1, 45}};
    for (const auto& c : cases) {
        // Id 1 shows the first keyframe, although its time is 0.5 s, and -1 the base value. Twelve
        // frames are longer than the timeline, so the run started above would show if it had not
        // been stopped.
        player.manager->refreshStatusOnFirstFream(c.id, 0);
        runFrames(12);
        EXPECT_EQ(node->getRotation(), c.rotation);
        EXPECT_EQ(node->getNumberOfRunningActions(), 0u);
        EXPECT_EQ(player.root->getNumberOfRunningActions(), 0u);
    }
    EXPECT_EQ(from->getRotation(), 0);
}

TEST(Player, GivesOneNodesPartOfATimelineMovedByAnOffset) {
    Player player;
    Node* node = player.addChild();
    player.add(1, "a", 1);
    player.animate(node, 1,
                   track("position", {keyframe(0.1f, listOf(10, 20)), keyframe(0.3f, listOf(30, 20))}));
    player.animate(node, 1, track("rotation", {keyframe(0, Value(90.0f))}));
    Node* other = player.addChild();
    // The action comes from the tracks of one node but runs on another, without the manager
    // playing anything. At 0.1 s the node is still in its place, and at 0.4 s it stands at the
    // last keyframe plus the offset, (30 + 100, 20). The rotation track is left out.
    other->runAction(player.manager->getNodeAniByName("a", node, {100, 0}));
    runFrames(2);
    EXPECT_EQ(other->getPosition(), Vec2());
    runFrames(3);
    EXPECT_EQ(other->getPosition(), Vec2(130, 20));
    EXPECT_EQ(other->getRotation(), 0);
    // A node without tracks and a name without a timeline both give null, so the result has to be
    // checked before it is run.
    EXPECT_EQ(player.manager->getNodeAniByName("a", other, {}), nullptr);
    EXPECT_EQ(player.manager->getNodeAniByName("b", node, {}), nullptr);
}
