/*
 * Checks how long nodes live and when their timers, updates, callbacks and components run, above
 * all when a node leaves the tree or dies in the middle of its own call. Small helper types count
 * updates or look around from inside a removal. New objects may still be held by the ReleasePool,
 * so tests that need the parent to be the only owner drain it first, while others keep a node past
 * its removal with a RefPtr.
 */
#include <gtest/gtest.h>

#include <functional>
#include <memory>
#include <string>

#include "engine/actions/ActionManager.h"
#include "engine/base/ReleasePool.h"
#include "engine/base/WeakPtr.h"
#include "engine/events/EventDispatcher.h"
#include "engine/scene/Component.h"
#include "engine/time/Scheduler.h"
#include "platform/engine/Stage.h"

using namespace engine;

namespace {

struct Witness : Component {
    std::function<void(Witness*)> atRemoval;
    // atRemoval must be set before the component is removed, as calling an empty std::function
    // throws.
    void onRemove() override { atRemoval(this); }
    void update(float) override { ++updates; }
    int updates = 0;
};

struct Ticking : Node {
    int updates = 0;
    void update(float seconds) override {
        ++updates;
        Node::update(seconds);
    }
};

struct Leaving : Node {
    void leave(float) {
        const WeakPtr<Node> self(this);
        removeFromParent();
        // Even when the parent held the last reference, the node has to live until the timer's
        // call returns.
        EXPECT_TRUE(self);
    }
};

}  // namespace

TEST(NodeLife, TimersAndUpdatesWaitUntilTheNodeIsInAScene) {
    Scene* scene = newScene();
    const RefPtr<Ticking> node = createObject<Ticking>();
    node->scheduleUpdate();
    float given = -1;
    node->scheduleOnce([&](float seconds) { given = seconds; }, 0.5f, "deal");
    // Twenty frames would be more than enough for 0.5 s, but the time counts only from addChild:
    // the sixth frame in the scene is the first to reach it.
    runFrames(20);
    EXPECT_EQ(node->updates, 0);
    scene->addChild(node);
    runFrames(5);
    EXPECT_EQ(given, -1);
    runFrames(1);
    EXPECT_EQ(given, 0.5f);
}

TEST(NodeLife, RemovedWithoutCleanUpTimersGoOnUnderTheNextParent) {
    Scene* scene = newScene();
    const RefPtr<Node> node = Node::create();
    int calls = 0;
    node->scheduleOnce([&](float) { ++calls; }, 0.2f, "key");
    scene->addChild(node);
    runFrames(2);
    // With false the timer and its elapsed time are kept, so the frames before and after add up to
    // the 0.2 s and the five in between don't count. The plain removal further down drops the
    // timers.
    node->removeFromParent(false);
    runFrames(5);
    EXPECT_EQ(calls, 0);
    scene->addChild(node);
    runFrames(2);
    EXPECT_EQ(calls, 1);

    node->schedule([&](float) { ++calls; }, "key");
    node->removeFromParent();
    EXPECT_FALSE(node->isScheduled("key"));
}

TEST(NodeLife, ATimerMayDestroyItsNode) {
    Scene* scene = newScene();
    int calls = 0;
    const WeakPtr<Node> counted = Node::create();
    scene->addChild(counted);
    const WeakPtr<Leaving> leaving = createObject<Leaving>();
    scene->addChild(leaving);
    ReleasePool::drain();
    counted->schedule(
        [&](float) {
            ++calls;
            counted->removeFromParent();
            EXPECT_TRUE(counted) << "until the timer's function ends";
        },
        "end");
    leaving->schedule(&Leaving::leave);

    // One that lives in a shared pointer is deleted inside its own call.
    auto owned = std::make_shared<Node>();
    // It has no parent to bring it into a scene, so it is entered by hand; otherwise its timer
    // would wait.
    owned->onEnter();
    owned->schedule(
        [&](float) {
            ++calls;
            owned.reset();
        },
        "end");
    runFrames(3);
    EXPECT_EQ(calls, 2);
    EXPECT_FALSE(counted || leaving);
}

