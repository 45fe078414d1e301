/*
 * Draws ClippingNodes on a test screen and reads single pixels back to see where their content
 * shows. The helpers build filled rectangles that serve as stencil or as content, and clip() joins
 * the two into a node. The tests hang the result under the screen's scene, call show() to draw a
 * frame, and compare points inside and outside the stencil. A change to a node shows in the pixels
 * only after the next show().
 */
#include "engine/drawing/ClippingNode.h"

#include "engine/drawing/DrawNode.h"
#include "engine/drawing/RenderTexture.h"
#include "support/Screen.h"

using namespace engine;

namespace {

// The default colour has alpha 0, so a stencil made with it can clip only by its shape.
DrawNode* rectangle(Vec2 corner, Vec2 opposite, ColorF color = {1, 1, 1, 0}) {
    auto* node = DrawNode::create();
    node->drawSolidRect(corner, opposite, color);
    return node;
}

DrawNode* everywhere(ColorF color) {
    return rectangle({0, 0}, {Screen::width, Screen::height}, color);
}

ClippingNode* clip(Node* stencil, Node* content, bool inverted = false) {
    auto* node = ClippingNode::create(stencil);
    node->setInverted(inverted);
    node->addChild(content);
    return node;
}

}  // namespace

TEST(ClippingNode, ShowsChildrenWhereItsStencilDrawsWhateverTheColour) {
    Screen screen;
    ClippingNode* node = clip(rectangle({50, 50}, {100, 100}), everywhere(ColorF::green));
    node->getStencil()->setOpacity(0);
    screen.scene->addChild(node);
    screen.show();
    EXPECT_TRUE(node->getStencil()->isRunning());
    EXPECT_EQ(screen.at(75, 75), Color3::green);
    EXPECT_EQ(screen.at(25, 75), Color3::black);

    node->setInverted(true);
    screen.show();
    EXPECT_EQ(screen.at(75, 75), Color3::black);
    EXPECT_EQ(screen.at(25, 75), Color3::green);

    // An empty stencil covers nothing: inverted it lets all the content through, otherwise none.
    // Having no stencil at all is a third case, in which the content is not clipped.
    static_cast<DrawNode*>(node->getStencil())->clear();
    screen.show();
    EXPECT_EQ(screen.at(75, 75), Color3::green);
    node->setInverted(false);
    screen.show();
    EXPECT_EQ(screen.at(75, 75), Color3::black);
    node->setStencil(nullptr);
    screen.show();
    EXPECT_EQ(screen.at(75, 75), Color3::green);
}

TEST(ClippingNode, KeepsChildrenOfAnyGlobalZInside) {
    Screen screen;
    DrawNode* before = everywhere(ColorF::green);
    DrawNode* behind = everywhere(ColorF::red);
    // Global Z may reorder the two children, so green (5) covers red (-5) although red was added
    // later, but neither may leave the clip.
    before->setGlobalZOrder(5);
    behind->setGlobalZOrder(-5);
    ClippingNode* node = clip(rectangle({50, 50}, {100, 100}), before);
    node->addChild(behind);
    screen.scene->addChild(node);
    screen.show();
    EXPECT_EQ(screen.at(75, 75), Color3::green);
    EXPECT_EQ(screen.at(25, 75), Color3::black);
}

TEST(ClippingNode, NestsEightDeep) {
    Screen screen;
    // Each level leaves out 20 more points at the left, the ninth does not.
    Node* content = everywhere(ColorF::green);
    // The loop wraps from the inside out. Level 9 is the innermost clip, with its edge at x 180,
    // and level 1 the outermost. Eight levels cut up to 8 * 20 = 160, so 155 is black, and 165 is
    // green only because the ninth does not clip.
    for (int level = 9; level > 0; --level)
        content = clip(rectangle({float(level) * 20, 0}, {Screen::width, Screen::height}), content);
    screen.scene->addChild(content);
    // What follows is not clipped.
    screen.scene->addChild(rectangle({0, 0}, {10, 10}, ColorF::red));
    screen.show();
    EXPECT_EQ(screen.at(155, 100), Color3::black);
    EXPECT_EQ(screen.at(165, 100), Color3::green);
    EXPECT_EQ(screen.at(5, 5), Color3::red);
}

TEST(ClippingNode, MayBePartOfAStencil) {
    Screen screen;
    for (const bool inverted : {false, true}) {
        screen.scene->removeAllChildren();
        ClippingNode* stencil = clip(rectangle({50, 0}, {150, 200}), rectangle({100, 0}, {200, 200}));
        screen.scene->addChild(clip(stencil, everywhere(ColorF::green), inverted));
        screen.show();
        // The inner clip leaves x 100 to 150 of the stencil, where its two rectangles overlap. 125
        // lies within that; 75 and 175 lie in one rectangle only and count as outside.
        EXPECT_EQ(screen.at(125, 100) == Color3::green, !inverted);
        EXPECT_EQ(screen.at(75, 100) == Color3::green, inverted);
        EXPECT_EQ(screen.at(175, 100) == Color3::green, inverted);
    }
}
