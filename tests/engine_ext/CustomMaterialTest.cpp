/*
 * Writes small material files and shaders into the package, loads them and checks, often by the
 * colour of one pixel, which values reached the screen. The helpers build on each other: pass()
 * makes the text of a pass, read() wraps it in a material and loads it, and showWith() puts the
 * material on a sprite at (100, 100) and draws. The fragment shaders paint a uniform or a texture
 * sample as plain colour, so that a value can be read off the screen. The tests share one material
 * path, so each must write its file before loading it.
 */
#include "engine_ext/CustomMaterial.h"

#include "engine/drawing/GLProgramCache.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/files/FileUtils.h"
#include "engine/scene/Director.h"
#include "platform/engine/drawing/Pictures.h"
#include "support/Screen.h"

using namespace engine;

namespace {

// Paints with what a uniform or a sampler holds.
std::string shader(const std::string& uniforms, const std::string& color) {
    return "varying BEST_PRECISION vec2 v_texCoord;" + uniforms + "void main() { gl_FragColor = " + color +
           "; }";
}

// `passes` goes into the technique, while `more` follows the closing brace of the material and so
// stands beside it as a block of its own.
CustomMaterial* read(const std::string& passes, const std::string& more = "") {
    writePackageFile("fx/plain.vert", GLProgram::vertexTextNoModelView);
    writePackageFile("fx/test.material", "material test { technique first { " + passes + " } } " + more);
    return CustomMaterial::createWithFilename("fx/test.material");
}

std::string pass(const std::string& shaderFile, const std::string& shaderMore,
                 const std::string& after = "") {
    return "pass { shader { vertexShader = plain.vert\n fragmentShader = " + shaderFile + "\n" + shaderMore +
           " } " + after + " }";
}

Sprite* showWith(Screen& screen, CustomMaterial* material, Texture* texture) {
    Sprite* const sprite = Sprite::create(texture);
    sprite->setPosition(100, 100);
    sprite->setCustomMaterial(material);
    // Switched on even when the material is null, so a caller can name a file later and need not
    // switch it on again.
    sprite->setMaterialEnable(true);
    screen.scene->addChild(sprite);
    screen.show();
    return sprite;
}

Texture* white() {
    return paintTexture(20, 20, [](int, int) { return Color4::white; });
}

}  // namespace

TEST(CustomMaterial, ListsTheValuesThatMayChange) {
    Screen screen;
    writePackageFile("fx/tint.frag",
                     shader("uniform vec3 tint; uniform float light;", "vec4(tint * light, 1.0)"));
    // Of the three values for light two are listed as changeable, and hidden, marked false, is
    // not. The last value written wins: tint (1, 0, 0) times 0.5 shows as 128 red. The block named
    // second lies outside the material and adds no technique.
    CustomMaterial* const material = read(pass("tint.frag", "", R"(
        uniforms { light = 0.25 }
        editorUniforms { light = true
                         tint = true
                         hidden = false }
        uniforms { light = 1
                   tint = 1, 0, 0
                   hidden = 2
                   light = 0.5 })"),
                                          "second { technique { } }");
    ASSERT_TRUE(material);
    EXPECT_EQ(material->getName(), "test");
    EXPECT_EQ(material->getTechniques().size(), 1u);
    ASSERT_EQ(material->getParamsFloat().size(), 2u);
    ASSERT_EQ(material->getParamsVec3().size(), 1u);
    EXPECT_EQ(material->getParamsVec3()[0].value, Vec3(1, 0, 0));
    showWith(screen, material, white());
    EXPECT_EQ(screen.at(100, 100), (Color3{128, 0, 0}));

    material->setParamFloat("light", 1);
    // Both entries called light have changed: 1 + 1.
    EXPECT_EQ(material->getParamsFloat()[0].value + material->getParamsFloat()[1].value, 2);
    material->setParamsVec3("tint", {0, 1, 0});
    material->setParamFloat("hidden", 1);
    EXPECT_EQ(material->getParamsFloat().size(), 2u);
    screen.show();
    EXPECT_EQ(screen.at(100, 100), Color3::green);
}

TEST(CustomMaterial, ShowsThePictureOfItsSprite) {
    Screen screen;
    writePackageFile(
        "fx/picture.frag",
        shader("uniform sampler2D own; uniform vec2 u_texRectOffset; uniform vec2 u_texRectSize;",
               "texture2D(own, u_texRectOffset + 0.25 * u_texRectSize)"));
    // With editorTexture the sampler takes the sprite's own picture. The shader looks a quarter
    // into the shown part: for the whole 8 × 4 sheet that is (2, 1), in the red; for the frame
    // that starts at x 4 it is (5, 1), in the green. Offset and size therefore have to follow a
    // change of frame.
    CustomMaterial* const material = read(pass("picture.frag", "sampler own { editorTexture = true\n }"));
    Texture* const sheet = paintTexture(8, 4, [](int x, int y) {
        return y > 1 ? Color4::white : x < 4 ? Color4::red : Color4::green;
    });
    Sprite* const sprite = showWith(screen, material, sheet);
    EXPECT_EQ(screen.at(100, 100), Color3::red);
    sprite->setSpriteFrame(SpriteFrame::create(sheet, Rect(4, 0, 4, 4)));
    screen.show();
    EXPECT_EQ(screen.at(100, 100), Color3::green);

    // Other samplers take a frame or a file beside the material.
    SpriteFrameCache::getInstance()->add(SpriteFrame::create(sheet, Rect(4, 0, 4, 4)), "right.png");
    // The file lies beside the material and is named without its folder. The frame is found by its
    // name in the cache, and its offset must be used too, or the shader would hit the red half of
    // the sheet.
    writePicture("fx/file.png", Color4::red);
    for (const auto& [path, color] : {std::pair("right.png", Color3::green), {"file.png", Color3::red}}) {
        screen.scene->removeAllChildren();
        showWith(screen, read(pass("picture.frag", std::string("sampler own { path = ") + path + "\n }")),
                 white());
        EXPECT_EQ(screen.at(100, 100), color) << path;
    }
}

