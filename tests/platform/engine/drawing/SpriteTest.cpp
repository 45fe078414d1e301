/*
 * Draws sprites on a test screen and reads single pixels back, or compares the state a sprite
 * holds after a change. Pictures are painted in memory where only their pixels matter and written
 * to the package where loading by name is tested. A change shows in pixels, vertex counts and
 * material times only after the next screen.show(), which draws the scene. Screen heights count
 * upwards from the bottom, while rows of a texture count downwards.
 */
#include "engine/drawing/Sprite.h"

#include "Pictures.h"
#include "engine/drawing/GLProgramCache.h"
#include "engine/drawing/NineSliceSprite.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/SpriteBatchNode.h"
#include "engine/scene/ColorLayer.h"
#include "support/Screen.h"

using namespace engine;

namespace {

constexpr Color4 red{255, 0, 0, 255}, green{0, 255, 0, 255}, clear{0, 0, 0, 0};
constexpr Color3 blue{0, 0, 255};

// Upright it is 20 wide and 10 high, green but for a red quarter at its top left. It lies turned a quarter
// clockwise at (3, 5) in the texture.
SpriteFrame* rotatedFrame() {
    Texture* texture = paintTexture(32, 32, [](int x, int y) {
        // The stored area is 10 wide and 20 high, x from 3 to 12 and y from 5 to 24. Its upper
        // right quarter is red, because a clockwise quarter turn carries the top left corner to
        // the top right.
        const bool inside = x >= 3 && x < 13 && y >= 5 && y < 25;
        return !inside ? clear : x >= 8 && y < 15 ? red : green;
    });
    // The rectangle gives the corner in the texture but the size of the upright picture, 20 × 10,
    // although the stored area is 10 × 20.
    return SpriteFrame::create(texture, Rect(3, 5, 20, 10), true, {}, {20, 10});
}

// Stands in for a real material and notes what the sprite tells it: the frames handed over and the
// sum of the times. Its blend function is additive, which a sprite does not have by default, so a
// test can see it arrive.
struct FakeMaterial : SpriteMaterial {
    bool init(int passes) {
        auto* technique = Technique::create();
        for (int i = 0; i < passes; ++i) {
            auto* pass = Pass::create();
            // Each pass gets a state of its own, so that a test can tell from the sprite's state
            // which pass was drawn last.
            pass->setProgramState(GLProgramState::create(
                GLProgramCache::getInstance()->find(GLProgramCache::positionTextureColorNoModelView)));
            technique->addPass(pass);
        }
        addTechnique(technique);
        return true;
    }
    void setParamFloat(const std::string&, float) override {}
    void setParamsTexture(SpriteFrame* frame) override { frames.push_back(frame); }
    void updateUniformTime(float seconds) override { time += seconds; }
    bool useBlendFunc() const override { return true; }
    BlendFunc getBlendFunc() const override { return BlendFunc::additive; }

    std::vector<SpriteFrame*> frames;
    float time = 0;
};

}  // namespace

TEST(Sprite, StandsRotatedPicturesUpright) {
    Screen screen;
    auto* sprite = Sprite::create(rotatedFrame());
    sprite->setPosition(100, 100);
    screen.scene->addChild(sprite);
    auto* nineSlice = NineSliceSprite::create(rotatedFrame());
    nineSlice->setPosition(200, 100);
    screen.scene->addChild(nineSlice);
    screen.show();
    // Both nodes are centred on (x, 100) and reach from x - 10 to x + 10 and from 95 to 105. The
    // red quarter covers x - 10 to x and 100 to 105; x + 11 already lies outside.
    for (const int x : {100, 200}) {
        EXPECT_EQ(screen.at(x - 9, 104), Color3::red);
        EXPECT_EQ(screen.at(x - 1, 101), Color3::red);
        EXPECT_EQ(screen.at(x + 1, 104), Color3::green);
        EXPECT_EQ(screen.at(x - 9, 98), Color3::green);
        EXPECT_EQ(screen.at(x + 9, 96), Color3::green);
        EXPECT_EQ(screen.at(x + 11, 104), Color3::black);
    }

    sprite->setFlippedX(true);
    screen.show();
    EXPECT_EQ(screen.at(109, 104), Color3::red);
    EXPECT_EQ(screen.at(91, 104), Color3::green);
    sprite->setFlippedY(true);
    screen.show();
    EXPECT_EQ(screen.at(109, 96), Color3::red);
}

