// One scene in which sprites, stretched pictures, clips and render textures lie over one another.

#include "Pictures.h"
#include "engine/drawing/ClippingNode.h"
#include "engine/drawing/DrawNode.h"
#include "engine/drawing/NineSliceSprite.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/drawing/Renderer.h"
#include "engine/scene/ColorLayer.h"
#include "support/Screen.h"

using namespace engine;

namespace {

// A tile with a light edge at its top and left and round, transparent corners.
SpriteFrame* tile() {
    // One frame serves every tile; the static reference keeps it alive between calls.
    static const RefPtr<SpriteFrame> frame = SpriteFrame::create(paintTexture(32, 32, [](int x, int y) {
        // dx and dy measure how far a pixel lies beyond 8 from the centre. At x = 0 dx is 7.5, and
        // 56.25 exceeds 56, so the outermost ring of pixels is transparent too.
        const float dx = std::max(0.0f, std::abs(float(x) - 15.5f) - 8),
                    dy = std::max(0.0f, std::abs(float(y) - 15.5f) - 8);
        if (dx * dx + dy * dy > 56) return Color4();
        return x < 5 || y < 5 ? Color4::white : Color4(200, 200, 200, 255);
    }));
    return frame;
}

// Returns the node in its own type, so that calls such as setPreferredSize can follow.
template <class Kind>
Kind* add(Node* parent, Kind* node, Vec2 place, Color3 color = Color3::white) {
    node->setPosition(place);
    node->setColor(color);
    parent->addChild(node);
    return node;
}

}  // namespace

TEST(Stage, LooksAsComposed) {
    Screen screen;
    screen.scene->addChild(ColorLayer::create(Color4(30, 40, 90, 255), Screen::width, Screen::height));

    add(screen.scene, Sprite::create(tile()), {40, 200}, {255, 120, 80});
    add(screen.scene, Sprite::create(tile()), {100, 200}, {120, 220, 120})->setRotation(30);
    // The negative scale mirrors the tile, which puts its light left edge on the right.
    add(screen.scene, Sprite::create(tile()), {160, 200})->setScale(-1.5f, 1);
    add(screen.scene, Sprite::create(tile()), {220, 200})->setOpacity(100);
    add(screen.scene, Sprite::create(tile()), {280, 200}, {90, 90, 30})->setBlendFunc(BlendFunc::additive);

    add(screen.scene, NineSliceSprite::create(tile()), {80, 120}, {255, 220, 120})
        ->setPreferredSize({130, 50});

    auto* window = DrawNode::create();
    window->drawDot({0, 0}, 40, {1, 1, 1, 1});
    auto* clip = add(screen.scene, ClippingNode::create(window), {220, 110});
    // Three by three tiles, 34 apart, leave gaps of 2. The outer ones reach 34 + 16 = 50 from the
    // middle and are cut by the dot of radius 40.
    for (int i = 0; i < 9; ++i)
        add(clip, Sprite::create(tile()), {float(i % 3 - 1) * 34, float(i / 3 - 1) * 34}, {160, 200, 255});

    // A copy of the clipped tiles, small and upright.
    auto* copy = RenderTexture::create(Screen::width, Screen::height);
    copy->begin();
    // The clip is visited by hand between begin and end, so it lands in the copy and is drawn
    // again with the scene.
    clip->visit(Director::getInstance()->getRenderer(), Mat4(), Node::flagTransformChanged);
    copy->end();
    auto* shown = add(screen.scene, copy->getSprite(), {60, 40});
    // The texture holds the drawing upside down, hence the flip.
    shown->setFlippedY(true);
    shown->setScale(0.4f);

    screen.show();
    EXPECT_LOOKS_LIKE(screen, "stage");
}
