/*
 * Plays the game in a small window and reads pixels back to see what stands on the screen while
 * the focus is elsewhere, after the window was covered, and while a page lies over the game.
 * Events are put into SDL's queue and take effect in the next playFrame, so each check follows
 * one. Reading pixels needs the GL context that launch creates.
 */
#include "app/Desktop.h"

#include <GLES2/gl2.h>
#include <SDL.h>
#include <gtest/gtest.h>

#include <array>

#include "engine/base/WeakPtr.h"
#include "engine/scene/Application.h"
#include "engine/scene/Node.h"
#include "jni/Java.h"

using engine::Java;

namespace {

using Pixel = std::array<unsigned char, 4>;

// GL counts y from the bottom of the window.
Pixel pixelAt(int x, int y) {
    Pixel pixel;
    glReadPixels(x, y, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel.data());
    return pixel;
}

Pixel middle() {
    return pixelAt(45, 80);
}

void tellWindow(SDL_WindowEventID what) {
    SDL_Event event{};
    event.type = SDL_WINDOWEVENT;
    event.window.event = what;
    SDL_PushEvent(&event);
}

}  // namespace

TEST(Desktop, ShowsTheGameWhileAnotherWindowHasTheFocus) {
    Desktop desktop(0.02f);
    ASSERT_TRUE(desktop.launch(90, 160));
    tellWindow(SDL_WINDOWEVENT_FOCUS_LOST);
    // 150 frames of 0.02 s are 3 s of game time, all of them played without the focus.
    for (int frame = 0; frame < 150; ++frame) desktop.playFrame();
    EXPECT_TRUE(engine::Application::getInstance()->isInBackground());
    const Pixel playButton = pixelAt(27, 63);
    EXPECT_GT(playButton[1], playButton[2]);  // green, before a blue sky

    tellWindow(SDL_WINDOWEVENT_FOCUS_GAINED);
    desktop.playFrame();
    const Pixel game = middle();
    tellWindow(SDL_WINDOWEVENT_FOCUS_LOST);
    desktop.playFrame();

    glClearColor(1, 0, 1, 1);  // what another window leaves behind
    glClear(GL_COLOR_BUFFER_BIT);
    // Makes sure that the cleared colour can be told from the game; otherwise the comparison after
    // the redraw would prove nothing.
    ASSERT_NE(middle(), game);
    tellWindow(SDL_WINDOWEVENT_EXPOSED);
    const engine::WeakPtr<engine::Node> used = engine::Node::create();  // by nobody any more
    desktop.playFrame();
    EXPECT_EQ(middle(), game);
    // A frame in the background must also free what nobody holds, or such nodes would pile up
    // while the focus is away.
    EXPECT_FALSE(used);

    for (const char* const title : {"An ad", "Another ad"}) {
        Java::call<void>("phone/Phone", "openPage", std::string(title), std::string("It ends by itself."));
        desktop.playFrame();
        const Pixel ad = middle();
        ASSERT_NE(ad, game) << title;
        glClear(GL_COLOR_BUFFER_BIT);  // another window has covered the ad
        tellWindow(SDL_WINDOWEVENT_EXPOSED);
        // The focus comes back to the window while the page is open, and this alone must not wake
        // the game.
        tellWindow(SDL_WINDOWEVENT_FOCUS_GAINED);
        desktop.playFrame();
        EXPECT_EQ(middle(), ad);
        EXPECT_TRUE(engine::Application::getInstance()->isInBackground()) << "the ad is still there";
        tellWindow(SDL_WINDOWEVENT_FOCUS_LOST);
        Java::call<void>("phone/Phone", "close");
        desktop.playFrame();
        EXPECT_EQ(middle(), game);
    }
    desktop.close();
}
