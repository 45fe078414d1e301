#pragma once
// The window with its OpenGL ES 2 context, the design resolution, and the entry for touches and keys.

#include <cstdint>
#include <string>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/events/KeyCode.h"

struct SDL_Window;

namespace engine {

enum class ResolutionPolicy { FixedHeight, FixedWidth };

class GLView : public Ref {
public:
    // Before the first view is made.
    static void setContextAttributes(int red, int green, int blue, int alpha, int depth, int stencil,
                                     int samples);

    // The context is current afterwards. Null when there is no window to be had.
    static GLView* create(const std::string& title);  // 540 × 960 unless `setFrameSizeForNextView` was called
    static GLView* create(const std::string& title, int width, int height);
    ~GLView() override;

    // What `create(title)` takes: the desktop program sets it from its options.
    static void setDefaultFrameSize(int width, int height);

    Size getFrameSize() const { return frameSize_; }  // pixels

    // Keeps one side of the design size and takes the other from the frame's shape.
    void setDesignResolutionSize(float width, float height, ResolutionPolicy policy);
    Size getDesignResolutionSize() const { return designSize_; }
    ResolutionPolicy getResolutionPolicy() const { return policy_; }
    Size getVisibleSize() const { return designSize_; }
    Vec2 getVisibleOrigin() const { return {}; }
    Rect getSafeAreaRect() const { return {{}, designSize_}; }

    // Pixel = viewport origin + point × scale.
    Rect getViewportRect() const { return {{}, frameSize_}; }
    float getScaleX() const { return scale_; }
    float getScaleY() const { return scale_; }

    // Frame pixels, y down. Dispatch is done when the call returns.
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
    GLView() = default;
    bool init(const std::string& title, int width, int height);

    SDL_Window* window_ = nullptr;
    void* context_ = nullptr;
    Size frameSize_;
    Size designSize_;
    ResolutionPolicy policy_ = ResolutionPolicy::FixedWidth;
    float scale_ = 1;
};

}  // namespace engine