TEST(CustomMaterial, LetsItsTimeGoOn) {
    Screen screen;
    writePackageFile("fx/time.frag", shader("uniform highp float u_time;", "vec4(u_time, 0.0, 0.0, 1.0)"));
    CustomMaterial* const material = read(pass("time.frag", "") + pass("time.frag", ""));
    showWith(screen, material, white());
    screen.show(0.25f);
    EXPECT_EQ(screen.at(100, 100), (Color3{128, 0, 0})) << "once for each pass";
    // The time stands at 0.25 * 2 = 0.5, so these steps lead to 9998.5 and then 10000.5. Past its
    // limit the time starts again at 0; if only 10000 were taken off, the 0.5 left over would show
    // as 128.
    material->updateUniformTime(9998);
    material->updateUniformTime(2);
    screen.show();
    EXPECT_EQ(screen.at(100, 100), Color3::black);
}

TEST(CustomMaterial, TellsHowToBlend) {
    const Screen screen;
    const struct {
        const char* state;
        bool used;
        BlendFunc blend;
    } cases[] = {
        {"blend = true\nblendSrc = src_alpha\nblendDst = ONE\n", true, {770, 1}},
        {"blend = TRUE\nblendDst = unknown\n", false, {1, 1}},
        {"blend = true\n", true, BlendFunc::premultiplied},
    };
    // Here the state stands in the technique, outside a pass. Factor names may be in small or
    // capital letters, but only a small "true" turns blending on. An unknown factor gives 1, and
    // without factors the premultiplied pair stays.
    for (const auto& [state, used, blend] : cases) {
        const CustomMaterial* const material = read(std::string("renderState { ") + state + "}");
        EXPECT_EQ(material->useBlendFunc(), used) << state;
        EXPECT_EQ(material->getBlendFunc(), blend) << state;
    }
}

TEST(CustomMaterial, BelongsToSpritesByItsFile) {
    Screen screen;
    read("pass { strange { } renderState { blend = true\n } }");
    // Has to come before a sprite is given a path, since it is what lets the path lead to a
    // CustomMaterial.
    CustomMaterial::serveSprites();
    Sprite* const sprite = Sprite::create(white());
    sprite->setCustomMaterial("fx/test.material");
    const auto* const material = dynamic_cast<CustomMaterial*>(sprite->getCustomMaterial());
    ASSERT_TRUE(material);
    EXPECT_EQ(material->getMaterialPath(), "fx/test.material");
    EXPECT_EQ(material->getRelativePath(), "fx/");
    EXPECT_FALSE(material->useBlendFunc()) << "an unknown block ends the pass";

    // Without a program, or without anything, the sprite is drawn as ever.
    sprite->setMaterialEnable(true);
    sprite->setPosition(100, 100);
    screen.scene->addChild(sprite);
    for (const char* text : {"material test { technique { pass { shader { } } } }", "material {"}) {
        writePackageFile("fx/test.material", text);
        // The path is the same as before but the text has changed, so setting it again must read
        // the file anew. Even the cut text gives a material that takes parameters, whereas a
        // missing file gives null.
        sprite->setCustomMaterial("fx/test.material");
        sprite->getCustomMaterial()->setParamFloat("light", 1);
        screen.show(0.1f);
        EXPECT_EQ(screen.at(100, 100), Color3::white) << text;
    }
    EXPECT_FALSE(CustomMaterial::createWithFilename("missing.material"));
}

TEST(CustomMaterial, AnUpdateMayBringItOrItsShadersAlone) {
    Screen screen;
    CustomMaterial::serveSprites();
    writePackageFile("fx/light.frag", shader("uniform float light;", "vec4(light, 0.0, 0.0, 1.0)"));
    read(pass("light.frag", "light = 0\n"));
    FileUtils* const files = FileUtils::getInstance();
    const auto paths = files->searchPaths();
    // Only the material is in the update; its shader still comes from the package. Light 1 makes
    // it red, while the package's own material with light 0 would be black.
    writePackageFile("update/fx/test.material",
                     "material test { technique { " + pass("light.frag", "light = 1\n") + " } }");
    files->addSearchPath("update", true);
    Sprite* const sprite = showWith(screen, nullptr, white());
    sprite->setCustomMaterial("fx/test.material");
    screen.show();
    EXPECT_EQ(screen.at(100, 100), Color3::red);

    writePackageFile("update/fx/light.frag", shader("uniform float light;", "vec4(0.0, light, 0.0, 1.0)"));
    // Set again so that the new shader is read. A program kept under the old name would still
    // paint red.
    sprite->setCustomMaterial("fx/test.material");
    screen.show();
    EXPECT_EQ(screen.at(100, 100), Color3::green);
    // The search paths belong to a shared object, so later tests would otherwise look into the
    // update first.
    files->setSearchPaths(paths);
}
