/*
 * Checks when listeners that belong to a node are called and when they end. CompoEvent passes
 * named events to the listeners of all components or of one, tells the end of its node, and calls
 * functions in every frame until it is stopped. Event2CMPT ties a custom listener to several nodes
 * at once. The tests gather one letter for a call, so a single string shows which calls came and
 * in what order.
 */
#include "ui/compo/CompoEvent.h"

#include <gtest/gtest.h>

#include "engine/base/ReleasePool.h"
#include "engine/events/EventDispatcher.h"
#include "platform/engine/Stage.h"
#include "ui/compo/Event2CMPT.h"

using namespace engine;

namespace {

// The callables from say hold a pointer to this object, so it must stay where it is and outlive
// the listeners. The tests declare it before their nodes for that reason. Taking the words also
// empties them, so a check sees just the calls since the last one.
struct Heard {
    std::string words;
    auto say(char word) {
        return [this, word](auto&&...) { words += word; };
    }
    std::string take() { return std::exchange(words, {}); }
};

}  // namespace

TEST(CompoEvent, ABroadcastReachesEveryListenerOffStageToo) {
    Heard heard;
    const RefPtr<Node> a(Node::create()), b(Node::create());
    auto* const component = CompoEvent::GetOrCreateFrom(a, "screen");
    EXPECT_EQ(CompoEvent::create(a), component) << "a node has one only";
    int data = 7;
    component->addOneListener("save", [&](Node* owner, CustomEvent* event) {
        EXPECT_EQ(owner, a);
        EXPECT_EQ(event->getUserData(), &data);
        heard.words += '1';
    });
    component->addOneListener("save", heard.say('2'));
    CompoEvent::GetOrCreateFrom(b)->addOneListener("save", heard.say('3'));
    CompoEvent::DispatchEvent("save", &data);
    EXPECT_EQ(heard.take(), "123");

    // Of the two listeners for this name the one added last is called, and the one on the other
    // node is not.
    component->dispatchEventInstant("save", true);
    EXPECT_EQ(heard.take(), "2");
    component->dispatchEventInstant("unknown", true);
    // With true the listener is called at once, without an event.
    component->addOneListener("load", heard.say('4'), true);
    EXPECT_EQ(heard.take(), "4");

    // A node with a user object lives on: its listeners go, but its end is not told.
    component->addDeleteListener(heard.say('x'), 1, 1);
    a->setUserObject(b);
    CompoEvent::RemoveFrom(a);
    CompoEvent::DispatchEvent("save");
    EXPECT_EQ(heard.take(), "3");
}

TEST(CompoEvent, TellsTheEndOfItsNode) {
    Heard heard;
    RefPtr<Node> node(Node::create());
    // Empties the pool of the reference left by create, so that the pointer here is the last owner
    // and its reset ends the node.
    ReleasePool::drain();
    auto* const component = CompoEvent::GetOrCreateFrom(node);
    EventListener* const once = component->addDeleteListener(heard.say('1'), 1, 1);
    component->addDeleteListener(heard.say('2'), 1, 2);
    // Removed again at once, so 3 is never heard.
    component->removeListener(component->addDeleteListener(heard.say('3'), 1, 9));
    // Tells the end without using the listeners up: 2 is heard again when the node really ends.
    component->dispatchDeleteEvent();
    EXPECT_EQ(heard.take(), "12");
    ReleasePool::drain();
    component->removeListener(once);
    node.reset();
    EXPECT_EQ(heard.take(), "2");
}

TEST(CompoEvent, CallsInEveryFrameMayChangeEachOther) {
    Heard heard;
    Scene* const scene = newScene();
    Node* const node = Node::create();
    scene->addChild(node);
    auto* const component = CompoEvent::GetOrCreateFrom(node);
    EXPECT_FALSE(component->isStop());
    // The function changes the list while it is being called. The old "b" still runs in this
    // frame, the new one is never heard, and "c" starts with the next frame.
    component->addPerFrameEvent("a", [&] {
        heard.words += 'a';
        component->removePerFrameEvent("a");
        component->removePerFrameEvent("b");
        component->addPerFrameEvent("b", heard.say('B'));  // does not save it
        component->addPerFrameEvent("c", heard.say('c'));
    });
    // With true it is called once straight away, before any frame.
    component->addPerFrameEvent("b", heard.say('b'), true);
    EXPECT_EQ(heard.take(), "b");
    runFrames(1);
    EXPECT_EQ(heard.take(), "ab");
    runFrames(2);
    EXPECT_EQ(heard.take(), "cc");

    // Cleaning up stops the calls but does not forget them: after run "c" is heard again, once in
    // the two frames.
    node->cleanup();
    runFrames(1);
    EXPECT_EQ(heard.take(), "");
    EXPECT_TRUE(component->isStop());
    component->run();
    component->removePerFrameEvent("");
    runFrames(2);
    EXPECT_EQ(heard.take(), "c");
}

TEST(Event2CMPT, AListenerEndsWithTheFirstOfItsNodes) {
    for (const bool mainEnds : {false, true}) {
        Heard heard;
        RefPtr<Node> main(Node::create()), other(Node::create());
        CustomListener* const listener =
            Director::getInstance()->getEventDispatcher()->addCustomListener("hello", heard.say('h'));
        const RefPtr<Event2CMPT> binding(Event2CMPT::create({other}, main, listener));
        ReleasePool::drain();
        // GetFrom does not make a component, so this relies on the binding having put one on the
        // main node.
        CompoEvent::GetFrom(main)->addDeleteListener(heard.say('m'), 1, 9);
        Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("hello");
        EXPECT_EQ(heard.take(), "h");
        EXPECT_TRUE(binding->isValid());

        (mainEnds ? main : other).reset();
        Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("hello");
        // No h in either case, since the listener has gone with the first node to end. The end of
        // the main node is told twice.
        EXPECT_EQ(heard.take(), mainEnds ? "mm" : "");
        EXPECT_FALSE(binding->isValid());
        // The nodes have let go of the binding, and the pointer of the test is all that holds it.
        EXPECT_EQ(binding->getReferenceCount(), 1u);
    }
}
