#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "engine/drawing/CustomCommand.h"
#include "engine/drawing/GroupCommand.h"
#include "engine/drawing/TrianglesCommand.h"

namespace engine {

class DrawList;

// Draws the commands that nodes add. Commands with a smaller global z are drawn first, and those with the
// same global z in the order in which they were added. Successive commands with the same texture, program
// state and blend function are drawn in one call.
class Renderer {
public:
    Renderer();
    ~Renderer();

    // `beginFrame` is called before the scene is visited, `endFrame` after it. `endFrame` draws the commands
    // that were added, and saves the picture if `capture` has asked for that. `endFrame` returns whether
    // there is a new picture to show: a frame that would look like the last one is not drawn.
    void beginFrame();
    bool endFrame();

    // `forgetPicture` makes sure that the next frame is drawn, even if nothing has changed. It is called when
    // the window has lost the last picture or has another size. `hasPicture` returns whether the window still
    // shows the last picture.
    void forgetPicture();
    bool hasPicture() const;

    // Makes all GL objects again and sends the custom event "event_renderer_recreated". Called between frames
    // when the window has a new GL context.
    void recreate();

    void addCommand(RenderCommand* command);

    // Commands that are added after `pushGroup` go into the group's own queue, until `popGroup` is called.
    void pushGroup(GroupCommand* group);
    void popGroup();

    // Draws at once the commands that were added outside of frames and passes. Does nothing inside a frame or
    // a pass, because `endFrame` and `endPass` draw everything in order.
    void render();

    // Clears the window or texture that is being drawn to.
    void clear(ColorF color, float depth = 1, int stencil = 0);

    // Hands a blend function to GL. For the alpha channel a source factor of GL_SRC_ALPHA counts as GL_ONE.
    void applyBlendFunc(BlendFunc blend);

    // A pass draws into a frame buffer instead of the window: `endPass` draws all commands that were added
    // since `beginPass` into `frameBuffer`. There may be passes inside passes.
    void beginPass(unsigned frameBuffer, Size size, ColorF color = {}, float depth = 1, int stencil = 0);
    void endPass();
    bool isInPass() const;

    // Returns whether a rectangle may be seen in the window. Before `transform` is applied, the rectangle has
    // its lower left corner at (0, 0). Always returns true during a pass.
    bool isVisible(Size size, const Mat4& transform) const;

    // Saves the picture of the next frame, as jpeg or png depending on the suffix. `file` is a full path, or
    // relative to the writable path. `done` is told whether the picture was saved, and the full path of the
    // file.
    void capture(const std::string& file, std::function<void(bool, const std::string&)> done);

    // Returns the view and projection matrix of the camera for the present target.
    const Mat4& getViewProjection() const;

    // `add...` raises the counts of draw calls and vertices in the present frame, `get...` returns them.
    void addDrawCalls(int count);
    void addVertices(int count);
    int getDrawCalls() const;
    int getVertices() const;

    // Returns the area that was painted for the picture in the window, in square points. Where several things
    // cover each other, the area of each one counts.
    double getPaintedArea() const;

private:
    struct Data;

    void takeWindowQueue(DrawList& list);
    void draw(const DrawList& list);
    void takeCaptures();

    std::unique_ptr<Data> data_;
};

}  // namespace engine
