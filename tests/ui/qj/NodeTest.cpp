/*
 * Tests helpers that convert positions, move nodes between parents, outline them, steer touches
 * and replace placeholders. Each test builds a small tree on a Screen of its own. Expected
 * positions follow from the parent's offset plus the node's position, size and scale. Touch tests
 * tap with a Finger and compare what the listeners heard; the drawing test reads back single
 * pixels.
 */
#include "ui/qj/node.h"

#include <gtest/gtest.h>

#include "engine/actions/Moves.h"
#include "engine/base/ReleasePool.h"
#include "engine/drawing/Sprite.h"
#include "engine/labels/Label.h"
#include "support/Finger.h"
#include "support/Screen.h"
#include "ui/qj/button.h"
#include "ui/qj/other.h"
#include "ui/qj/progress.h"

using namespace engine;
using namespace qj::node;

namespace {

Node* newNode(Node* parent, Vec2 position, Size size) {
    Node* const node = Node::create();
    node->setPosition(position);
    node->setContentSize(size);
    parent->addChild(node);
    return node;
}

}  // namespace

TEST(Node, TellsPlacesInParentAndWorld) {
    Screen screen;
    Node* const parent = newNode(screen.scene, {10, 20}, {100, 100});
    Node* const node = newNode(parent, {30, 40}, {20, 10});
    node->setScale(2);
    // The size counts with its scale: 30 + 0.5 * 20 * 2 = 50 and 40 + 0.5 * 10 * 2 = 50. With
    // `true`, the parent's offset of (10, 20) is added.
    EXPECT_EQ(posAtNode(node, {0.5f, 0.5f}, false), Vec2(50, 50));
    EXPECT_EQ(posAtNode(node, {1, 1}, true), Vec2(80, 80));
    EXPECT_EQ(nodePos2WorldPos(node), Vec2(40, 60));
    // The way from the node's corner, (20, 10), is divided by its scaled size, (40, 20).
    EXPECT_EQ(worldPos2NodeAnchor(node, {60, 70}), Vec2(0.5f, 0.5f));
    EXPECT_EQ(worldPos2NodeAnchor(screen.scene->getChildren().back(), {10, 20}), Vec2(0, 0));
    EXPECT_EQ(contentVerts(node), std::vector<Vec2>({{40, 60}, {80, 60}, {80, 80}, {40, 80}}));
    EXPECT_EQ(posInVisibleSize(50, 100), Vec2(Screen::width / 2, Screen::height));

    adjustNodeAnchor(node, {0.5f, 0.5f});
    // The position moves along with the anchor, so the node's corners stay where they were.
    EXPECT_EQ(node->getPosition(), Vec2(50, 50));
    EXPECT_EQ(contentVerts(node).front(), Vec2(40, 60));

    parent->setVisible(false);
    EXPECT_TRUE(hasHiddenParents(node));
    // Only the nodes above count: the parent is hidden itself, but nothing over it is.
    EXPECT_FALSE(hasHiddenParents(parent));
}

TEST(Node, ChangesItsParentInMidMovement) {
    Screen screen;
    Node* const from = newNode(screen.scene, {}, {});
    Node* const to = newNode(screen.scene, {}, {60, 40});
    Node* const node = newNode(from, {}, {});
    node->setName("mover");
    node->setLocalZOrder(3);
    // The action must outlive the change of parent. The node then still reaches (10, 0), and it
    // keeps its name and order.
    node->runAction(MoveTo::create(1, {10, 0}));
    changeParentNode(node, to);
    EXPECT_EQ(to->getChildByName("mover"), node);
    EXPECT_EQ(node->getLocalZOrder(), 3);
    screen.show();
    screen.show(1);
    EXPECT_EQ(node->getPosition(), Vec2(10, 0));
    // Half of the new parent's size of 60 by 40.
    adjustNode2Center(node);
    EXPECT_EQ(node->getPosition(), Vec2(30, 20));
}

