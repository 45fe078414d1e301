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

// The picture always fills the frame, with one scale for both axes but for the frame's whole pixels.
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

    Size getFrameSize() const { return frame_.size; }  // pixels
    void setFrameSize(int width, int height);          // before the game is launched

    // For hosts whose windows take sizes of their own, or have finer pixels than they are measured in. Makes
    // the frame the largest of its shape in the middle of the window. False when the window is as it was.
    bool followWindow();
    const Rect& getFrame() const { return frame_; }  // in the window's pixels, y up

    // Frame pixels of a place in the window's own units, both y down.
    Vec2 toFrame(Vec2 place) const;

    // Keeps one side of the design size and takes the other from the frame's shape. Until it is called a
    // point is a pixel of the size asked for.
    void setDesignResolutionSize(float width, float height, ResolutionPolicy policy);
    Size getDesignResolutionSize() const { return designSize_; }
    Size getVisibleSize() const { return designSize_; }
    Vec2 getVisibleOrigin() const { return {}; }
    Rect getSafeAreaRect() const { return {{}, designSize_}; }

    // Pixel = viewport origin + point × scale.
    Rect getViewportRect() const { return {{}, frame_.size}; }
    float getScaleX() const { return scale_.x; }
    float getScaleY() const { return scale_.y; }

    // Frame pixels, y down. Dispatch is done when the call returns. While the frame loop stands, input is
    // dropped.
    void touchesBegin(int count, const intptr_t ids[], const float xs[], const float ys[]);
    void touchesMove(int count, const intptr_t ids[], const float xs[], const float ys[]);
    void touchesEnd(int count, const intptr_t ids[], const float xs[], const float ys[]);
    void touchesCancel(int count, const intptr_t ids[], const float xs[], const float ys[]);

    // Key repeat is dropped.
    void keyDown(KeyCode code);
    void keyUp(KeyCode code);

    // A new context in place of the old one, as phones give it after a stay in the background. Everything
    // that was drawn comes back. False when there is none to be had.
    bool renewContext();

    void swapBuffers();
    SDL_Window* getWindow() const { return window_; }

private:
    bool makeContext();
    void takeWhole(Size window);
    Vec2 toPoint(float x, float y) const { return {x / scale_.x, (frame_.size.height - y) / scale_.y}; }
    void goOn(int count, const intptr_t ids[], const float xs[], const float ys[],
              EventDispatcher::TouchPhase phase);

    SDL_Window* window_ = nullptr;
    void* context_ = nullptr;
    Size askedSize_;     // the frame keeps its shape
    Size windowSize_;    // pixels
    float density_ = 1;  // pixels a unit of the window
    Rect frame_;
    Size designSize_;
    Vec2 scale_{1, 1};
    std::map<intptr_t, RefPtr<Touch>> fingers_;  // on the screen
    std::set<KeyCode> heldKeys_;
};

}  // namespace engine
