/*
 * Sends touches, keys, window sizes and life cycle calls into a real GLView and checks what
 * reaches listeners, layers and the application. The fixture opens a window of a given size and
 * hands the view to the Director, which must happen before a test touches view. Most results are
 * gathered as letters in a string, so that one comparison shows both what happened and in which
 * order. The last test reads drawn pixels back.
 */
#include <GLES2/gl2.h>
#include <SDL.h>
#include <gtest/gtest.h>

#include <string>

#include "engine/drawing/Renderer.h"
#include "engine/events/EventDispatcher.h"
#include "engine/scene/Application.h"
#include "engine/scene/ColorLayer.h"
#include "engine/scene/GLView.h"
#include "engine/widgets/TouchBlockLayer.h"
#include "platform/engine/Stage.h"

using namespace engine;

namespace {

struct Game : Application {
    std::string heard;
    bool launches = true;
    void initGLContextAttrs() override { heard += 'i'; }
    bool applicationDidFinishLaunching() override {
        // Going to the background before the launch is over must not be reported, so no 'b' may
        // appear before the 'l'.
        enterBackground();
        heard += 'l';
        return launches;
    }
    void applicationDidEnterBackground() override { heard += 'b'; }
    void applicationWillEnterForeground() override { heard += 'f'; }
    void applicationWillTerminate() override { heard += 't'; }
};

class View : public testing::Test {
protected:
    void open(int width, int height) {
        Director::getInstance()->setView(GLView::create("test", width, height));
        view = Director::getInstance()->getView();
        // A failure here leaves open, not the test that called it.
        ASSERT_TRUE(view);
        view->setDesignResolutionSize(640, 1136, ResolutionPolicy::FixedWidth);
    }
    // The Director keeps the view between tests, so it is taken away here; the fixture's own
    // pointer owns nothing.
    void TearDown() override { Director::getInstance()->setView(nullptr); }

    GLView* view = nullptr;
};

}  // namespace

TEST_F(View, PixelsBecomeDesignPoints) {
    open(1080, 2400);
    const Size window = Director::getInstance()->getWindowSize();
    EXPECT_EQ(window.width, 640);
    // The width is fixed at 640 and the height follows the window's shape: 2400 * 640 / 1080.
    EXPECT_NEAR(window.height, 1422.22, 0.01);

    Vec2 began, delta;
    auto* listener = TouchListener::create();
    listener->onTouchBegan = [&](Touch* touch, Event*) {
        began = touch->getLocation();
        // Only a listener that claims the touch hears of its moves.
        return true;
    };
    listener->onTouchMoved = [&](Touch* touch, Event*) { delta = touch->getDelta(); };
    Director::getInstance()->getEventDispatcher()->addListener(listener, 1);
    view->touch(TouchPhase::Began, 4, view->toPoint({540, 0}));
    view->touch(TouchPhase::Moved, 4, view->toPoint({540, 27}));
    EXPECT_EQ(began.x, 320);
    EXPECT_NEAR(began.y, 1422.22, 0.01);
    // Pixels count downwards and design points upwards, so 27 pixels down are -27 * 640 / 1080.
    EXPECT_NEAR(delta.y, -16, 0.01);
    Director::getInstance()->getEventDispatcher()->removeListener(listener);
}

// Desktops that tile their windows take no notice of the size that a game asks for.
TEST_F(View, KeepsItsShapeInAWindowOfAnotherSize) {
    open(90, 160);
    SDL_SetWindowSize(view->getWindow(), 400, 320);
    EXPECT_TRUE(view->followWindow());
    // At the full height of 320 the 9:16 shape is 180 wide, and the remaining 220 are split into
    // 110 on either side. The frame's lower left pixel is then the design's origin.
    EXPECT_EQ(view->getFrame(), Rect(110, 0, 180, 320));
    EXPECT_EQ(view->toPoint({110, 320}), Vec2());
    EXPECT_EQ(Director::getInstance()->getWindowSize().width, 640);
    // The window hasn't changed since the last call, so there is nothing to follow.
    EXPECT_FALSE(view->followWindow());
}

