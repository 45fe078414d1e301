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

// The picture fills the frame, the part of the window that the game uses. Both axes have the same scale,
// apart from rounding to whole pixels.
class GLView : public Ref {
public:
    // Sets how many bits each channel of the window has, and how many samples a pixel. Must be called before
    // the first view is made.
    static void setContextAttributes(int red, int green, int blue, int alpha, int depth, int stencil,
                                     int samples);

    // Sets the frame size of `create(title)`, in pixels. It is 540 × 960 by default.
    static void setDefaultFrameSize(int width, int height);

    // Opens a window and makes its GL context current. Returns null when that fails. Without a display the
    // window is invisible.
    static GLView* create(const std::string& title);
    static GLView* create(const std::string& title, int width, int height) {
        return createObject<GLView>(title, width, height);
    }
    bool init(const std::string& title, int width, int height);
    ~GLView() override;

    Size getFrameSize() const { return frame_.size; }  // in pixels
    void setFrameSize(int width, int height);          // only before the game is launched

    // Called by the host when the window may have another size or finer pixels. Makes the frame as large as
    // the window allows, in the shape that it had, and in the middle. Returns false when the frame stays as
    // it was.
    bool followWindow();
    const Rect& getFrame() const { return frame_; }  // in the window's pixels, y up

    // Converts a place from the window's own units to pixels of the frame. In both, y goes down.
    Vec2 toFrame(Vec2 place) const;

    // Sets the size of the picture in design points. `policy` names the side that is kept; the other follows
    // from the shape of the frame. Until this is called, the design size is the size in pixels that was asked
    // for the frame.
    void setDesignResolutionSize(float width, float height, ResolutionPolicy policy);
    Size getDesignResolutionSize() const { return designSize_; }
    Size getVisibleSize() const { return designSize_; }
    Vec2 getVisibleOrigin() const { return {}; }
    Rect getSafeAreaRect() const { return {{}, designSize_}; }

    // A point is drawn at the pixel viewport origin + point × scale.
    Rect getViewportRect() const { return {{}, frame_.size}; }
    float getScaleX() const { return scale_.x; }
    float getScaleY() const { return scale_.y; }

    // These hand touches to the listeners before they return. Places are in pixels of the frame, with y down.
    // While the frame loop is stopped, touches are ignored.
    void touchesBegin(int count, const intptr_t ids[], const float xs[], const float ys[]);
    void touchesMove(int count, const intptr_t ids[], const float xs[], const float ys[]);
    void touchesEnd(int count, const intptr_t ids[], const float xs[], const float ys[]);
    void touchesCancel(int count, const intptr_t ids[], const float xs[], const float ys[]);

    // These hand a key to the listeners. Repeated reports of a key that is held down are ignored.
    void keyDown(KeyCode code);
    void keyUp(KeyCode code);

    // Replaces the GL context by a new one, as phones do after a time in the background, and makes all GL
    // objects again. Returns false when that fails.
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
    Size askedSize_;     // the frame size that was asked for; the frame keeps its shape
    Size windowSize_;    // in pixels
    float density_ = 1;  // pixels for each unit of the window
    Rect frame_;
    Size designSize_;
    Vec2 scale_{1, 1};
    std::map<intptr_t, RefPtr<Touch>> fingers_;  // those on the screen, by their ids
    std::set<KeyCode> heldKeys_;
};

}  // namespace engine
