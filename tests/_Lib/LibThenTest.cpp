/*
 * Runs chains of steps on a node and checks when each step happens and what ends a chain. A chain
 * is put together with then and starts with exe, which runs it up to the first wait; runFrames
 * moves it on from there. The steps write letters into one shared text, so a comparison shows both
 * their order and those that never ran. Many tests remove the node in the middle of a chain, after
 * which nothing may touch it.
 */
#include "_Lib/LibThen.h"

#include <gtest/gtest.h>

#include "_Lib/CompoThenHelper.h"
#include "engine/drawing/DrawNode.h"
#include "engine/widgets/ControlButton.h"
#include "lumora/timelines/ZUBAnimationManager.h"
#include "platform/engine/Stage.h"
#include "ui/compo/CompoEvent.h"

using engine::Node;

namespace {

// A node in a running scene, and what its chains have done.
class LibThenTest : public testing::Test {
protected:
    // The log function is shared by all chains and may refer to local variables of a test, so it
    // must not outlive that test.
    ~LibThenTest() override { LibThen::setLogFunc(nullptr); }

    // A step that notes its name and asks for a wait.
    std::function<float()> step(char name, float wait = 0) {
        return [this, name, wait] {
            done += name;
            return wait;
        };
    }

    engine::Scene* scene = newScene();
    // Members are initialised in the order they are declared, so the scene has to stand before the
    // node that is added to it. As the scene alone holds the node afterwards, removing it really
    // frees it.
    Node* node = [this] {
        Node* child = Node::create();
        scene->addChild(child);
        runFrames(1, 0);  // after which the scene alone holds it
        return child;
    }();
    std::string done;
};

}  // namespace

TEST_F(LibThenTest, StepsRunInOrderEachAfterTheWaitBefore) {
    // Waits of zero or less are no waits, so b still runs within exe. Its own 0.3 holds back c: at
    // 0.1 a frame, which these tests count on, three frames bring 0 + 0.1 + 0.1 and the fourth
    // reaches 0.3.
    LibThen(node, "").then(step('a')).then(0.0f).then(-1.0f).then(step('b', 0.3f)).then(step('c')).exe();
    EXPECT_EQ(done, "ab");  // at once, up to the first wait
    runFrames(3);           // a timer's first frame counts no time
    EXPECT_EQ(done, "ab");
    runFrames(1);
    EXPECT_EQ(done, "abc");
}

TEST_F(LibThenTest, ThousandsOfStepsWithoutAWaitRunInOneCall) {
    LibThen chain(node, "");
    int rounds = 0;
    // The loop makes 200000 rounds and the single steps 100000 more. If each step called the next
    // one from within itself, the stack would not be deep enough.
    chain.then([&] { return rounds < 200000; }, [&] { return ++rounds, 0.0f; });
    for (int i = 0; i < 100000; ++i) chain.then([&] { return ++rounds, 0.0f; });
    chain.exe();
    EXPECT_EQ(rounds, 300000);
}

TEST_F(LibThenTest, ALoopWaitsBetweenItsRounds) {
    int left = 3;
    // The wait follows each round, the last one too: left is 0 after six frames, but e comes only
    // after three more.
    LibThen(node, "").then([&] { return left > 0; }, [&] { return --left, 0.2f; }).then(step('e')).exe();
    EXPECT_EQ(left, 2);
    runFrames(3);
    EXPECT_EQ(left, 1);
    runFrames(3);
    EXPECT_EQ(left, 0);
    EXPECT_EQ(done, "");
    runFrames(3);
    EXPECT_EQ(done, "e");
}

TEST_F(LibThenTest, AConditionIsTestedInTheNextFrameAtTheEarliest) {
    bool open = true;
    // The chain goes on when the condition gives the value named before it. The first one is true
    // from the start and still holds back a until a frame has passed.
    LibThen(node, "")
        .then(true, [&] { return open; })
        .then(step('a'))
        .then(false, [&] { return open; })
        .then(step('b'))
        .exe();
    EXPECT_EQ(done, "");
    runFrames(5);
    EXPECT_EQ(done, "a");  // and waits for the other value
    open = false;
    runFrames(1);
    EXPECT_EQ(done, "ab");
}

TEST_F(LibThenTest, ARunningChainTakesMoreConditions) {
    LibThen chain(node, "");
    // The step adds to the chain it belongs to while that chain is running. The additions must
    // neither be lost nor upset the step being run.
    chain.then([&] {
        for (const char name : {'a', 'b', 'c'}) chain.then(true, [] { return true; }).then(step(name));
        return 0.0f;
    });
    chain.exe();
    runFrames(5);
    EXPECT_EQ(done, "abc");
}

TEST_F(LibThenTest, AChainEndsWithItsNode) {
    std::vector<std::string> keys;
    LibThen::setLogFunc([&](const std::string& key) { keys.push_back(key); });
    const auto remove = [this] { return node->removeFromParent(), 0.0f; };
    const auto ids = LibThen(node, "fade").then(step('a')).then(remove).then(step('b')).exe();
    EXPECT_EQ(done, "a");
    // One key for each of the three steps. The second step removes the node, so its key is logged
    // once more with _break, and the third is never logged.
    ASSERT_EQ(ids.size(), 3u);
    EXPECT_NE(ids[0].find("_fade_LibThen::task1"), std::string::npos);
    EXPECT_EQ(keys, (std::vector{ids[0], ids[1], ids[1] + "_break"}));
}

