/*
 * Drives the Director's one EventDispatcher with real scenes and nodes. The listeners append
 * letters to a string, so a single comparison checks who heard an event, in which order and in
 * which phase. Touch listeners are mostly bound to nodes and follow their place in the scene,
 * while others go by a number. The dispatcher outlives each test, so listeners without a node are
 * removed by hand before the strings they write to disappear.
 */
#include "engine/events/EventDispatcher.h"

#include <gtest/gtest.h>

#include <climits>
#include <string>

#include "engine/base/ReleasePool.h"
#include "engine/base/WeakPtr.h"
#include "platform/engine/Stage.h"

using namespace engine;

namespace {

EventDispatcher* dispatcher() {
    return Director::getInstance()->getEventDispatcher();
}

Node* nodeIn(Node* parent) {
    Node* node = Node::create();
    parent->addChild(node);
    return node;
}

// Claims touches or not, and writes its letter for everything it hears.
TouchListener* listen(Node* node, std::string& heard, char letter, bool claim, bool swallow = false) {
    TouchListener* listener = TouchListener::create();
    listener->setSwallowTouches(swallow);
    listener->onTouchBegan = [&heard, letter, claim](Touch*, Event*) {
        heard += letter;
        return claim;
    };
    // Appends two characters, the phase and then the letter. A touch that 'b' claims and that then
    // ends reads "beb": b for the beginning, eb for the end.
    listener->onTouchMoved = [&heard, letter](Touch*, Event*) { heard += {'m', letter}; };
    listener->onTouchEnded = [&heard, letter](Touch*, Event*) { heard += {'e', letter}; };
    listener->onTouchCancelled = [&heard, letter](Touch*, Event*) { heard += {'c', letter}; };
    // Without a node the listener is not registered yet; the caller does that with a priority.
    if (node) dispatcher()->addListener(listener, node);
    return listener;
}

// Both phases use the same Touch object, as the dispatcher ties the claim made at the beginning to
// it. The release gives up the reference from new, so the RefPtr alone decides how long this
// function keeps the touch.
void tap() {
    const RefPtr<Touch> touch = new Touch(0, {});
    touch->release();
    dispatcher()->dispatchTouch(touch, TouchPhase::Began);
    dispatcher()->dispatchTouch(touch, TouchPhase::Ended);
}

}  // namespace

TEST(EventDispatcher, TheFrontMostNodeIsAskedFirst) {
    Scene* scene = newScene();
    Node* first = nodeIn(scene);
    Node* second = nodeIn(scene);
    std::string heard;
    // Both claim and swallow, so just the one asked first leaves a trace.
    listen(first, heard, 'a', true, true);
    listen(second, heard, 'b', true, true);
    tap();
    EXPECT_EQ(heard, "beb");

    heard.clear();
    first->setLocalZOrder(1);
    tap();
    EXPECT_EQ(heard, "aea");
    // The raised node has also moved to the end of the child list, the place of what is drawn
    // last.
    EXPECT_EQ(scene->getChildren().back(), first);
}

TEST(EventDispatcher, TheOrderIsTheReverseOfDrawing) {
    Scene* scene = newScene();
    std::string heard;
    Node* parent = nodeIn(scene);
    Node* behindParent = Node::create();
    parent->addChild(behindParent, -1);
    Node* child = nodeIn(parent);
    Node* onTop = nodeIn(child);
    onTop->setGlobalZOrder(1);
    Node* guarded = Node::create();
    parent->addProtectedChild(guarded);
    // Each digit is the expected position. No listener claims the touch, so all eight are asked
    // and none hears the end. A negative priority comes before the nodes and 0 after them. Among
    // the nodes the global order counts first, then children before their parent, except the child
    // with local order -1, which comes after it. Two listeners of one node keep the order in which
    // they were added.
    listen(behindParent, heard, '6', false);
    listen(parent, heard, '5', false);
    listen(guarded, heard, '4', false);
    listen(child, heard, '2', false);
    listen(child, heard, '3', false);
    listen(onTop, heard, '1', false);
    auto* before = listen(nullptr, heard, '0', false);
    auto* after = listen(nullptr, heard, '7', false);
    dispatcher()->addListener(after, 0);
    dispatcher()->addListener(before, -5);
    tap();
    EXPECT_EQ(heard, "01234567");
    // These belong to no node, so they would go on writing to a string that is gone after this
    // test.
    dispatcher()->removeListener(before);
    dispatcher()->removeListener(after);
}

