/*
 * Checks the operations that CompoBasic and CompoNode carry out on the node that owns them. Some
 * reach through the whole tree below, such as opacity, pausing and the grey look. Others place or
 * scale: children over slots, a node within a width or on the screen. Both components can spread
 * children, but they count them differently, so the same slots give different places.
 */
#include "ui/compo/NodeOperations.h"

#include "engine/drawing/DrawNode.h"
#include "engine/drawing/Sprite.h"
#include "engine/particles/ParticleSystem.h"
#include "platform/engine/Stage.h"
#include "platform/engine/drawing/Pictures.h"
#include "support/Screen.h"
#include "ui/compo/CompoBasic.h"
#include "ui/compo/CompoNode.h"

using namespace engine;

namespace {

// Grandparent, parent and child, each with the next as its only child.
struct Family {
    Scene* scene = newScene();
    Node* top = Node::create();
    Node* middle = Node::create();
    ParticleSystemQuad* bottom = ParticleSystemQuad::createWithTotalParticles(1);
    // The pointers do not own the nodes. Once linked, each node is held by its parent and all of
    // them by the scene.
    Family() {
        scene->addChild(top);
        top->addChild(middle);
        middle->addChild(bottom);
    }
};

std::vector<float> spread(auto* component, const std::vector<int>& slots) {
    const auto& children = component->getOwner()->getChildren();
    // Places every child at -1 first, so that a -1 in the result means the child was left alone.
    for (Node* child : children) child->setPosition(-1, 0);
    component->unifyChildrenGapX(slots);
    std::vector<float> places;
    for (const Node* child : children) places.push_back(child->getPositionX());
    return places;
}

}  // namespace

TEST(NodeOperations, AComponentIsMadeOnceANode) {
    const RefPtr<Node> node(Node::create());
    EXPECT_EQ(CompoNode::GetFrom(node), nullptr);
    auto* const component = CompoNode::GetOrCreateFrom(node);
    EXPECT_EQ(CompoNode::GetOrCreateFrom(node), component);
    EXPECT_EQ(CompoNode::create(node), component);
    // The name under which the node keeps the component is the class name with an underscore
    // added.
    EXPECT_EQ(node->getComponent("CompoNode_"), component);
    CompoNode::RemoveFrom(node);
    EXPECT_EQ(CompoNode::GetFrom(node), nullptr);
    // An object that is not a node gets no component.
    EXPECT_EQ(CompoNode::GetOrCreateFrom(TouchListener::create()), nullptr);
}

TEST(NodeOperations, SettingsReachTheWholeTree) {
    Family family;
    auto* const component = CompoBasic::GetOrCreateFrom(family.top);
    // The value is cut to one byte and not capped at 255: 300 - 256 = 44.
    component->setOpacity(300);
    component->setGlobalZOrder(-3);
    component->setParticleRecurvely(ParticleEmitter::Mode::Radius, ParticleEmitter::PositionType::Grouped);
    for (const Node* node : {family.top, family.middle, static_cast<Node*>(family.bottom)}) {
        EXPECT_EQ(node->getOpacity(), 44);
        EXPECT_EQ(node->getGlobalZOrder(), -3);
    }
    EXPECT_EQ(family.bottom->emitterMode, ParticleEmitter::Mode::Radius);
    EXPECT_EQ(family.bottom->positionType, ParticleEmitter::PositionType::Grouped);

    // A listed node below the owner is left running, but its children are still paused. The owner
    // itself is paused even though it is listed.
    component->pauseTree({family.top, family.middle});
    EXPECT_TRUE(family.top->isPaused());
    EXPECT_FALSE(family.middle->isPaused());
    EXPECT_TRUE(family.bottom->isPaused());
}

TEST(NodeOperations, ChildrenAreSpreadOverSlots) {
    const RefPtr<Node> row(Node::create());
    row->setContentSize({300, 80});
    for (Node* child : {Node::create(), static_cast<Node*>(DrawNode::create()), Node::create()})
        row->addChild(child);
    auto* const basic = CompoBasic::GetOrCreateFrom(row);
    auto* const node = CompoNode::GetOrCreateFrom(row);
    using Places = std::vector<float>;
    // Three slots of 100 have their middles at 50, 150 and 250. The 0 leaves the second slot
    // empty, and the DrawNode is passed over without using one up, so the third child goes to 250.
    EXPECT_EQ(spread(basic, {1, 0, 1}), Places({50, -1, 250}));
    // Here the DrawNode is not moved either, but the child after it gets no place.
    EXPECT_EQ(spread(node, {1, 0, 1}), Places({50, -1, -1}));
    // Five slots of 60 have their middles at 30, 90 and so on. The two children that count take
    // the first two.
    EXPECT_EQ(spread(basic, {1, 1, 1, 1, 1}), Places({30, -1, 90}));
    EXPECT_EQ(spread(basic, {}), Places({-1, -1, -1}));

    basic->unifyChildrenPosY();
    // Half the row's height of 80; the DrawNode again keeps its place.
    EXPECT_EQ(row->getChildren()[0]->getPositionY(), 40);
    EXPECT_EQ(row->getChildren()[1]->getPositionY(), 0);
}