TEST(NodeLife, EnterAndExitReachTheWholeTreeOnce) {
    Scene* scene = newScene();
    std::string heard;
    Node* parent = Node::create();
    Node* child = Node::create();
    parent->addChild(child);
    parent->setOnEnterCallback([&] { heard += 'P'; });
    parent->setOnExitCallback([&] {
        heard += 'p';
        parent->removeFromParent();  // its own exit is under way
    });
    child->setOnEnterCallback([&] { heard += 'C'; });
    child->setOnExitCallback([&] { heard += 'c'; });
    scene->addChild(parent);
    // The parent has already entered, so this does nothing, like the child's second onExit below.
    // On entering, the child reports before its parent; on leaving, after it.
    parent->onEnter();
    scene->removeAllChildren();
    child->onExit();
    EXPECT_EQ(heard, "CPpc");
    EXPECT_TRUE(scene->getChildren().empty());
}

TEST(NodeLife, AllChildrenGoEvenIfTheFirstOnesExitDestroysTheirParent) {
    Scene* scene = newScene();
    Node* popup = Node::create();
    const RefPtr<Node> first = Node::create(), second = Node::create();
    scene->addChild(popup);
    popup->addChild(first);
    popup->addChild(second);
    ReleasePool::drain();
    // Only the scene still holds popup, so this destroys it while its removeAllChildren is
    // running. As false cleans nothing up, second's timer is left for that call to drop.
    first->setOnExitCallback([&] { popup->removeFromParent(false); });
    second->schedule([](float) {}, "key");
    popup->removeAllChildren();
    EXPECT_FALSE(second->isScheduled("key"));
}

TEST(NodeLife, OnePerFrameUpdateHoweverItWasAskedFor) {
    Scene* scene = newScene();
    auto* node = createObject<Ticking>();
    scene->addChild(node);
    node->scheduleUpdate();
    // Two requests give one update a frame, but both are kept: dropping one leaves the other,
    // which &Node::update finds although it was made with &Ticking::update.
    node->schedule(&Ticking::update);
    runFrames(3);
    EXPECT_EQ(node->updates, 3);
    node->unscheduleUpdate();
    runFrames(1);
    EXPECT_EQ(node->updates, 4);
    node->unschedule(&Node::update);
    runFrames(1);
    EXPECT_EQ(node->updates, 4);
}

TEST(NodeLife, ComponentsRunWithTheNodesUpdate) {
    Scene* scene = newScene();
    Node* node = Node::create();
    scene->addChild(node);
    auto* component = new Witness;
    component->autorelease();
    component->setName("chain");
    component->atRemoval = [](Witness* self) { EXPECT_FALSE(self->getOwner()->isBeingDestroyed()); };
    EXPECT_TRUE(node->addComponent(component));
    EXPECT_FALSE(node->addComponent(component));
    runFrames(1);
    EXPECT_EQ(component->updates, 0);
    node->scheduleUpdate();
    runFrames(2);
    component->setEnabled(false);
    runFrames(2);
    EXPECT_EQ(component->updates, 2);
    EXPECT_TRUE(node->removeComponent("chain"));
    EXPECT_FALSE(node->removeComponent("chain"));
}

TEST(NodeLife, ADyingNodeEmptiesItsSlotsThenLetsItsComponentsGo) {
    auto node = std::make_unique<Node>();
    node->addChild(Node::create());
    node->setUserObject(Node::create());
    node->schedule([](float) {}, "key");
    bool left = false;
    RefPtr<Witness> component = new Witness;
    // Gives up the reference that new came with, so that the RefPtr is the only owner until the
    // node takes the component.
    component->release();
    component->setName("chain");
    component->atRemoval = [&](Witness* self) {
        Node* owner = self->getOwner();
        ASSERT_EQ(owner, node.get());
        EXPECT_TRUE(owner->isBeingDestroyed());
        EXPECT_EQ(owner->getUserObject(), nullptr);
        EXPECT_EQ(owner->getChildrenCount(), 1u);
        EXPECT_TRUE(owner->isScheduled("key"));
        const RefPtr<Node> held(owner);  // changes nothing any more
        left = true;
    };
    node->addComponent(component);
    Node* address = node.get();
    // unique_ptr::reset would clear its pointer before deleting, and atRemoval compares the owner
    // with node.get(). So the node is deleted by its address, and release then forgets the pointer
    // without a second delete.
    delete address;
    node.release();
    EXPECT_TRUE(left);
    EXPECT_EQ(component->getOwner(), nullptr);
    EXPECT_FALSE(Director::getInstance()->getScheduler()->isScheduled("key", address));
}
