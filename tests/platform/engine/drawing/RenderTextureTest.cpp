/*
 * Draws nodes into textures and checks the alpha and colours that arrive there, and that the scene
 * outside stays as it was. picture() does the whole round: it opens a target, visits the node,
 * closes the target and renders at once. Most results are read straight from the texture. Mirror
 * calls picture() from within its own draw(), so a texture is rendered while the scene is still
 * being visited.
 */
#include "engine/drawing/RenderTexture.h"

#include "engine/drawing/ClippingNode.h"
#include "engine/drawing/DrawNode.h"
#include "engine/drawing/Renderer.h"
#include "engine/scene/ColorLayer.h"
#include "support/Pixel.h"
#include "support/Screen.h"

using namespace engine;

namespace {

// Fetched before main() runs, so the Director must keep this same renderer for all the tests.
Renderer* const renderer = Director::getInstance()->getRenderer();

Texture* picture(Node* node, int width, int height, PixelFormat format = PixelFormat::RGBA8888) {
    auto* target = RenderTexture::create(width, height, format);
    target->begin();
    node->visit(renderer, Director::getInstance()->getMatrix(), Node::flagTransformChanged);
    target->end();
    // Visiting only queues commands. They have to run now, because the caller reads the texture
    // right away.
    renderer->render();
    return target->getSprite()->getTexture();
}

DrawNode* rectangle(Vec2 corner, Vec2 opposite, ColorF color) {
    auto* node = DrawNode::create();
    node->drawSolidRect(corner, opposite, color);
    return node;
}

// Shows a picture of another node, taken while the scene is being visited.
struct Mirror : Node {
    // The shown node and the sprite are not children of the mirror, so these references keep them
    // alive.
    RefPtr<Node> shown;
    RefPtr<Sprite> sprite = Sprite::create();

    void draw(Renderer* renderer, const Mat4& transform, uint32_t flags) override {
        sprite->init(picture(shown, 50, 50));
        // GL stores a render target from the bottom row up, while a sprite expects the top row
        // first.
        sprite->setFlippedY(true);
        sprite->setAnchorPoint({0, 0});
        sprite->visit(renderer, transform, flags);
    }
};

}  // namespace

TEST(RenderTexture, KeepsTheOpacityOfALayer) {
    const Screen screen;
    auto* layer = ColorLayer::create(Color4(0, 0, 0, 232), 10, 10);
    EXPECT_EQ(pixelOf(picture(layer, 10, 10), 5, 5), Color4(0, 0, 0, 232));
    // Four bits hold only 16 steps: 232 * 15 / 255 is about 13.6, rounded to 14, and 14 * 17 =
    // 238.
    EXPECT_EQ(pixelOf(picture(layer, 10, 10, PixelFormat::RGBA4444), 5, 5), Color4(0, 0, 0, 238));
}

TEST(RenderTexture, CutsHolesThroughNestedClips) {
    const Screen screen;
    auto* hole = ClippingNode::create(rectangle({20, 20}, {40, 40}, {1, 1, 1, 0}));
    hole->setInverted(true);
    hole->addChild(ColorLayer::create(Color4::black, 100, 100));
    auto* outer = ClippingNode::create(rectangle({0, 0}, {60, 60}, {1, 1, 1, 0}));
    outer->addChild(hole);
    const Texture* texture = picture(outer, 100, 100);
    // The three points lie in the hole, between the hole and the outer clip's edge at 60, and
    // beyond that edge.
    EXPECT_EQ(pixelOf(texture, 30, 30).a, 0);
    EXPECT_EQ(pixelOf(texture, 50, 30).a, 255);
    EXPECT_EQ(pixelOf(texture, 80, 30).a, 0);
}

TEST(RenderTexture, LeavesTheSceneAroundItAlone) {
    Screen screen;
    auto* mirror = createObject<Mirror>();
    mirror->shown = rectangle({0, 0}, {50, 25}, ColorF::green);
    mirror->setPosition(25, 0);
    auto* clip = ClippingNode::create(rectangle({0, 0}, {100, 40}, {1, 1, 1, 0}));
    clip->addChild(rectangle({0, 0}, {50, 50}, ColorF::red));
    // Only the lower 25 rows of the mirror's 50 x 50 picture are painted, so it shows green from x
    // 25 to 75 and is clear above. At (40, 30) the red behind it must still be there. The blue
    // added after it must cover it from x 50 on and still obey the clip at y 40, as (60, 45)
    // shows.
    clip->addChild(mirror);
    clip->addChild(rectangle({50, 0}, {100, 50}, {0, 0, 1, 1}));
    screen.scene->addChild(clip);
    screen.show();
    EXPECT_EQ(screen.at(10, 10), Color3::red);
    EXPECT_EQ(screen.at(40, 10), Color3::green);
    EXPECT_EQ(screen.at(40, 30), Color3::red);
    EXPECT_EQ(screen.at(60, 10), (Color3{0, 0, 255}));
    EXPECT_EQ(screen.at(60, 45), Color3::black);
}

TEST(RenderTexture, HasNoSideBelowOne) {
    const Screen screen;
    // A side of zero or less is raised to 1, so a target still comes out.
    auto* target = RenderTexture::create(0, -5);
    ASSERT_TRUE(target);
    EXPECT_EQ(target->getSprite()->getContentSize(), Size(1, 1));
    EXPECT_TRUE(target->getSprite()->getTexture()->hasPremultipliedAlpha());
}
