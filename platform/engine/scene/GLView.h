#pragma once
// The window with its OpenGL ES 2 context, the design resolution, and the entry for touches and keys.

#include <cstdint>
#include <map>
#include <set>
#include <string>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/events/EventDispatcher.h"
#include "engine/events/KeyCode.h"
#include "engine/events/Touch.h"

struct SDL_Window;

namespace engine {

enum class ResolutionPolicy { FixedHeight, FixedWidth };

// The picture always fills the frame, with one scale for both axes.
class GLView : public Ref {
public:
    // Before the first view is made.
    static void setContextAttributes(int red, int green, int blue, int alpha, int depth, int stencil,
                                     int samples);

    // What `create(title)` takes for the frame: 540 × 960 until the host says otherwise.
    static void setDefaultFrameSize(int width, int height);

    // The context is current afterwards. Null when there is no window to be had. Without a display the window
    // is one that nobody sees.
    static GLView* create(const std::string& title);
    static GLView* create(const std::string& title, int width, int height) {
        return createObject<GLView>(title, width, height);
    }
    bool init(const std::string& title, int width, int height);
    ~GLView() override;

    Size getFrameSize() const { return frameSize_; }  // pixels
    void setFrameSize(int width, int height);         // before the game is launched

    // Keeps one side of the design size and takes the other from the frame's shape. Until it is called a
    // point is a pixel.
    void setDesignResolutionSize(float width, float height, ResolutionPolicy policy);
    Size getDesignResolutionSize() const { return designSize_; }
    Size getVisibleSize() const { return designSize_; }
    Vec2 getVisibleOrigin() const { return {}; }
    Rect getSafeAreaRect() const { return {{}, designSize_}; }

    // Pixel = viewport origin + point × scale.
    Rect getViewportRect() const { return {{}, frameSize_}; }
    float getScaleX() const { return scale_; }
    float getScaleY() const { return scale_; }

    // Frame pixels, y down. Dispatch is done when the call returns. While the frame loop stands, input is
    // dropped.
    void touchesBegin(int count, const intptr_t ids[], const float xs[], const float ys[]);
    void touchesMove(int count, const intptr_t ids[], const float xs[], const float ys[]);
    void touchesEnd(int count, const intptr_t ids[], const float xs[], const float ys[]);
    void touchesCancel(int count, const intptr_t ids[], const float xs[], const float ys[]);

    // Key repeat is dropped.
    void keyDown(KeyCode code);
    void keyUp(KeyCode code);

    void swapBuffers();
    SDL_Window* getWindow() const { return window_; }

private:
    Vec2 toPoint(float x, float y) const { return {x / scale_, (frameSize_.height - y) / scale_}; }
    void goOn(int count, const intptr_t ids[], const float xs[], const float ys[],
              EventDispatcher::TouchPhase phase);

    SDL_Window* window_ = nullptr;
    void* context_ = nullptr;
    Size frameSize_;
    Size designSize_;
    float scale_ = 1;
    std::map<intptr_t, RefPtr<Touch>> fingers_;  // on the screen
    std::set<KeyCode> heldKeys_;
};

}  // namespace engine
