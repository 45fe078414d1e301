/*
 * Checks what CompoNode adds to its owner: enter and exit callbacks under keys, copying of members
 * between nodes, touch listeners and shields. The callbacks are joined to the one that the owner
 * had before, which runs first. Nodes leave and enter a running scene to set them off, and the
 * letters they leave behind show the order. Additions and removals do not always show in the round
 * in which they are made.
 */
#include "ui/compo/CompoNode.h"

#include <gtest/gtest.h>

#include <memory>

#include "platform/engine/Stage.h"
#include "support/Finger.h"

using namespace engine;

namespace {

void leaveAndEnter(Node* node) {
    // The parent's reference goes with the removal, so without this one the node could be
    // destroyed before it is added back.
    const RefPtr<Node> kept(node);
    Node* const parent = node->getParent();
    node->removeFromParent();
    parent->addChild(node);
}

}  // namespace

TEST(CompoNode, CallbacksJoinTheOneThatTheOwnerHad) {
    const auto words = std::make_shared<std::string>();  // the last exit comes with the next scene
    std::string& heard = *words;
    // The string is captured by shared pointer, as these callbacks may run after the test has
    // returned.
    const auto say = [words](char word) { return [words, word] { *words += word; }; };
    Scene* const scene = newScene();
    Node* const node = Node::create();
    node->setOnEnterCallback(say('o'));
    auto* const component = CompoNode::GetOrCreateFrom(node);
    component->addOnEnterFunc("a", say('a'));
    component->addOnExitFunc("x", say('x'));
    // Removes itself and adds another while the callbacks are being called. The new one is not
    // heard in this round but joins in the next.
    component->addOnEnterFunc("again", [&, component] {
        component->removeOnEnterFunc("again");
        component->addOnEnterFunc("new", say('n'));
        heard += '!';
    });
    scene->addChild(node);
    EXPECT_EQ(heard, "oa!");

    heard.clear();
    component->removeOnEnterFunc("a");
    leaveAndEnter(node);
    // "a" is heard once more although it was removed before: the removal shows from the following
    // entry on.
    EXPECT_EQ(heard, "xoan");
    heard.clear();
    leaveAndEnter(node);
    EXPECT_EQ(heard, "xon");

    // All may go, and others come.
    component->removeOnEnterFunc("new");
    // The owner's own callback is kept under this key and can be removed like the others.
    component->removeOnEnterFunc("__Default__");
    // A round in between lets the removals take effect before the string is checked.
    leaveAndEnter(node);
    component->addOnEnterFunc("b", say('b'));
    heard.clear();
    leaveAndEnter(node);
    EXPECT_EQ(heard, "xb");
}

TEST(CompoNode, OnlyTheOwnersCallbackOutlivesTheComponent) {
    std::string heard;
    Scene* const scene = newScene();
    Node* const node = Node::create();
    node->setOnEnterCallback([&] { heard += 'o'; });
    CompoNode::GetOrCreateFrom(node)->addOnEnterFunc("a", [&] { heard += 'a'; });
    // Removed before the node enters, the component gives the owner its callback back and takes
    // its own along.
    CompoNode::RemoveFrom(node);
    scene->addChild(node);
    EXPECT_EQ(heard, "o");
}

TEST(CompoNode, MembersAreCopiedBothWays) {
    const RefPtr<Node> a(Node::create()), b(Node::create());
    a->setPosition(1, 2);
    a->setScaleX(3);
    b->setScaleX(4);
    auto* const component = CompoNode::GetOrCreateFrom(a);
    // With true the values go from the owner to the other node, with false the other way. Members
    // that are not listed stay as they are, here the scale of 4.
    component->syncMember(b, true, {CompoNode::Member::Position});
    EXPECT_EQ(b->getPosition(), Vec2(1, 2));
    EXPECT_EQ(b->getScaleX(), 4);
    component->syncMember(b, false, {CompoNode::Member::ScaleX});
    EXPECT_EQ(a->getScaleX(), 4);
}

TEST(CompoNode, HearsTouchesAndLaysShields) {
    std::string heard;
    Scene* const scene = newScene();
    Node* const node = Node::create();
    node->setContentSize({50, 50});
    scene->addChild(node);
    auto* const component = CompoNode::GetOrCreateFrom(node);
    component->addTouch([&](Ref*, Control::EventType event) { heard += std::to_string(event) + " "; }, false);
    // Slide callbacks may be null. The listener hears the same tap as the one from addTouch and
    // does not replace it.
    component->addSlideListener([&] { heard += "tap "; }, nullptr, nullptr, [&] { heard += "end "; });
    Finger().tap({10, 10});
    EXPECT_EQ(heard, "1 32 end tap ");

    component->addShield(5);
    component->addShield(5);
    EXPECT_EQ(node->getChildrenCount(), 1u);
    heard.clear();
    Finger().tap({10, 10});
    // The shield is a child of the node and takes the tap from the node's own listeners too.
    EXPECT_EQ(heard, "");
    component->removeShield(5);
    EXPECT_EQ(node->getChildrenCount(), 0u);
}
