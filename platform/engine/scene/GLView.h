#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <string>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/events/KeyCode.h"
#include "engine/events/Touch.h"

struct SDL_Window;

namespace engine {

enum class ResolutionPolicy { FixedHeight, FixedWidth };

// The game's window, with its OpenGL ES 2 context and its design resolution. The host reports touches and
// keys to it. The picture fills the frame, which is the part of the window that the game uses. Both axes have
// the same scale, apart from rounding to whole pixels.
class GLView : public Ref {
public:
    // Sets how many bits the window has for each colour channel, for depth and for the stencil, and how many
    // samples for each pixel. Must be called before the first view is made.
    static void setContextAttributes(int red, int green, int blue, int alpha, int depth, int stencil,
                                     int samples);

    // Sets the size in pixels of the frame that `create(title)` makes. The default is 540 × 960.
    static void setDefaultFrameSize(int width, int height);

    // Opens a window and makes its GL context current. Returns null when that fails. Without a display the
    // window is invisible.
    static GLView* create(const std::string& title);
    static GLView* create(const std::string& title, int width, int height) {
        return createObject<GLView>(title, width, height);
    }
    bool init(const std::string& title, int width, int height);
    ~GLView() override;

    Size getFrameSize() const { return frame_.size; }  // the frame's size in pixels
    void setFrameSize(int width, int height);          // call this only before the game is launched

    // Fits the frame into the window: it becomes as large as possible, keeps its shape and lies in the
    // middle. The host calls this when the size or the pixel density of the window may have changed. Returns
    // false when the frame stays as it was.
    bool followWindow();
    // Returns where the frame lies in the window, in pixels from the window's lower left corner.
    const Rect& getFrame() const { return frame_; }

    // Returns the design point that lies at a place of the window. Places are in the window's units, with y
    // downwards.
    Vec2 toPoint(Vec2 place) const;

    // Sets the size of the picture in design points. `policy` says whether the width or the height is kept as
    // given. The other one follows from the shape of the frame. Before the first call, the design size is the
    // frame size that was asked for.
    void setDesignResolutionSize(float width, float height, ResolutionPolicy policy);
    Size getDesignResolutionSize() const { return designSize_; }
    Rect getSafeAreaRect() const { return {{}, designSize_}; }

    // `getScaleX` and `getScaleY` tell how many pixels of the frame a design point has.
    float getScaleX() const { return scale_.x; }
    float getScaleY() const { return scale_.y; }

    // Tells the listeners what a finger does at a design point. `finger` is a number by which the finger is
    // known until it leaves the screen. While the frame loop is stopped, touches are ignored.
    void touch(TouchPhase phase, intptr_t finger, Vec2 point);

    // `keyDown` and `keyUp` tell the listeners that a key was pressed or released, unless the frame loop is
    // stopped. Repeated reports of a key that is held down are ignored.
    void keyDown(KeyCode code);
    void keyUp(KeyCode code);

    // Replaces the GL context by a new one and makes all GL objects again. Phones do this after a time in the
    // background. Returns false when there is no new context.
    bool renewContext();

    void swapBuffers();
    SDL_Window* getWindow() const { return window_; }

private:
    bool makeContext();
    void takeWhole(Size window);

    SDL_Window* window_ = nullptr;
    void* context_ = nullptr;
    Size askedSize_;     // the frame size that was asked for; the frame always keeps this shape
    Size windowSize_;    // the window's size in pixels
    float density_ = 1;  // pixels for each unit of the window
    Rect frame_;
    Size designSize_;
    Vec2 scale_{1, 1};
    std::map<intptr_t, RefPtr<Touch>> fingers_;  // the fingers on the screen, by their numbers
    std::set<KeyCode> heldKeys_;
};

}  // namespace engine