TEST(Sprite, PlacesTrimmedPicturesInTheirBox) {
    Screen screen;
    Texture* texture = paintTexture(50, 40, [](int, int) { return red; });
    // A picture 50 wide, centred in a box of 60, would start at 5; the offset of 5 moves it to 10,
    // so it fills 10 to 60.
    auto* sprite = Sprite::create(SpriteFrame::create(texture, Rect(0, 0, 50, 40), false, {5, 0}, {60, 40}));
    sprite->setAnchorPoint({0, 0});
    screen.scene->addChild(sprite);
    screen.show();
    EXPECT_EQ(sprite->getContentSize(), Size(60, 40));
    EXPECT_EQ(screen.at(9, 20), Color3::black);
    EXPECT_EQ(screen.at(10, 20), Color3::red);
    EXPECT_EQ(screen.at(59, 20), Color3::red);
    EXPECT_EQ(screen.at(60, 20), Color3::black);

    // Flipping mirrors the whole box, not just the picture within it: the empty 10 move to the
    // right and the picture fills 0 to 50.
    sprite->setFlippedX(true);
    screen.show();
    EXPECT_EQ(screen.at(0, 20), Color3::red);
    EXPECT_EQ(screen.at(50, 20), Color3::black);
}

TEST(Sprite, SwitchesBetweenItsOwnTwoBlendFunctionsOnly) {
    const Screen screen;
    const uint32_t pixel = ~0u;
    Texture* premultiplied = Texture::create(1, 1, &pixel, true);
    Texture* straight = Texture::create(1, 1, &pixel, false);
    auto* sprite = Sprite::create(straight);
    EXPECT_EQ(sprite->getBlendFunc(), BlendFunc::straight);
    EXPECT_FALSE(sprite->isOpacityModifyRGB());
    sprite->setTexture(premultiplied);
    EXPECT_EQ(sprite->getBlendFunc(), BlendFunc::premultiplied);
    EXPECT_TRUE(sprite->isOpacityModifyRGB());
    // A blend function from outside is neither of the sprite's own two, so a change of texture
    // leaves it alone.
    sprite->setBlendFunc(BlendFunc::additive);
    sprite->setTexture(straight);
    EXPECT_EQ(sprite->getBlendFunc(), BlendFunc::additive);

    SpriteFrame* frame = sprite->getSpriteFrame();
    // Neither a name without a picture nor a null texture takes away the frame that is shown.
    sprite->setSpriteFrame("missing.png");
    sprite->setTexture(static_cast<Texture*>(nullptr));
    EXPECT_EQ(sprite->getSpriteFrame(), frame);
    EXPECT_FALSE(Sprite::create("missing.png"));
}

TEST(Sprite, ShowsColourAndOpacity) {
    Screen screen;
    auto* sprite = Sprite::create(paintTexture(10, 10, [](int, int) { return Color4::white; }));
    sprite->setPosition(50, 50);
    sprite->setColor({200, 100, 0});
    sprite->setOpacity(128);
    screen.scene->addChild(sprite);
    screen.show();
    // Over black, 200 × 128 / 255 gives 100 and 100 × 128 / 255 gives 50.
    EXPECT_EQ(screen.at(50, 50), (Color3{100, 50, 0}));
}

TEST(Sprite, AGlowOnBlackGroundHidesNothing) {
    Screen screen;
    writePicture("glow.jpg", Color4::black, 10, 10);  // has no alpha channel
    auto* glow = Sprite::create("glow.jpg");
    glow->setPosition(50, 50);
    glow->setBlendFunc(BlendFunc::additive);
    // The layer goes in first so that the glow is drawn over it. Adding black changes nothing, so
    // the green must come through unchanged.
    screen.scene->addChild(ColorLayer::create(Color4::green));
    screen.scene->addChild(glow);
    screen.show();
    EXPECT_EQ(screen.at(50, 50), Color3::green);
}

TEST(Sprite, DrawsWithItsMaterialWhileThatIsEnabled) {
    Screen screen;
    auto* sprite = Sprite::create(rotatedFrame());
    screen.scene->addChild(sprite);
    GLProgramState* own = sprite->getProgramState();
    const RefPtr<FakeMaterial> material = createObject<FakeMaterial>(2);

    sprite->setCustomMaterial(material);
    // Setting the same material again must not hand it the frame a second time.
    sprite->setCustomMaterial(material);
    EXPECT_EQ(material->frames, std::vector<SpriteFrame*>{sprite->getSpriteFrame()});
    screen.show(0.5f);
    EXPECT_EQ(material->time, 0);

    sprite->setMaterialEnable(true);
    // Four frames of 0.25 seconds with two passes make 4 × 0.25 × 2 = 2: the time is passed on
    // once for each pass. Afterwards the sprite holds the state of the last pass.
    for (int i = 0; i < 4; ++i) screen.show(0.25f);
    EXPECT_FLOAT_EQ(material->time, 2);
    EXPECT_EQ(sprite->getProgramState(), material->getTechnique()->getPasses()[1]->getProgramState());

    // Switching the material off brings back the sprite's former state with the next drawing, but
    // the blend function taken from the material stays.
    sprite->setMaterialEnable(false);
    screen.show();
    EXPECT_EQ(sprite->getProgramState(), own);
    EXPECT_EQ(sprite->getBlendFunc(), BlendFunc::additive);

    // A state that is set later stays.
    GLProgramState* later = GLProgramState::create(own->getProgram());
    sprite->setProgramState(later);
    screen.show();
    EXPECT_EQ(sprite->getProgramState(), later);
}

