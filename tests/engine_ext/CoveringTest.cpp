// Nodes that show only a part of what is below them.

#include <cmath>

#include "engine/drawing/DrawNode.h"
#include "engine_ext/MatteNode.h"
#include "engine_ext/PolygonClippingNode.h"
#include "platform/engine/drawing/Pictures.h"
#include "support/Screen.h"

using namespace engine;

namespace {

DrawNode* rectangle(Vec2 corner, Vec2 opposite, ColorF color = ColorF::green) {
    auto* const node = DrawNode::create();
    node->drawSolidRect(corner, opposite, color);
    return node;
}

// What shows of a green screen at (20, 20), (80, 20) and (200, 20).
std::string shownThrough(PolygonClippingNode* node, Screen& screen) {
    // The cases share one screen, so the node of the case before has to go first.
    screen.scene->removeAllChildren();
    node->addChild(rectangle({0, 0}, {Screen::width, Screen::height}));
    screen.scene->addChild(node);
    screen.show();
    std::string places;
    for (const int x : {20, 80, 200}) places += screen.at(x, 20) == Color3::green ? '#' : '.';
    return places;
}

}  // namespace

TEST(PolygonClippingNode, CutsToItsPolygon) {
    Screen screen;
    // A U whose gap runs from x 40 to 60 above y 40. The points looked at lie at y 20, below the
    // gap, so 20 and 80 both show and 200 is outside.
    const PolygonClippingNode::Corners hollow = {{0, 0},   {100, 0}, {100, 100}, {60, 100},
                                                 {60, 40}, {40, 40}, {40, 100},  {0, 100}};
    // The last corner repeats the first. The square ends at x 50, so it shows only the first
    // point, "#..", and the same square inverted gives ".##".
    const PolygonClippingNode::Corners left = {{0, 0}, {50, 0}, {50, 50}, {0, 50}, {0, 0}};
    const PolygonClippingNode::Corners clockwise(left.rbegin(), left.rend());
    const struct {
        PolygonClippingNode::Corners corners;
        bool close, inverted;
        const char* shown;
    } cases[] = {
        {hollow, false, false, "##."},
        {left, true, false, "#.."},
        {left, false, false, "#.."},
        {clockwise, true, true, ".##"},
        {{{0, 0}, {9, 9}}, false, false, "..."},
        {{}, true, true, "###"},
    };
    // Two corners enclose nothing and show nothing; without corners the inverted node shows
    // everything.
    for (const auto& c : cases) {
        auto* const node = PolygonClippingNode::createWithData(c.corners, c.close, false);
        node->setInverted(c.inverted);
        EXPECT_EQ(node->isInverted(), c.inverted);
        EXPECT_EQ(shownThrough(node, screen), c.shown);
    }
}

TEST(PolygonClippingNode, ReadsItsFile) {
    Screen screen;
    // Left open so that a case can add its keys and the brace. The last case adds neither and,
    // like a file without `close` or with a corner of one number, must show nothing.
    const std::string corners = R"("verts": [[0, 0, 7], [50, 0], [50, 50], [0, 50], [100, 0]])";
    const struct {
        std::string text;
        const char* shown;
    } cases[] = {
        {"{" + corners + R"(, "close": true, "clockwise": false})", "#.."},
        {"{" + corners + R"(, "close": true, "clockwise": true})", "#.."},
        {R"({"verts": [], "close": true, "clockwise": true})", "..."},
        {"{" + corners + R"(, "clockwise": false})", "..."},
        {R"({"verts": [[0, 0], [50], [0, 50]], "close": false, "clockwise": false})", "..."},
        {"{" + corners, "..."},
    };
    for (const auto& [text, shown] : cases) {
        writePackageFile("cut.json", text);
        EXPECT_EQ(shownThrough(PolygonClippingNode::createWithFile("cut.json"), screen), shown) << text;
    }
    // A missing file still gives a node that remembers the name. Corners set by hand take its
    // place, so the name is cleared.
    auto* const node = PolygonClippingNode::createWithFile("missing.json");
    EXPECT_EQ(node->getPolygonFile(), "missing.json");
    node->setPolygonVerts({{0, 0}, {50, 0}, {50, 50}});
    EXPECT_EQ(node->getPolygonFile(), "");
    EXPECT_EQ(shownThrough(node, screen), "#..");
}

TEST(PolygonClippingNode, DrawsItsOutlineOnRequest) {
    Screen screen;
    auto* const node = PolygonClippingNode::create();
    // Asked for before there are corners, the outline must appear once they are set. Its lower
    // edge passes (50, 10), while (50, 50) lies inside and stays black.
    node->setDebugVertsEnabled(true);
    node->setPolygonVerts({{10, 10}, {100, 10}, {100, 100}, {10, 100}});
    screen.scene->addChild(node);
    screen.show();
    EXPECT_EQ(screen.at(50, 10), Color3::red);
    EXPECT_EQ(screen.at(50, 50), Color3::black);
    node->setDebugVertsEnabled(false);
    screen.show();
    EXPECT_EQ(screen.at(50, 10), Color3::black);
    EXPECT_TRUE(node->getChildren().empty());
}

