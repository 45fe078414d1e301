/*
 * Checks DrawNode by its pictures and by the number of vertices that reach the renderer. One test
 * draws the kinds of shapes side by side and compares the whole screen with the picture named
 * "shapes". The other fills a node with thousands of shapes, fades it, then clears it and gives it
 * shapes without area.
 */
#include "engine/drawing/DrawNode.h"

#include <algorithm>
#include <numbers>

#include "engine/drawing/Renderer.h"
#include "support/Screen.h"

using namespace engine;

TEST(DrawNode, DrawsEveryKindOfShape) {
    Screen screen;
    constexpr ColorF white{1, 1, 1, 1}, blue{0.2f, 0.4f, 1, 1}, glass{1, 0.8f, 0, 0.5f};
    auto* node = DrawNode::create(4);
    node->drawLine({10, 10}, {90, 40}, white);
    node->drawSegment({20, 70}, {80, 70}, 10, ColorF::green);
    node->drawDot({50, 120}, 25, ColorF::red);
    node->drawRect({110, 10}, {180, 60}, white);
    node->drawSolidRect({120, 20}, {170, 50}, blue);
    node->drawTriangle({110, 80}, {180, 80}, {145, 140}, ColorF::green);
    std::vector<Vec2> hexagon;
    // Six corners at distance 40 from (250, 60), each turned a further 60 degrees.
    for (int i = 0; i < 6; ++i)
        hexagon.push_back(Vec2(290, 60).rotated({250, 60}, float(i) * std::numbers::pi_v<float> / 3));
    node->drawPolygon(hexagon, glass, 8, glass);
    node->drawOutline({{200, 120}, {300, 120}, {210, 180}, {250, 220}}, white);
    screen.scene->addChild(node);
    screen.show();
    EXPECT_LOOKS_LIKE(screen, "shapes");
}

TEST(DrawNode, TakesAnyAmountAndStartsAnew) {
    Screen screen;
    auto* node = DrawNode::create();
    screen.scene->addChild(node);
    // As separate triangles these are 12000 * 6 = 72000 corners, more than a 16-bit index can
    // count.
    for (int i = 0; i < 12000; ++i) node->drawSolidRect({0, 0}, {1, 1}, ColorF::green);
    node->drawSolidRect({10, 10}, {20, 20}, ColorF::red);
    screen.show();
    EXPECT_EQ(screen.at(0, 0), Color3::green);
    EXPECT_EQ(screen.at(15, 15), Color3::red);
    // 51 of 255 is a fifth, so red 255 over black becomes 51.
    node->setOpacity(51);
    screen.show();
    EXPECT_EQ(screen.at(15, 15), (Color3{51, 0, 0}));

    node->clear();
    // Two points or none enclose no area. The count of 0 also shows that clear() dropped the
    // earlier shapes.
    node->drawSolidPolygon({{0, 0}, {50, 50}}, ColorF::red);
    node->drawPolygon({}, ColorF::red, 3, ColorF::red);
    screen.show();
    EXPECT_EQ(Director::getInstance()->getRenderer()->getVertices(), 0);
}
