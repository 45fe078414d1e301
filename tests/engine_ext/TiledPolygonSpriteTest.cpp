/*
 * Checks a sprite that fills a shape of triangles with repeats of one picture. Ground puts such a
 * sprite on a screen and reads it back as eight letters, one for each quarter of two tiles side by
 * side; the tests change the shape file, the picture or the material and compare the letters. The
 * shape hangs down from the sprite's position, so at 100, 150 it covers x from 100 to 200 and y
 * from 100 to 150.
 */
#include "engine_ext/TiledPolygonSprite.h"

#include "engine/drawing/GLProgramCache.h"
#include "engine_ext/CustomMaterial.h"
#include "engine_ext/TriangleFile.pb.h"
#include "platform/engine/drawing/Pictures.h"
#include "support/Screen.h"

using namespace engine;

namespace {

// Corners are pairs of x and y, triangles are three indices each. Nothing is checked here, so that
// the tests can write broken shapes too.
std::string shape(const std::vector<float>& corners, const std::vector<int>& triangles) {
    PrototTriangle::TriangleInfo info;
    info.mutable_vertexcoords()->Assign(corners.begin(), corners.end());
    info.mutable_vertexindex()->Assign(triangles.begin(), triangles.end());
    return info.SerializeAsString();
}

// 100 × 50 points, with its upper edge at y = 0.
std::string oblong() {
    // Two triangles and one index left over. The lone 1 makes no triangle and must not keep the
    // shape from being drawn.
    return shape({0, -50, 100, -50, 100, 0, 0, 0}, {0, 1, 2, 0, 2, 3, 1});
}

// 50 × 50 points: red, but for a green quarter at the top left. It stands in a sheet, where it may lie on its
// side, between blue.
SpriteFrame* tile(bool rotated) {
    Texture* const sheet = paintTexture(64, 64, [rotated](int x, int y) {
        // The tile fills pixels 7 to 56. Blue shows up as a question mark in the letters when a
        // repeat takes its pixels from beyond the tile.
        if (x < 7 || x >= 57 || y < 7 || y >= 57) return Color4(0, 0, 255, 255);
        // The tile's middle is at 7 + 25 = 32. Lying on its side, turned clockwise, its top left
        // quarter is at the top right of the sheet.
        return (rotated ? x >= 32 : x < 32) && y < 32 ? Color4::green : Color4::red;
    });
    return SpriteFrame::create(sheet, Rect(7, 7, 50, 50), rotated, {}, {50, 50});
}

// The members are made before the constructor's body runs, so the screen is there when the sprite
// is created. The scene holds the sprite, and the pointer is good as long as the Ground lives.
struct Ground {
    Ground() {
        sprite = TiledPolygonSprite::create();
        sprite->setPosition(100, 150);
        screen.scene->addChild(sprite);
    }
    // In the middle of each quarter of both tiles: the upper row, then the lower one.
    std::string shown() {
        screen.show();
        std::string colors;
        // Each quarter is 25 points wide and high, so the middles are about 12 points in from its
        // edges. A dot means that nothing was drawn there.
        for (const int y : {137, 112}) {
            for (const int x : {112, 137, 162, 187}) {
                const Color3 color = screen.at(x, y);
                colors += color == Color3::green   ? 'g'
                          : color == Color3::red   ? 'r'
                          : color == Color3::black ? '.'
                                                   : '?';
            }
        }
        return colors;
    }

    Screen screen;
    TiledPolygonSprite* sprite;
};

}  // namespace

TEST(TiledPolygonSprite, RepeatsItsPictureOverTheShape) {
    for (const bool rotated : {false, true}) {
        // File and picture may come in either order, and nothing is drawn until both are there.
        for (const bool pictureFirst : {false, true}) {
            Ground ground;
            writePackageFile("oblong.tri", oblong());
            if (pictureFirst) ground.sprite->setSpriteFrame(tile(rotated));
            ground.sprite->setPbvertsFile("oblong.tri");
            EXPECT_EQ(ground.shown(), pictureFirst ? "grgrrrrr" : "........");
            if (!pictureFirst) ground.sprite->setSpriteFrame(tile(rotated));
            // The letters demand full green and red, so an opacity of 50 must leave the tiles as
            // they are.
            ground.sprite->setOpacity(50);
            EXPECT_EQ(ground.shown(), "grgrrrrr") << rotated;
            // One point beyond the left and right ends at 100 and 200: the last repeat must stop
            // with the shape.
            EXPECT_EQ(ground.screen.at(99, 130), Color3::black);
            EXPECT_EQ(ground.screen.at(201, 130), Color3::black);
        }
    }
}