TEST(Node, CanBeOutlined) {
    Screen screen;
    Node* const node = newNode(screen.scene, {150, 100}, {100, 100});
    node->setAnchorPoint({0.5f, 0.5f});
    debugDrawLayer(node, ColorF::red, "old");
    // A second outline replaces the first, even under another name, so one child remains.
    debugDrawLayer(node, ColorF::green, "box");
    EXPECT_EQ(node->getChildrenCount(), 1u);
    EXPECT_TRUE(node->getChildByName("box"));
    screen.show();
    // The node reaches from (100, 50) to (200, 150). The first point lies on its edge and the
    // second is its middle, which is marked too. The third lies inside and stays black, since the
    // outline is not filled.
    EXPECT_EQ(screen.at(150, 50), Color3::green);
    EXPECT_EQ(screen.at(150, 100), Color3::green);
    EXPECT_EQ(screen.at(130, 100), Color3::black);
}

TEST(Touches, AreSwitchedOffAndOnForANode) {
    Screen screen;
    Node* const node = newNode(screen.scene, {100, 100}, {50, 50});
    int touches = 0;
    // Returns true for each touch, as the count has just become at least 1.
    const auto count = [&](Touch*, Event*) { return ++touches > 0; };
    addSingleTouchListener(node, count, nullptr, nullptr, nullptr, false);
    const auto touchesAt = [&](float x) {
        touches = 0;
        Finger().tap({x, 120});
        return touches;
    };
    setNodeUserEnable(node, false);
    // Switching off twice adds a single child, and one call to switch on would have to undo it.
    // The node covers x from 100 to 150, so a tap at 10 still gets through.
    setNodeUserEnable(node, false);
    EXPECT_EQ(node->getChildrenCount(), 1u);
    EXPECT_EQ(touchesAt(120), 0);
    EXPECT_EQ(touchesAt(10), 1);
    setNodeUserEnable(node, true);
    setNodeUserEnable(node, true);
    EXPECT_EQ(touchesAt(120), 1);
}

TEST(Touches, StopAtABarrier) {
    for (const bool insideOnly : {false, true}) {
        SCOPED_TRACE(insideOnly);
        Screen screen;
        std::string heard;
        // The comma operator appends the word first and then returns true.
        const auto below = [&](Touch*, Event*) { return heard += "below ", true; };
        addSingleTouchListener(screen.scene, below, nullptr, nullptr, nullptr, false);
        Node* const node = newNode(screen.scene, {100, 100}, {50, 50});
        // Although this returns false, `ended` is still called and the listener below hears
        // nothing: the barrier keeps the touch whatever the callback answers.
        const auto began = [&](Touch*, Event*) { return heard += "began ", false; };
        const auto ended = [&](Touch*, Event*) { heard += "ended "; };
        addSwallowTouchToNode(node, began, ended, insideOnly, nullptr);
        // The first tap is inside the node, the second outside. With `insideOnly` the second one
        // passes through to the listener below.
        Finger().tap({120, 120}).tap({10, 10});
        EXPECT_EQ(heard, insideOnly ? "began ended began below " : "began ended began ended ");
    }
}

TEST(Screens, ReplaceTheirPlaceholders) {
    Screen screen;
    Node* const frame = newNode(screen.scene, {}, {});
    Sprite* const sprite = Sprite::create();
    sprite->setPosition(30, 40);
    frame->addChild(sprite);
    ProgressTimer* const bar = qj::progress::createProgressBar(sprite, true);
    EXPECT_EQ(bar->getPosition(), Vec2(30, 40));
    EXPECT_EQ(bar->getBarChangeRate(), Vec2(0, 1));
    EXPECT_EQ(bar->getSprite(), sprite);

    Node* const place = newNode(frame, {50, 60}, {80, 30});
    place->setAnchorPoint({0.5f, 0});
    EditBox* const box = qj::other::createEditBox(place, "missing.png", nullptr, "name");
    // Bar and box have taken the places of the sprite and the node, in the same order.
    EXPECT_EQ(frame->getChildren().items(), std::vector<Node*>({bar, box}));
    // The anchor lies in the middle of the lower edge, so the left side is at 50 - 80 / 2 = 10.
    EXPECT_EQ(box->getBoundingBox(), Rect(10, 60, 80, 30));
    EXPECT_EQ(box->getText(), "name");

    ControlButton* const button = ControlButton::create();
    qj::button::unifyTitle(button, "Play", true);
    EXPECT_EQ(button->getTitleForState(Control::Disabled), "Play");
    EXPECT_EQ(button->getContentSize(), button->getTitleLabel()->getContentSize() * 1.2f);
}