TEST(NodeOperations, ANodeIsNotWiderThanAllowed) {
    struct Case {
        float width;
        int allowed;
        float scale;
    };
    // The width is cut to a whole number first: 250.7 becomes 250 and the scale 200 / 250 = 0.8,
    // while 200.9 becomes 200 and needs no scaling.
    for (const Case& c : {Case{250.7f, 200, 0.8f}, Case{200.9f, 200, 1}, Case{100, 100, 1}}) {
        const RefPtr<Node> node(Node::create());
        node->setContentSize({c.width, 10});
        CompoNode::GetOrCreateFrom(node)->setMaxWidthByScale(c.allowed);
        EXPECT_FLOAT_EQ(node->getScale(), c.scale);
    }
}

TEST(NodeOperations, RelativesAreFound) {
    Family family;
    Node* const sibling = Node::create();
    family.middle->addChild(sibling);
    auto* const component = CompoNode::GetOrCreateFrom(family.bottom);
    // From the nearest parent up to the scene.
    EXPECT_EQ(component->getParents(), NodeOperations::Nodes({family.middle, family.top, family.scene}));
    // The list covers the tree under the scene, not just what is below the owner. Children come
    // before their parents, and the scene is left out.
    EXPECT_EQ(component->getChilds(),
              NodeOperations::Nodes({family.bottom, sibling, family.middle, family.top}));
    // A node counts as its own ancestor here.
    EXPECT_TRUE(component->isAncestor(family.bottom));
    EXPECT_TRUE(component->isAncestor(family.scene));
    EXPECT_FALSE(component->isAncestor(sibling));
    EXPECT_TRUE(component->_hasVisibleParents());
    // One hidden node further up is enough, even if the direct parent is visible.
    family.top->setVisible(false);
    EXPECT_FALSE(component->_hasVisibleParents());
}

TEST(NodeOperations, ANodeIsKeptOnTheScreen) {
    struct Case {
        Vec2 place;  // of a box of 100 × 50
        Vec2 offset;
    };
    // On a screen of 200 × 100 the third box would reach 120 + 100 = 220 and 60 + 50 = 110, so it
    // goes back by 20 and 10.
    for (const Case& c : {Case{{10, 10}, {0, 0}}, Case{{-20, 10}, {20, 0}}, Case{{120, 60}, {-20, -10}}}) {
        const RefPtr<Node> parent(Node::create());
        // Moves the parent off the origin, so that mixing up screen and parent coordinates would
        // show.
        parent->setPosition(5, 5);
        Node* const node = Node::create();
        node->setContentSize({100, 50});
        node->setPosition(c.place - Vec2(5, 5));
        parent->addChild(node);
        Vec2 offset, position;
        CompoBasic::GetOrCreateFrom(node)->getFitScreenOffset(offset, position, {200, 100});
        EXPECT_EQ(offset, c.offset);
        // The position is the middle of the moved box in the parent's coordinates. For the third
        // case that is 120 + 50 - 20 - 5 = 145 and 60 + 25 - 10 - 5 = 70.
        EXPECT_EQ(position, c.place + Vec2(50, 25) + c.offset - Vec2(5, 5));
    }
}

TEST(NodeOperations, ATreeTurnsGreyAndBack) {
    Screen screen;
    Sprite* const sprite =
        Sprite::create(paintTexture(8, 8, [](int, int) { return Color4(200, 100, 0, 255); }));
    sprite->setPosition(20, 20);
    screen.scene->addChild(sprite);
    auto* const component = CompoBasic::GetOrCreateFrom(screen.scene);
    // Set on the scene, it reaches the sprite below. The pixel can be read only after the scene
    // has been drawn again.
    component->setGreyProgrameStateTree();
    screen.show();
    EXPECT_EQ(screen.at(20, 20), (Color3{144, 144, 144}));  // 200 × 0.7126 + 100 × 0.0152
    component->resetProgrameStateTree();
    screen.show();
    EXPECT_EQ(screen.at(20, 20), (Color3{200, 100, 0}));
}
