#include "FullScreenAd.h"

#include <GLES2/gl2.h>

#include <string>
#include <utility>

#include "WindowEvents.h"
#include "engine/scene/Application.h"
#include "engine/scene/Director.h"
#include "engine/scene/GLView.h"
#include "jni/Java.h"

using namespace engine;

static bool shown = false, drawn = false;

bool FullScreenAd::isShown() {
    return shown;
}

void FullScreenAd::close() {
    Java::call<void>("phone/Phone", "close");
}

// The game stays in the background when its window has lost the focus too.
void FullScreenAd::follow() {
    const bool wanted = !Java::call<std::string>("phone/Phone", "screen").value_or("").empty();
    if (wanted == shown) return;
    shown = wanted;
    drawn = false;
    Application* application = Application::getInstance();
    if (shown) {
        application->enterBackground();
    } else if (hasFocus()) {
        application->enterForeground();
    }
}

void FullScreenAd::forgetCard() {
    drawn = false;
}

void FullScreenAd::drawCard() {
    if (std::exchange(drawn, true)) return;
    const Size frame = Director::getInstance()->getView()->getFrameSize();
    const auto fill = [](float x, float y, float width, float height, float grey) {
        glScissor(static_cast<int>(x), static_cast<int>(y), static_cast<int>(width),
                  static_cast<int>(height));
        glClearColor(grey, grey, grey, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    };
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glEnable(GL_SCISSOR_TEST);
    fill(0, 0, frame.width, frame.height, 0.2f);
    fill(frame.width * 0.1f, frame.height * 0.3f, frame.width * 0.8f, frame.height * 0.4f, 0.9f);
    glDisable(GL_SCISSOR_TEST);
    Director::getInstance()->getView()->swapBuffers();
}
