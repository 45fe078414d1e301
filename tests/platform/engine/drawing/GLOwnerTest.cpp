/*
 * Replaces the GL context while things made in the old one are still in use, and checks that they
 * look the same afterwards. The first test fills a scene with textures from files and from memory,
 * labels, a shader with its own uniforms and a render texture, then compares whole screens. The
 * second renews the context while pictures are still loading, the third after a picture's file is
 * gone. In all of them renewContext() comes between frames, and the following show() has to bring
 * the content back.
 */
#include "engine/drawing/GLOwner.h"

#include <chrono>
#include <filesystem>
#include <thread>

#include "Pictures.h"
#include "engine/drawing/GLProgram.h"
#include "engine/drawing/GLProgramState.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/TextureCache.h"
#include "engine/events/EventDispatcher.h"
#include "engine/labels/Label.h"
#include "engine/scene/ColorLayer.h"
#include "platform/engine/labels/TestFont.h"
#include "support/Screen.h"

using namespace engine;

namespace {

// ASSERT_TRUE needs a function that returns void, and a failure leaves only this helper: the
// calling test goes on.
void renewContext() {
    ASSERT_TRUE(Director::getInstance()->getView()->renewContext());
}

// Reads the screen row by row, so that comparing two results with == compares every pixel.
std::vector<Color3> pictureOf(const Screen& screen) {
    std::vector<Color3> picture;
    for (int y = 0; y < Screen::height; ++y)
        for (int x = 0; x < Screen::width; ++x) picture.push_back(screen.at(x, y));
    return picture;
}

}  // namespace

TEST(GLOwner, EverythingComesBackInANewContext) {
    Screen screen;
    const auto add = [&](auto* node, Vec2 place) {
        node->setPosition(place);
        screen.scene->addChild(node);
        return node;
    };
    const auto stripes = [](int x, int y) {
        return (x / 8 + y / 8) % 2 ? Color4::green : Color4(90, 0, 0, 90);
    };
    writePicture("stripes.png", 64, 64, stripes);
    // Mipmaps are not in the file, so they have to be made again along with the texture.
    add(Sprite::create("stripes.png"), {40, 40})->getTexture()->generateMipmaps();
    // At a fifth of its size the picture is 12.8 points wide, small enough for the smaller mipmap
    // levels to be sampled where a texture has them.
    add(Sprite::create("stripes.png"), {100, 40})->setScale(0.2f);
    // This texture was painted in memory, so there is no file to read it from again.
    add(Sprite::create(paintTexture(48, 48, stripes)), {160, 40});
    add(ColorLayer::create(Color4(50, 90, 200, 255), 40, 40), {200, 20});
    add(Label::createWithSystemFont("Words, 12,345", "", 30), {120, 120});

    GLProgramState* const mixed = GLProgramState::create(
        GLProgram::create(GLProgram::vertexTextNoModelView,
                          "uniform sampler2D other; uniform float part; varying vec2 v_texCoord;"
                          "void main() { gl_FragColor = mix(texture2D(u_texture, v_texCoord), "
                          "texture2D(other, v_texCoord), part); }"));
    // The state carries a second texture and a number. Both must reach the new context too, or the
    // even mix of white and stripes would look different.
    mixed->setUniformTexture("other", TextureCache::getInstance()->load("stripes.png"));
    mixed->setUniformFloat("part", 0.5f);
    add(Sprite::create(paintTexture(48, 48, [](int, int) { return Color4::white; })), {280, 40})
        ->setProgramState(mixed);

    // Drawn anew in every frame, as a matte is.
    const RefPtr<RenderTexture> target = RenderTexture::create(60, 60);
    // The label has no parent in the scene, so this RefPtr is what keeps it alive between frames.
    const RefPtr<Node> inside = Label::createWithSystemFont("in", "", 40);
    inside->setPosition(30, 30);
    add(target->getSprite(), {280, 150});
    const auto show = [&] {
        target->begin({0.2f, 0.2f, 0, 1});
        inside->visit(Director::getInstance()->getRenderer(), Mat4(), Node::flagTransformChanged);
        target->end();
        screen.show();
        return pictureOf(screen);
    };

    int announced = 0;
    EventDispatcher* const dispatcher = Director::getInstance()->getEventDispatcher();
    dispatcher->addCustomListener("event_renderer_recreated", [&](CustomEvent*) { ++announced; });
    show();  // in the next frame labels come to rest on whole pixels
    const std::vector<Color3> before = show();
    // The second round shows that what was rebuilt once can be rebuilt again. The count is checked
    // before a frame is drawn, so the event must have been sent by the time renewContext()
    // returns.
    for (int i = 1; i <= 2; ++i) {
        renewContext();
        EXPECT_EQ(announced, i);
        EXPECT_TRUE(show() == before);
    }
    // The listener refers to the local counter, so it must go before the test ends.
    dispatcher->removeCustomListeners("event_renderer_recreated");
}

// A picture is on its way from its file; another one has just arrived.
TEST(GLOwner, PicturesOnTheirWayArriveInTheNewContext) {
    Screen screen;
    writePicture("first.png", Color4::red, 40, 40);
    writePicture("second.png", Color4::green, 1500, 1500);
    std::vector<Texture*> answers;
    for (const char* name : {"first.png", "second.png"})
        TextureCache::getInstance()->loadAsync(name, [&](Texture* texture) {
            auto* const sprite = Sprite::create(texture);
            // Counts on first.png being answered first. Its 40 points around x 50 end at 70, while
            // the 1500 points around x 900 begin at 150, so 50 and 200 each show one picture.
            sprite->setPosition(answers.empty() ? 50 : 900, 50);
            screen.scene->addChild(sprite);
            answers.push_back(texture);
        });
    // The deadline ends the loop if a picture never arrives; the pixel checks below then fail.
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(2);
    while (answers.size() < 2 && std::chrono::steady_clock::now() < end) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        screen.show();
        // Renewing after each frame that leaves an answer open puts the change of context in the
        // middle of the loading.
        if (answers.size() < 2) renewContext();
    }
    screen.show();
    EXPECT_EQ(screen.at(50, 50), (Color3{255, 0, 0}));
    EXPECT_EQ(screen.at(200, 50), (Color3{0, 255, 0}));
}

// The next run of a hot update moves the files that the last one brought.
TEST(GLOwner, APictureOutlivesItsFileOutsideThePackage) {
    Screen screen;
    const std::string file = writePicture("update.png", Color4::red, 40, 40);
    auto* const sprite = Sprite::create(file);
    sprite->setPosition(50, 50);
    screen.scene->addChild(sprite);
    screen.show();
    // With the file gone before the context changes, the pixels cannot be read from it again.
    std::filesystem::remove(file);
    renewContext();
    screen.show();
    EXPECT_EQ(screen.at(50, 50), (Color3{255, 0, 0}));
}
