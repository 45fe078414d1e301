/*
 * Checks where nodes end up, how they look and how they are ordered, on small trees that never
 * enter a scene and need no frames. The expected numbers follow from position, anchor, scale,
 * rotation and skew, taken through the chain of parents. Colour and opacity go down the same
 * chain, but only through nodes that cascade.
 */
#include <gtest/gtest.h>

#include <memory>

#include "engine/events/Touch.h"
#include "engine/scene/Layer.h"
#include "engine/scene/Node.h"

using namespace engine;

namespace {

void expectNear(Vec2 a, Vec2 b) {
    EXPECT_NEAR(a.x, b.x, 1e-3);
    EXPECT_NEAR(a.y, b.y, 1e-3);
}

}  // namespace

TEST(NodePlace, TurnsAndScalesAboutItsAnchor) {
    Node* node = Node::create();
    node->setContentSize({100, 50});
    node->setAnchorPoint({0.5f, 0.5f});
    node->setPosition(200, 100);
    node->setScale(2);
    node->setRotation(90);
    const Rect box = node->getBoundingBox();
    // The anchor (50, 25) stays at (200, 100). Doubled and turned, the box is 100 by 200, so it
    // starts at 200 - 50 and 100 - 100. The right edge's middle, 50 from the anchor, goes 100
    // straight down: positive angles turn clockwise.
    expectNear(box.origin, {150, 0});
    expectNear({box.size.width, box.size.height}, {100, 200});
    expectNear(node->getNodeToParentTransform().transformPoint(Vec2(100, 25)), {200, 0});

    // The tilted transform and the quaternion give the same turn.
    node->setScale(1);
    node->setRotation3D({20, 30, 40});
    Vec3 scale, translation;
    Quaternion turn;
    node->getNodeToParentTransform().decompose(scale, turn, translation);
    const Quaternion same = node->getRotationQuaternion();
    // A quaternion and its negative are the same turn, so only the size of the dot product counts;
    // it is 1 for equal turns.
    EXPECT_NEAR(std::abs(turn.x * same.x + turn.y * same.y + turn.z * same.z + turn.w * same.w), 1, 1e-5);
}

TEST(NodePlace, IgnoringTheAnchorPlacesTheLowerLeftCorner) {
    Layer* layer = Layer::create();
    layer->setContentSize({640, 1136});
    layer->setScale(0.5f);
    // The unscaled corner lies at the origin, but scaling still goes about the centre (320, 568):
    // halved, the corner moves to 320 - 160 and 568 - 284.
    expectNear(layer->convertToWorldSpace({}), {160, 284});
}

TEST(NodePlace, ConvertsThroughTheWholeChain) {
    Node* root = Node::create();
    Node* child = Node::create();
    root->addChild(child);
    child->setContentSize({10, 10});
    child->setAnchorPoint({1, 1});
    root->setPosition(5, 0);
    root->setSkewX(45);
    child->setPosition(20, 30);
    // The skew of 45 degrees adds the height, 30, to x.
    expectNear(child->convertToWorldSpaceAR({}), {5 + 20 + 30, 30});
    expectNear(child->convertToNodeSpace(child->convertToWorldSpace({3, 4})), {3, 4});
    root->setScale(0);
    // A scale of 0 has no inverse, yet the answer is a far negative number; NaN would fail this
    // comparison.
    EXPECT_LT(child->convertToNodeSpace({0, 0}).x, -1e8f);
}

TEST(NodeLook, ShownValuesPassDownWhileCascading) {
    Node* parent = Node::create();
    Node* child = Node::create();
    Node* grandchild = Node::create();
    parent->addChild(child);
    child->addChild(grandchild);
    parent->setCascadeOpacityEnabled(true);
    parent->setOpacity(128);
    child->setOpacity(384);
    // Opacity wraps at 256, so 384 is kept as 128. Shown under the parent's 128 it is 128 * 128 /
    // 255, or 64. The grandchild stays at 255 until child cascades too.
    EXPECT_EQ(child->getOpacity(), 128);
    EXPECT_EQ(child->getDisplayedOpacity(), 64);
    EXPECT_EQ(grandchild->getDisplayedOpacity(), 255);
    child->setCascadeOpacityEnabled(true);
    EXPECT_EQ(grandchild->getDisplayedOpacity(), 64);

    parent->setCascadeColorEnabled(true);
    parent->setColor({51, 255, 0});
    EXPECT_EQ(child->getDisplayedColor(), (Color3{51, 255, 0}));

    const RefPtr<Node> kept(child);
    child->removeFromParent();
    EXPECT_EQ(child->getDisplayedOpacity(), 128);
    EXPECT_EQ(child->getDisplayedColor(), Color3::white);

    auto faded = std::make_unique<Node>();
    faded->setCascadeOpacityEnabled(true);
    faded->addChild(child);
    faded->setOpacity(0);
    // A parent's death must lift its opacity of 0 from the child just as a removal does.
    faded.reset();
    EXPECT_EQ(child->getDisplayedOpacity(), 128);
}

TEST(NodeTree, OnlySortingRearrangesTheChildren) {
    Node* parent = Node::create();
    Node* a = Node::create();
    Node* b = Node::create();
    Node* c = Node::create();
    parent->addChild(a, 5, "same");
    parent->addChild(b, INT32_MIN, "same");
    parent->addChild(c, 5, 7);
    a->setLocalZOrder(6);
    a->setLocalZOrder(5);
    EXPECT_EQ(parent->getChildren().front(), a);
    EXPECT_EQ(parent->getChildByName("same"), a);
    parent->sortAllChildren();
    // The lowest int comes first, and a stays ahead of c at equal order despite its detour to 6.
    // Searching by name takes the first match in the list, so the answer changes with the sorting.
    EXPECT_EQ(parent->getChildren().items(), (std::vector<Node*>{b, a, c}));
    EXPECT_EQ(parent->getChildByName("same"), b);
    EXPECT_EQ(parent->getChildByTag(7), c);
    EXPECT_EQ(parent->getChildByTag(8), nullptr);

    // Refused: a child of another, nothing, itself.
    Node* other = Node::create();
    for (Node* child : {a, static_cast<Node*>(nullptr), other}) other->addChild(child);
    EXPECT_EQ(other->getChildrenCount(), 0u);

    std::string walked;
    parent->forEachDescendant([&](Node* node) {
        walked += node == b ? 'b' : 'a';
        return node == a;
    });
    // Returning true at a ends the walk before c, which would have added a second 'a'.
    EXPECT_EQ(walked, "ba");
}