TEST(Sprite, TakesItsMaterialFromAFile) {
    const Screen screen;
    writePackageFile("glow.material", "some text");
    writePackageFile("empty.material", "some text");
    // The loader decides by name alone, so the text in the files does not matter. It is shared by
    // all sprites and is therefore replaced at the end.
    SpriteMaterial::setLoader([](const std::string& name) -> SpriteMaterial* {
        return name == "glow.material" ? createObject<FakeMaterial>(1) : nullptr;
    });
    auto* sprite = Sprite::create();
    sprite->setCustomMaterial("glow.material");
    SpriteMaterial* material = sprite->getCustomMaterial();
    EXPECT_TRUE(material);
    // A file from which the loader makes nothing leaves the old material in place, whereas a
    // missing file, as below, removes it.
    sprite->setCustomMaterial("empty.material");
    EXPECT_EQ(sprite->getCustomMaterial(), material);
    sprite->setCustomMaterial("missing.material");
    EXPECT_FALSE(sprite->getCustomMaterial());
    SpriteMaterial::setLoader({});
}

TEST(Sprite, HandsExtraValuesToTheShader) {
    Screen screen;
    GLProgram* program = GLProgram::create(
        "attribute vec4 a_position; attribute vec4 a_extra; varying vec4 v_extra;"
        "void main() { gl_Position = u_projection * a_position; v_extra = a_extra; }",
        "varying vec4 v_extra; void main() { gl_FragColor = vec4(v_extra.xyz, 1.0); }");
    ASSERT_TRUE(program);
    auto* sprite = Sprite::create(paintTexture(100, 100, [](int, int) { return red; }));
    sprite->setAnchorPoint({0, 0});
    sprite->updateExpandVecWithRect({0, 0}, {1, 1}, true, false, 0.5f);
    sprite->setProgramState(GLProgramState::create(program));
    // The new frame comes after the extra values were set, so this also checks that they outlast a
    // change of frame.
    sprite->setSpriteFrame(SpriteFrame::create(sprite->getTexture()));
    screen.scene->addChild(sprite);
    screen.show();

    // Flipped: u falls from left to right; v grows downwards.
    const Color3 topLeft = screen.at(2, 97), bottomRight = screen.at(97, 2);
    // At the middle of pixel 2 of 100, u is about 0.975 and red about 249; near the top v is about
    // 0.025 and green about 6.
    EXPECT_GT(topLeft.r, 240);
    EXPECT_LT(topLeft.g, 15);
    EXPECT_NEAR(topLeft.b, 128, 1);
    EXPECT_LT(bottomRight.r, 15);
    EXPECT_GT(bottomRight.g, 240);
}

TEST(Sprite, NeedsFewDrawCallsForManyOfOneSheet) {
    Screen screen;
    Texture* sheet = paintTexture(64, 64, [](int, int) { return green; });
    // The batch is made with a picture other than the one its sprites use, so they must be drawn
    // from their own texture.
    auto* batch = SpriteBatchNode::create(writePicture("batch.png", green));
    screen.scene->addChild(batch);
    for (int i = 0; i < 500; ++i) {
        auto* sprite = Sprite::create(SpriteFrame::create(sheet, Rect(float(i % 8), 0, 8, 8)));
        // Forty in a row, 8 apart, fill 13 rows. Odd ones go into the batch, even ones straight
        // into the scene.
        sprite->setPosition(float(i % 40) * 8, float(i / 40) * 8);
        (i % 2 ? static_cast<Node*>(batch) : screen.scene)->addChild(sprite);
        EXPECT_EQ(sprite->isDrawnInBatch(), i % 2 == 1);
    }
    screen.show();
    const Renderer* renderer = Director::getInstance()->getRenderer();
    EXPECT_LE(renderer->getDrawCalls(), 3);
    // Four vertices for each of the 500 sprites, which also shows that none was left out.
    EXPECT_EQ(renderer->getVertices(), 2000);
    EXPECT_EQ(screen.at(100, 50), Color3::green);
}

TEST(Sprite, IsLeftOutOnlyWhenItCannotBeSeen) {
    Screen screen;
    auto* sprite = Sprite::create(paintTexture(20, 20, [](int, int) { return green; }));
    screen.scene->addChild(sprite);
    // The sprite is 20 wide and high around its place. At x = -9 a strip of 1 still reaches the
    // screen; at -11, or 11 above the top, nothing does. A sprite left out adds no vertices, and
    // the scene holds nothing else that could.
    const auto isDrawn = [&](Vec2 place, float z) {
        sprite->setPosition(place);
        sprite->setPositionZ(z);
        screen.show();
        return Director::getInstance()->getRenderer()->getVertices() > 0;
    };
    EXPECT_TRUE(isDrawn({-9, 100}, 0));
    EXPECT_FALSE(isDrawn({-11, 100}, 0));
    EXPECT_FALSE(isDrawn({100, Screen::height + 11}, 0));
    EXPECT_TRUE(isDrawn({-40, 100}, -100));  // far away it comes into sight
    sprite->setOpacity(0);
    EXPECT_FALSE(isDrawn({100, 100}, 0));
}
