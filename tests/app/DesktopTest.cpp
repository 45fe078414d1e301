#include "app/Desktop.h"

#include <GLES2/gl2.h>
#include <SDL.h>
#include <gtest/gtest.h>

#include <array>

#include "jni/Java.h"

using engine::Java;

namespace {

using Pixel = std::array<unsigned char, 4>;

Pixel middle() {
    Pixel pixel;
    glReadPixels(45, 80, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel.data());
    return pixel;
}

void tellWindow(SDL_WindowEventID what) {
    SDL_Event event{};
    event.type = SDL_WINDOWEVENT;
    event.window.event = what;
    SDL_PushEvent(&event);
}

}  // namespace

TEST(Desktop, ShowsTheGameAgainWhileAnotherWindowHasTheFocus) {
    Desktop desktop(0.02f);
    ASSERT_TRUE(desktop.launch(90, 160));
    for (int frame = 0; frame < 100; ++frame) desktop.playFrame();
    const Pixel game = middle();
    tellWindow(SDL_WINDOWEVENT_FOCUS_LOST);
    desktop.playFrame();

    glClearColor(1, 0, 1, 1);  // what another window leaves behind
    glClear(GL_COLOR_BUFFER_BIT);
    ASSERT_NE(middle(), game);
    tellWindow(SDL_WINDOWEVENT_EXPOSED);
    desktop.playFrame();
    EXPECT_EQ(middle(), game);

    Java::call<void>("phone/Phone", "openPage", std::string("An ad"), std::string("It ends by itself."));
    desktop.playFrame();
    ASSERT_NE(middle(), game);
    Java::call<void>("phone/Phone", "close");
    desktop.playFrame();
    EXPECT_EQ(middle(), game);
    desktop.close();
}
