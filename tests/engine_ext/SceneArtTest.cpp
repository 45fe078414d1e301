/*
 * Draws painted pictures through a clipping node, a matte, a sprite with its own shader and a
 * tiled polygon, all on one screen, and compares the result with the picture scene_art. The
 * helpers compute pixels and corners from formulas, so the scene comes out the same on each run.
 * Shader, material and triangle files are written before the node that names them is told to load
 * them.
 */
#include <cmath>

#include "engine/drawing/DrawNode.h"
#include "engine_ext/CustomMaterial.h"
#include "engine_ext/MatteNode.h"
#include "engine_ext/PolygonClippingNode.h"
#include "engine_ext/TiledPolygonSprite.h"
#include "engine_ext/TriangleFile.pb.h"
#include "platform/engine/drawing/Pictures.h"
#include "support/Screen.h"

using namespace engine;

namespace {

// Mixes each channel linearly and clamps the share, so callers may pass distances outside 0 to 1.
// Half way from 70 to 170 gives 120. Alpha is 255 whatever the two colours have.
Color4 blend(Color4 a, Color4 b, float share) {
    const auto channel = [share](uint8_t from, uint8_t to) {
        return static_cast<uint8_t>(std::lround(from + (to - from) * std::clamp(share, 0.0f, 1.0f)));
    };
    return {channel(a.r, b.r), channel(a.g, b.g), channel(a.b, b.b), 255};
}

// An evening sky with a sun and hills.
Texture* landscape() {
    return paintTexture(140, 100, [](int x, int y) {
        const auto fx = static_cast<float>(x), fy = static_cast<float>(y);
        Color4 color = blend({70, 60, 140, 255}, {255, 170, 90, 255}, fy / 80);
        const float sun = std::hypot(fx - 95, fy - 45);
        // Up to 14 pixels from its middle the share is clamped to 0 and the sun is full; from 15
        // on it is 1 and leaves the sky. The pixel between gives a soft rim.
        color = blend({255, 240, 180, 255}, color, sun - 14);
        // The hills come after the sky and the sun because each step overwrites the last. The
        // nearer, darker ones come last and cover the farther ones.
        if (fy > 70 + 12 * std::sin(fx / 16)) color = {60, 90, 90, 255};
        if (fy > 84 + 6 * std::sin(fx / 9 + 2)) color = {30, 50, 60, 255};
        return color;
    });
}

Sprite* picture(Vec2 place) {
    Sprite* const sprite = Sprite::create(landscape());
    sprite->setPosition(place);
    return sprite;
}

PolygonClippingNode::Corners star(Vec2 middle, float radius) {
    PolygonClippingNode::Corners corners;
    for (int i = 0; i < 10; ++i) {
        // Ten steps of a tenth of a full turn. Even corners reach the whole radius, odd ones 0.45
        // of it: 58 and 26.1 for the star below. With sine for x and cosine for y the first corner
        // points straight up.
        const float angle = static_cast<float>(i) * 0.6283185f, reach = i % 2 ? radius * 0.45f : radius;
        corners.emplace_back(middle.x + std::sin(angle) * reach, middle.y + std::cos(angle) * reach);
    }
    return corners;
}

}  // namespace

// The same landscape four times: cut to a star, fading away behind a mask, as a drop of water bends it, and
// below it a wall of bricks with a notch.
TEST(SceneArt, LooksLikeItsPicture) {
    Screen screen;
    screen.scene->addChild([] {
        // Added first, so that it lies behind the rest and shows wherever the star and the mask
        // take something away.
        auto* const ground = DrawNode::create();
        ground->drawSolidRect({0, 0}, {Screen::width, Screen::height}, {0.93f, 0.93f, 0.9f, 1});
        return ground;
    }());

    auto* const clipped = PolygonClippingNode::createWithData(star({80, 180}, 58), false, true);
    clipped->addChild(picture({80, 180}));
    screen.scene->addChild(clipped);

    MatteNode* const matte = MatteNode::create();
    matte->setContentSize({140, 100});
    matte->setPosition(240, 180);
    // Places inside the matte count from its own corner, so 70, 50 is the middle of its 140 by 100
    // points. The mask is put at the same place to cover the picture exactly.
    matte->addBackgroundNode(picture({70, 50}));
    matte->addMaskNode([] {
        Sprite* const mask = Sprite::create(paintTexture(140, 100, [](int x, int y) {
            // The distance is measured in half widths and half heights, which makes the fade an
            // ellipse that touches the edges. Alpha stays 255 up to half way out, is 127 at three
            // quarters and 0 at the edge.
            const float far = std::hypot(static_cast<float>(x - 70) / 70, static_cast<float>(y - 50) / 50);
            return Color4(Color3::white, static_cast<uint8_t>(255 * std::clamp(2 - 2 * far, 0.0f, 1.0f)))
                .premultiplied();
        }));
        mask->setPosition(70, 50);
        return mask;
    }());
    screen.scene->addChild(matte);

    writePackageFile("water.vert", GLProgram::vertexTextNoModelView);
    writePackageFile("water.frag", R"(
        varying BEST_PRECISION vec2 v_texCoord;
        uniform sampler2D picture;
        uniform float height;
        void main() {
            vec2 place = v_texCoord;
            place.x += height * sin(place.y * 25.0);
            gl_FragColor = texture2D(picture, place);
        })");
    writePackageFile("water.material", R"(material water { technique { pass {
        shader { vertexShader = water.vert
                 fragmentShader = water.frag
                 sampler picture { editorTexture = true } }
        editorUniforms { height = true }
        uniforms { height = 0 } } } })");
    Sprite* const wet = picture({80, 60});
    CustomMaterial::serveSprites();
    wet->setCustomMaterial("water.material");
    // The material file sets height to 0, which bends nothing, so the waves appear only if this
    // value reaches the shader. At 0.04 a row moves sideways by up to 4 percent of the width, and
    // 25 radians make about four waves from top to bottom.
    wet->getCustomMaterial()->setParamFloat("height", 0.04f);
    wet->setMaterialEnable(true);
    screen.scene->addChild(wet);

    PrototTriangle::TriangleInfo wall;
    // Seven corners as pairs of x and y. Corner 4 at 70, 50 is the bottom of the notch between
    // corners 5 and 3 on the upper edge.
    for (const float value : {0, 0, 140, 0, 140, 100, 90, 100, 70, 50, 50, 100, 0, 100})
        wall.add_vertexcoords(value);
    // Five triangles, all meeting in corner 4. None spans corners 3, 4 and 5, which leaves the
    // notch open.
    for (const int index : {0, 4, 6, 4, 5, 6, 0, 1, 4, 1, 2, 4, 2, 3, 4}) wall.add_vertexindex(index);
    writePackageFile("wall.tri", wall.SerializeAsString());
    auto* const bricks = TiledPolygonSprite::create();
    bricks->setPbvertsFile("wall.tri");
    bricks->setSpriteFrame(SpriteFrame::create(paintTexture(32, 32, [](int x, int y) {
        // Joints run along rows 0 and 16. The upright joint is at x = 0 in the upper course and at
        // x = 16 in the lower one, half a brick further, and the pattern continues without a seam
        // when the 32 pixels repeat.
        const bool joint = y % 16 == 0 || (x + (y < 16 ? 0 : 16)) % 32 == 0;
        return joint ? Color4(225, 215, 200, 255)
                     : blend({190, 85, 60, 255}, {150, 60, 45, 255}, float(y % 16) / 16);
    })));
    bricks->setPosition(170, 10);
    screen.scene->addChild(bricks);

    screen.show();
    EXPECT_LOOKS_LIKE(screen, "scene_art");
}