TEST(EventDispatcher, OthersAreAskedUntilOneSwallows) {
    Scene* scene = newScene();
    std::string heard;
    // Added from back to front, so 'a' is asked first. It claims without swallowing; 'b' would
    // swallow but doesn't claim, which has no effect; 'c' claims and swallows, so 'd' is never
    // asked. The end then goes to the two claimers: "abc" + "ea" + "ec".
    listen(nodeIn(scene), heard, 'd', true);
    listen(nodeIn(scene), heard, 'c', true, true);
    listen(nodeIn(scene), heard, 'b', false, true);
    listen(nodeIn(scene), heard, 'a', true);
    tap();
    EXPECT_EQ(heard, "abceaec");
}

TEST(EventDispatcher, AListenerAddedBehindTheOneBeingAskedIsAskedToo) {
    Node* node = nodeIn(newScene());
    std::string heard;
    TouchListener* button = TouchListener::create();
    button->onTouchBegan = [&, button](Touch*, Event*) {
        // The handler clears itself while it runs and goes on using its captures, which relies on
        // the dispatcher keeping the called function alive. The listener it adds comes later in
        // the order of the same node and so still hears this beginning.
        button->onTouchBegan = nullptr;
        listen(node, heard, 'd', true);
        return false;
    };
    dispatcher()->addListener(button, node);
    tap();
    EXPECT_EQ(heard, "ded");
}

TEST(EventDispatcher, AClaimedTouchEndsSilentlyWithItsListener) {
    Scene* scene = newScene();
    Node* node = nodeIn(scene);
    for (int way = 0; way < 5; ++way) {
        std::string heard;
        TouchListener* listener = listen(node, heard, 'a', true);
        const RefPtr<Touch> touch = new Touch(0, {});
        touch->release();
        dispatcher()->dispatchTouch(touch, TouchPhase::Began);
        // Hiding the node takes neither the claim nor later touches away: the move is heard, and
        // the following rounds start with the node still hidden.
        node->setVisible(false);
        dispatcher()->dispatchTouch(touch, TouchPhase::Moved);
        // Ways 0 to 2 silence the listener without a word, way 3 tells it by a cancel, and way 4
        // does nothing, so the end arrives as usual.
        if (way == 0) node->pause();
        if (way == 1) scene->removeChild(node, false);
        if (way == 2) dispatcher()->removeListener(listener);
        if (way == 3) dispatcher()->cancelTouches();
        // Node and scene are restored before the end is sent. In ways 0 and 1 the listener could
        // hear again, so its silence shows that the claim itself was lost.
        if (!node->getParent()) scene->addChild(node);
        node->resume();
        dispatcher()->dispatchTouch(touch, TouchPhase::Ended);
        const char* expected[] = {"ama", "ama", "ama", "amaca", "amaea"};
        EXPECT_EQ(heard, expected[way]) << way;
        // The string belongs to this round, so the listener must not outlive it. After way 2 this
        // is a second removal of the same listener.
        dispatcher()->removeListener(listener);
    }
}

TEST(EventDispatcher, OnlyRunningNodesOfTheRunningSceneHear) {
    Scene* scene = newScene();
    std::string heard;
    const RefPtr<Node> apart = Node::create();
    listen(apart, heard, 'a', false);
    tap();
    // Entered by hand, the node runs but is not part of the running scene, which is not enough to
    // hear the second tap.
    apart->onEnter();
    tap();
    apart->onExit();
    EXPECT_EQ(heard, "");
    scene->addChild(apart);
    tap();
    EXPECT_EQ(heard, "a");
}