TEST(TiledPolygonSprite, ChecksItsFile) {
    Ground ground;
    ground.sprite->setSpriteFrame(tile(false));
    writePackageFile("good.tri", oblong());
    ground.sprite->setPbvertsFile("good.tri");
    // Four ways to be broken: the message ends within its eight floats, which alone take 32 bytes;
    // an index is negative; an index is 3 where the corners are 0 to 2; the last corner has no y.
    const std::pair<const char*, std::string> damaged[] = {
        {"cut.tri", oblong().substr(0, 12)},
        {"below.tri", shape({0, 0, 1, 0, 1, 1}, {0, 1, -1})},
        {"above.tri", shape({0, 0, 1, 0, 1, 1}, {0, 1, 3})},
        {"half.tri", shape({0, 0, 1, 0, 1}, {0, 1, 2})},
    };
    for (const auto& [name, content] : damaged) {
        writePackageFile(name, content);
        ground.sprite->setPbvertsFile(name);
        EXPECT_EQ(ground.shown(), "grgrrrrr") << name << ": what was there stays";
    }
    // Unlike a damaged file, a missing one clears the shape. It comes last because nothing is left
    // to compare afterwards.
    ground.sprite->setPbvertsFile("missing.tri");
    EXPECT_EQ(ground.shown(), "........");
}

TEST(TiledPolygonSprite, KeepsItsTilesUntilAnotherTextureComes) {
    Ground ground;
    writePackageFile("oblong.tri", oblong());
    ground.sprite->setPbvertsFile("oblong.tri");
    SpriteFrame* const first = tile(false);
    ground.sprite->setSpriteFrame(first);
    // These 5 by 5 pixels are all blue. As the texture is the same, the new frame is not taken up
    // and the old tiles stay.
    ground.sprite->setSpriteFrame(SpriteFrame::create(first->getTexture(), Rect(0, 0, 5, 5)));
    EXPECT_EQ(ground.shown(), "grgrrrrr");
    ground.sprite->setSpriteFrame(
        SpriteFrame::create(paintTexture(8, 8, [](int, int) { return Color4::red; })));
    EXPECT_EQ(ground.shown(), "rrrrrrrr");
}

TEST(TiledPolygonSprite, IsDrawnWithItsMaterial) {
    Ground ground;
    writePackageFile("oblong.tri", oblong());
    ground.sprite->setPbvertsFile("oblong.tri");
    ground.sprite->setSpriteFrame(tile(false));
    // u_projection is used here without being declared, so its declaration has to come from what
    // the engine puts before the source.
    writePackageFile("own.vert",
                     "uniform mat4 u_modelview; attribute vec4 a_position; void main()"
                     " { gl_Position = u_projection * u_modelview * a_position; }");
    // The same green everywhere tells the material's drawing apart from the tile, which has red in
    // six of the eight places.
    writePackageFile("own.frag", "void main() { gl_FragColor = vec4(0.0, 1.0, 0.0, 1.0); }");
    writePackageFile(
        "own.material",
        "m { technique { pass { shader { vertexShader = own.vert\n fragmentShader = own.frag\n } } } }");
    ground.sprite->setCustomMaterial(CustomMaterial::createWithFilename("own.material"));
    ground.sprite->setMaterialEnable(true);
    EXPECT_EQ(ground.shown(), "gggggggg");
    // Switching the material off brings the tiles back without setting the picture again.
    ground.sprite->setMaterialEnable(false);
    EXPECT_EQ(ground.shown(), "grgrrrrr");
}
