#include "engine/scene/GLView.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>

#include "engine/drawing/GLContext.h"
#include "engine/drawing/Renderer.h"
#include "engine/events/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/services/Log.h"
#include "engine/services/startSdl.h"

namespace engine {
namespace {

struct ContextAttributes {
    int red = 8, green = 8, blue = 8, alpha = 8, depth = 24, stencil = 8, samples = 0;
} attributes;

int defaultWidth = 540, defaultHeight = 960;

// Starts SDL's video part. Without a display, SDL's offscreen driver is used, which draws in software.
bool startVideo() {
    SDL_SetHint(SDL_HINT_OPENGL_ES_DRIVER, "1");  // without this hint X11 gives no OpenGL ES context
    if (startSdl(SDL_INIT_VIDEO)) return true;
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    return startSdl(SDL_INIT_VIDEO);
}

void requestContext() {
    const std::pair<SDL_GLattr, int> values[] = {
        {SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES},
        {SDL_GL_CONTEXT_MAJOR_VERSION, 2},
        {SDL_GL_CONTEXT_MINOR_VERSION, 0},
        {SDL_GL_RED_SIZE, attributes.red},
        {SDL_GL_GREEN_SIZE, attributes.green},
        {SDL_GL_BLUE_SIZE, attributes.blue},
        {SDL_GL_ALPHA_SIZE, attributes.alpha},
        {SDL_GL_DEPTH_SIZE, attributes.depth},
        {SDL_GL_STENCIL_SIZE, attributes.stencil},
        {SDL_GL_MULTISAMPLEBUFFERS, attributes.samples > 0},
        {SDL_GL_MULTISAMPLESAMPLES, attributes.samples},
    };
    for (const auto& [attribute, value] : values) SDL_GL_SetAttribute(attribute, value);
}

}  // namespace

void GLView::setContextAttributes(int red, int green, int blue, int alpha, int depth, int stencil,
                                  int samples) {
    attributes = {red, green, blue, alpha, depth, stencil, samples};
}

void GLView::setDefaultFrameSize(int width, int height) {
    defaultWidth = width;
    defaultHeight = height;
}

GLView* GLView::create(const std::string& title) {
    return create(title, defaultWidth, defaultHeight);
}

bool GLView::init(const std::string& title, int width, int height) {
    if (startVideo()) {
        requestContext();
        // Keeps the graphics driver loaded for good, because drivers do not free all of their memory when
        // they are unloaded.
        SDL_GL_LoadLibrary(nullptr);
        window_ = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width,
                                   height, SDL_WINDOW_OPENGL | SDL_WINDOW_ALLOW_HIGHDPI);
    }
    if (!makeContext()) return false;
    takeWhole({static_cast<float>(width), static_cast<float>(height)});
    return true;
}

bool GLView::makeContext() {
    context_ = window_ ? SDL_GL_CreateContext(window_) : nullptr;
    if (!context_) {
        log("There is no window to draw in: %s", SDL_GetError());
        return false;
    }
    SDL_GL_SetSwapInterval(0);  // do not wait for the screen: the frame loop keeps the time
    Director::getInstance()->getRenderer()->recreate();
    return true;
}

bool GLView::renewContext() {
    SDL_GL_DeleteContext(context_);
    return makeContext();
}

GLView::~GLView() {
    if (context_) SDL_GL_DeleteContext(context_);
    if (window_) SDL_DestroyWindow(window_);
}

void GLView::setFrameSize(int width, int height) {
    const Size size(static_cast<float>(width), static_cast<float>(height));
    if (size == askedSize_) return;  // setting the window's size may take a while
    SDL_SetWindowSize(window_, width, height);
    takeWhole(size);
}

void GLView::takeWhole(Size window) {
    askedSize_ = windowSize_ = designSize_ = window;
    frame_ = {{}, window};
}

// Fits the frame into the window, unless the window has no pixels, for example while it is minimised.
bool GLView::followWindow() {
    int units = 0, width = 0, height = 0;
    SDL_GetWindowSize(window_, &units, nullptr);
    SDL_GL_GetDrawableSize(window_, &width, &height);
    if (units < 1 || width < 1 || height < 1) return false;
    const Size window(static_cast<float>(width), static_cast<float>(height));
    density_ = window.width / static_cast<float>(units);
    if (window == windowSize_) return false;
    windowSize_ = window;
    const float growth = std::min(window.width / askedSize_.width, window.height / askedSize_.height);
    const auto grow = [growth](float side) { return std::max(std::round(side * growth), 1.0f); };
    const Size frame(grow(askedSize_.width), grow(askedSize_.height));
    frame_ = {{std::floor((window.width - frame.width) / 2), std::floor((window.height - frame.height) / 2)},
              frame};
    scale_ = {frame.width / designSize_.width, frame.height / designSize_.height};
    Director::getInstance()->getRenderer()->forgetPicture();
    return true;
}

Vec2 GLView::toPoint(Vec2 place) const {
    const Vec2 pixel = Vec2(place.x * density_, windowSize_.height - place.y * density_) - frame_.origin;
    // Divides first: at the frame's edge this gives exactly 1, and so exactly the edge of the picture.
    return {pixel.x / frame_.size.width * designSize_.width,
            pixel.y / frame_.size.height * designSize_.height};
}

void GLView::setDesignResolutionSize(float width, float height, ResolutionPolicy policy) {
    const bool keepsWidth = policy == ResolutionPolicy::FixedWidth;
    const float scale = keepsWidth ? frame_.size.width / width : frame_.size.height / height;
    scale_ = {scale, scale};
    designSize_ = frame_.size * (1 / scale);
    (keepsWidth ? designSize_.width : designSize_.height) = keepsWidth ? width : height;
}

void GLView::touch(TouchPhase phase, intptr_t finger, Vec2 point) {
    if (!Director::getInstance()->isAnimating()) return;
    EventDispatcher& dispatcher = *Director::getInstance()->getEventDispatcher();
    if (phase == TouchPhase::Began) {
        touch(TouchPhase::Cancelled, finger, point);  // if this finger's last touch has never ended
        const RefPtr<Touch> begun = new Touch(static_cast<int>(finger), point);
        begun->release();
        fingers_[finger] = begun;
        return dispatcher.dispatchTouch(begun, phase);
    }
    const auto found = fingers_.find(finger);
    if (found == fingers_.end()) return;
    const RefPtr<Touch> present = found->second;
    if (phase != TouchPhase::Moved) fingers_.erase(found);
    present->moveTo(point);
    dispatcher.dispatchTouch(present, phase);
}

void GLView::keyDown(KeyCode code) {
    const bool pressed = heldKeys_.insert(code).second;
    if (!pressed || !Director::getInstance()->isAnimating()) return;
    Director::getInstance()->getEventDispatcher()->dispatchKey(code, true);
}

void GLView::keyUp(KeyCode code) {
    const bool released = heldKeys_.erase(code) > 0;
    if (!released || !Director::getInstance()->isAnimating()) return;
    Director::getInstance()->getEventDispatcher()->dispatchKey(code, false);
}

void GLView::swapBuffers() {
    // Without a display, swapping the buffers does nothing, and without `glFlush` the driver would then store
    // the commands of more and more frames.
    glFlush();
    SDL_GL_SwapWindow(window_);
}

}  // namespace engine