TEST(EventDispatcher, CustomListenersAreCalledByPriority) {
    for (const bool animating : {true, false}) {
        if (!animating) Director::getInstance()->stopAnimation();
        std::vector<int> heard;
        std::vector<CustomListener*> listeners;
        bool removes = false;
        for (int priority : {INT_MAX, 1, -1}) {
            listeners.push_back(CustomListener::create("done", [&, priority](CustomEvent* event) {
                EXPECT_EQ(event->getUserData(), &heard);
                heard.push_back(priority);
                // The handler with priority -1 runs first and removes the one with priority 1
                // before its turn, so that one is skipped within the same dispatch.
                if (removes) dispatcher()->removeListener(listeners[1]);
            }));
            dispatcher()->addListener(listeners.back(), priority);
        }
        dispatcher()->dispatchCustomEvent("done", &heard);
        EXPECT_EQ(heard, (std::vector<int>{-1, 1, INT_MAX}));
        heard.clear();
        removes = true;
        dispatcher()->dispatchCustomEvent("done", &heard);
        EXPECT_EQ(heard, (std::vector<int>{-1, INT_MAX}));
        dispatcher()->removeCustomListeners("done");
        // A listener that was still there would fail its check of the user data, which is now
        // null.
        dispatcher()->dispatchCustomEvent("done", nullptr);
        Director::getInstance()->startAnimation();
    }
}

TEST(EventDispatcher, AListenerAddedDuringADispatchWaitsForTheNext) {
    std::string heard;
    dispatcher()->addCustomListener("grow", [&](CustomEvent* event) {
        heard += 'a';
        // Just the first call adds a listener. It misses the dispatch that is under way, so the
        // first gives "a" and the second "ab". Touch listeners behave differently: one added
        // behind the current one joins at once.
        if (heard.size() == 1) {
            dispatcher()->addCustomListener(event->getEventName(), [&](CustomEvent*) { heard += 'b'; });
        }
    });
    dispatcher()->dispatchCustomEvent("grow");
    dispatcher()->dispatchCustomEvent("grow");
    EXPECT_EQ(heard, "aab");
    dispatcher()->removeCustomListeners("grow");
}

TEST(EventDispatcher, KeysReachEveryListenerUntilOneStopsThem) {
    Scene* scene = newScene();
    std::string heard;
    for (char letter : {'c', 'b', 'a'}) {
        KeyboardListener* listener = KeyboardListener::create();
        listener->onKeyPressed = [&heard, letter](KeyCode code, Event* event) {
            heard += letter;
            if (letter == 'b' && code == KeyCode::Back) event->stopPropagation();
        };
        dispatcher()->addListener(listener, nodeIn(scene));
    }
    dispatcher()->dispatchKey(KeyCode::Menu, true);
    // No listener has a handler for releases, so this adds nothing. The Menu press gives "abc",
    // and the Back press ends at 'b' with "ab".
    dispatcher()->dispatchKey(KeyCode::Menu, false);
    dispatcher()->dispatchKey(KeyCode::Back, true);
    EXPECT_EQ(heard, "abcab");
}

TEST(EventDispatcher, AHandlerMayReplaceTheSceneAndGoOnUsingItsNode) {
    for (const bool atOnce : {true, false}) {
        Scene* scene = newScene();
        const WeakPtr<Node> button = nodeIn(scene);
        // Drops the references still waiting in the pool, so that the node's life depends on its
        // scene and on what the dispatcher holds.
        ReleasePool::drain();
        bool left = false;
        const auto leave = [&] {
            newScene();
            // The scene has just been replaced, yet the node must live until the running handler
            // returns, since handlers often go on using it.
            EXPECT_TRUE(button) << (atOnce ? "when the touch begins" : "when it ends");
            left = true;
        };
        TouchListener* listener = TouchListener::create();
        listener->onTouchBegan = [&](Touch*, Event*) {
            if (atOnce) leave();
            return true;
        };
        listener->onTouchEnded = [&](Touch*, Event*) { leave(); };
        dispatcher()->addListener(listener, button);
        tap();
        EXPECT_TRUE(left);
    }
}