TEST_F(View, TouchesAreCancelledBeforeTheBackground) {
    open(54, 96);
    Game game;
    EXPECT_TRUE(game.launch("test"));
    auto* listener = TouchListener::create();
    listener->onTouchBegan = [](Touch*, Event*) { return true; };
    listener->onTouchCancelled = [&](Touch*, Event*) { game.heard += 'c'; };
    listener->onTouchEnded = [&](Touch*, Event*) { game.heard += 'e'; };
    Director::getInstance()->getEventDispatcher()->addListener(listener, 1);
    view->touch(TouchPhase::Began, 4, {1, 1});
    // The same finger goes down again without having been lifted, which cancels its first touch.
    view->touch(TouchPhase::Began, 4, {1, 1});
    EXPECT_EQ(game.heard, "ilc") << "the finger's earlier touch has ended";
    game.enterForeground();
    game.enterBackground();
    game.enterBackground();
    view->touch(TouchPhase::Ended, 4, {1, 1});
    game.enterForeground();
    game.terminate();
    // Coming to the foreground without having left it adds nothing. The first enterBackground
    // cancels the open touch, then reports 'b'; the second is ignored. The touch is gone by then,
    // so lifting the finger gives no 'e'.
    EXPECT_EQ(game.heard, "ilccbft");
    Director::getInstance()->getEventDispatcher()->removeListener(listener);

    std::string opened;
    Application::setUrlOpener([&](const std::string& address) { return !(opened = address).empty(); });
    EXPECT_TRUE(game.openURL("https://example.org/a"));
    // Refused before the opener is called, so opened keeps the earlier address.
    EXPECT_FALSE(game.openURL("file:///etc/passwd"));
    EXPECT_EQ(opened, "https://example.org/a");
    // The opener writes to a local string, so it has to go before the test ends.
    Application::setUrlOpener(nullptr);
}

TEST_F(View, ABlockingLayerSwallowsTouchesWhileItShows) {
    open(54, 96);
    Scene* scene = newScene();
    int below = 0;
    auto* listener = TouchListener::create();
    // Counts the touch and returns false, so it never claims one.
    listener->onTouchBegan = [&](Touch*, Event*) { return ++below < 0; };
    Director::getInstance()->getEventDispatcher()->addListener(listener, scene);
    Node* popup = Node::create();
    popup->addChild(TouchBlockLayer::create());
    scene->addChild(popup);
    for (const bool visible : {true, false}) {
        // The popup is hidden, not the blocking layer itself, which has to heed its parent's
        // visibility.
        popup->setVisible(visible);
        view->touch(TouchPhase::Began, 4, {1, 1});
        view->touch(TouchPhase::Ended, 4, {1, 1});
        EXPECT_EQ(below, visible ? 0 : 1);
    }
}

TEST_F(View, KeyRepeatIsDropped) {
    open(54, 96);
    std::string heard;
    Scene* scene = newScene();
    struct Keys : Layer {
        std::string* heard;
        void onKeyPressed(KeyCode, Event*) override { *heard += 'p'; }
        void onKeyReleased(KeyCode, Event*) override { *heard += 'r'; }
    };
    auto* layer = createObject<Keys>();
    layer->heard = &heard;
    layer->setKeyboardEnabled(true);
    scene->addChild(layer);
    for (int i = 0; i < 3; ++i) view->keyDown(KeyCode::Back);
    for (int i = 0; i < 3; ++i) view->keyUp(KeyCode::Back);
    layer->setKeyboardEnabled(false);
    // The key was up, so this is a fresh press and not a repeat; only the disabled keyboard
    // silences it.
    view->keyDown(KeyCode::Back);
    EXPECT_EQ(heard, "pr");
}

TEST_F(View, LayersFillTheirSizeWithTheirColours) {
    open(64, 96);
    // Makes one design point one pixel, so the places read below can be taken from the layers'
    // sizes.
    view->setDesignResolutionSize(64, 96, ResolutionPolicy::FixedWidth);
    Scene* scene = newScene();
    scene->addChild(ColorLayer::create({200, 0, 0, 255}));
    auto* gradient = GradientLayer::create();
    gradient->setContentSize({32, 96});
    gradient->setStartColor({0, 0, 255});
    gradient->setEndColor({0, 255, 0});
    scene->addChild(gradient);

    std::vector<Color4> seen(3);
    auto* renderer = Director::getInstance()->getRenderer();
    CustomCommand look;
    look.init(1);
    look.function = [&] {
        // GL counts rows from the bottom: the first point lies right of the 32 wide gradient, the
        // second near its top, the third near its bottom.
        glReadPixels(48, 48, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, &seen[0]);
        glReadPixels(16, 94, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, &seen[1]);
        glReadPixels(16, 1, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, &seen[2]);
    };
    // The pixels must be read after the layers are drawn but within the same frame, so the reading
    // goes through the renderer's queue. The queue is given a pointer, so look must outlive the
    // frame.
    scene->scheduleOnce([&](float) { renderer->addCommand(&look); }, 0, "look");
    runFrames(1);
    EXPECT_EQ(seen[0], Color4(200, 0, 0, 255));
    // Row 94 is about 1.5 of 96 rows below the top, so some 4 of 255 have already gone over to
    // green.
    EXPECT_GT(seen[1].b, 245);
    EXPECT_LT(seen[1].g, 10);
    EXPECT_GT(seen[2].g, 245);
    EXPECT_LT(seen[2].b, 10);
}