TEST_F(LibThenTest, NoStepFollowsTheOneThatClosesTheScreen) {
    const auto close = [this] { return scene->removeAllChildren(), 0.0f; };
    for (const bool afterTimer : {true, false}) {
        Node* screen = Node::create();
        node = Node::create();
        screen->addChild(node);
        scene->addChild(screen);
        runFrames(1, 0);
        LibThen chain(node, "");
        // The steps after a wait are started by a timer in one round and by a condition in the
        // other. Both must notice that the node went while they were running.
        afterTimer ? chain.then(0.1f) : chain.then(true, [] { return true; });
        chain.then(step('a')).then(close).then(step('b')).exe();
        runFrames(3);
    }
    EXPECT_EQ(done, "aa");
}

TEST_F(LibThenTest, NoConditionIsAskedAfterTheOneThatClosesTheScreen) {
    const auto close = [this] {
        done += 'x';
        scene->removeAllChildren();
        return true;
    };
    // Both chains wait on the same node. The condition of the first removes that node, so the
    // second is not asked in the same frame, and the event added below does not run either: a
    // single x.
    for (int i = 0; i < 2; ++i) LibThen(node, "").then(true, close).then(step('b')).exe();
    CompoEvent::GetOrCreateFrom(node)->addPerFrameEvent("", step('c'));
    runFrames(2);
    EXPECT_EQ(done, "x");
}

TEST_F(LibThenTest, WaitingChainsEndWithTheirNodeAndHandlesMayStay) {
    LibThen kept(node, "");
    kept.then(0.1f).then(step('a')).exe();
    LibThen(node, "").then(true, [] { return false; }).then(step('b')).exe();
    node->removeFromParent();
    runFrames(3);
    // The handle outlives its node. Adding steps and starting them must then do nothing, not reach
    // for the freed node.
    kept.then(step('c')).exe();
    EXPECT_EQ(done, "");
}

TEST_F(LibThenTest, AChainEndsWhenItsTimerIsTakenAway) {
    const auto keys = LibThen(node, "").then(0.1f).then(step('a')).exe();
    // The key that exe returns is also the name of the timer on the node. Without the timer
    // nothing continues the chain.
    node->unschedule(keys[0]);
    runFrames(3);
    EXPECT_EQ(done, "");
}

TEST_F(LibThenTest, StepsChangeTheNode) {
    LibThen(node, "").then(LibThen::Action::Hide).then(LibThen::Action::DrawDebugFrame).exe();
    EXPECT_FALSE(node->isVisible());
    EXPECT_TRUE(dynamic_cast<engine::DrawNode*>(node->getChildByName(LibThen::DrawName)));
    LibThen(node, "").then(LibThen::Action::Show).then(LibThen::Action::RemoveDebugFrame).exe();
    EXPECT_TRUE(node->isVisible());
    EXPECT_EQ(node->getChildrenCount(), 0u);

    auto* button = engine::ControlButton::create();
    LibThen(button, "").then(LibThen::Action::PassTouches).exe();
    EXPECT_FALSE(button->isSwallowTouches());
    LibThen(button, "").then(LibThen::Action::SwallowTouches).exe();
    EXPECT_TRUE(button->isSwallowTouches());
}

TEST_F(LibThenTest, AnAnimationStepLastsAsLongAsTheTimeline) {
    auto* timeline = engine::createObject<lumora::ZUBSequence>();
    timeline->setSequenceId(0);
    timeline->setName("out");
    timeline->setDuration(0.3f);
    auto* player = lumora::ZUBAnimationManager::create();
    player->getSequences().pushBack(timeline);
    player->setRootNode(node);
    // The step finds the player through the node's user object. It looks up the timeline by name
    // for its length, and an unknown name costs no time, so a runs at once.
    node->setUserObject(player);

    LibThen(node, "").then("unknown", 0, false).then(step('a')).then("out", 0, false).then(step('b')).exe();
    EXPECT_EQ(done, "a");
    EXPECT_EQ(player->getRunningSequenceName(), "out");
    runFrames(2);
    EXPECT_EQ(done, "a");
    runFrames(2);
    EXPECT_EQ(done, "ab");
}

TEST_F(LibThenTest, ANodeHasOneHelperWhichTellsOfItsEnd) {
    int heard = 0;
    auto* helper = CompoThenHelper::GetOrCreateFrom(node, "");
    LibThen(node, "").then(1.0f).exe();
    EXPECT_EQ(CompoThenHelper::GetFrom(node), helper);
    helper->addDeleteListener([&](engine::CustomEvent*) { ++heard; }, 1, 1);
    // Taking the helper off a living node is not the end of the node, so its listener stays
    // silent. It is gone with the helper, which is why a new helper with a new listener follows.
    node->removeComponent(helper);  // from a living node
    EXPECT_EQ(heard, 0);

    CompoThenHelper::GetOrCreateFrom(node, "")->addDeleteListener([&](engine::CustomEvent*) { ++heard; }, 1,
                                                                  1);
    node->removeFromParent();
    runFrames(1);
    EXPECT_EQ(heard, 1);
}