TEST(MatteNode, ShowsAsMuchAsItsMaskTells) {
    using enum MatteNode::AlgorithmType;
    Screen screen;
    MatteNode* const matte = MatteNode::create();
    EXPECT_EQ(matte->getContentSize(), Size(100, 100));
    matte->setPosition(100, 100);
    // The matte is 100 wide around (100, 100), so it starts at 50 on the screen. The mask covers
    // its left half: x 75 lies under red, x 125 where the mask is empty.
    matte->addBackgroundNode(rectangle({0, 0}, {100, 100}, {0, 1, 0, 0.5f}));
    matte->addMaskNode(rectangle({0, 0}, {50, 100}, {1, 0, 0, 1}));
    screen.scene->addChild(rectangle({0, 0}, {Screen::width, Screen::height}, {0, 0, 1, 1}));
    screen.scene->addChild(matte);
    const struct {
        MatteNode::AlgorithmType type;
        int left, right;  // how green it is where the mask is red and where it is empty
    } cases[] = {
        {Alpha, 128, 0},
        {InvertedAlpha, 0, 128},
        {Luma, 38, 0},
        {InvertedLuma, 89, 128},
        {MatteNode::AlgorithmType(4), 0, 0},
    };
    // The background is half opaque, which makes 255 * 0.5 = 128 at most. Red counts for about 0.3
    // in brightness: Luma leaves 127.5 * 0.3 = 38 and InvertedLuma 127.5 * 0.7 = 89. The blue
    // behind loses what green gains. A type outside the four shows nothing.
    for (const auto& [type, left, right] : cases) {
        matte->setAlgorithmType(type);
        screen.show();
        EXPECT_NEAR(screen.at(75, 100).g, left, 1) << int(type);
        EXPECT_NEAR(screen.at(125, 100).g, right, 1) << int(type);
        EXPECT_NEAR(screen.at(75, 100).b, 255 - left, 2) << int(type);
    }
    EXPECT_EQ(screen.at(40, 100), (Color3{0, 0, 255}));

    matte->setAlgorithmType(InvertedAlpha);
    matte->setCascadeOpacityEnabled(true);  // as in scene files
    // 51 of 255 is a fifth, so 128 becomes 26. If the fade also thinned the mask, the inverted
    // matte would let 0.8 of the background through at x 75.
    matte->setOpacity(51);
    screen.show();
    EXPECT_EQ(screen.at(75, 100).g, 0) << "what is hidden does not shine through a fade";
    EXPECT_NEAR(screen.at(125, 100).g, 26, 1);
    matte->setOpacity(255);
    // The matte now runs from 70 to 130, so 125 is inside it and 135 is cut off.
    matte->setContentSize({60, 60});
    screen.show();
    EXPECT_NEAR(screen.at(125, 100).g, 128, 1);
    EXPECT_EQ(screen.at(135, 100).g, 0);
    matte->setContentSize({0, 60});
    screen.show();
    EXPECT_EQ(screen.at(125, 100).g, 0);
}

TEST(MatteNode, TakesTwoLayersOnly) {
    Screen screen;
    MatteNode* const matte = MatteNode::createFromLumora();
    screen.scene->addChild(matte);
    matte->setPosition(50, 50);
    Node* const refused = Node::create();
    // A plain node is turned away as a layer, yet it is given the size of the matte.
    matte->addChild(refused);
    EXPECT_TRUE(matte->getChildren().empty());
    EXPECT_EQ(refused->getContentSize(), matte->getContentSize());

    auto* const first = MatteRenderNode::create();
    first->addChild(rectangle({0, 0}, {100, 100}));
    matte->addChild(first);
    screen.show();
    EXPECT_EQ(screen.at(50, 50), Color3::black) << "the mask is missing";
    auto* const second = MatteRenderNode::create();
    second->addChild(rectangle({0, 0}, {100, 100}));
    matte->addChild(second);
    matte->addChild(MatteRenderNode::create());
    EXPECT_EQ(matte->getChildrenCount(), 2u);
    screen.show();
    EXPECT_EQ(screen.at(50, 50), Color3::green);

    // A layer may be replaced.
    matte->removeChild(first);
    screen.show();
    EXPECT_EQ(screen.at(50, 50), Color3::black);
    // The first layer was the background, and the new one takes that place though it comes after
    // the mask; otherwise the green of the mask would show instead of red.
    auto* const other = MatteRenderNode::create();
    other->addChild(rectangle({0, 0}, {100, 100}, ColorF::red));
    matte->addChild(other);
    screen.show();
    EXPECT_EQ(screen.at(50, 50), Color3::red);
}
