#pragma once
// Collects the commands of a frame and draws them in order.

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

// Order: global z ascending, equal values in order of submission. Neighbours with equal texture, program
// state and blend function are drawn in one call.
class Renderer {
public:
    Renderer();
    ~Renderer();

    // Around the visit of the scene. The second draws what was submitted and takes the captures asked for. It
    // answers whether there is a new picture to show: what would look like the last one is not drawn.
    void beginFrame();
    bool endFrame();

    // The next frame is drawn whatever it looks like: the window has lost its picture, or got another one.
    void forgetPicture();
    bool hasPicture() const;

    void addCommand(RenderCommand* command);

    // What follows goes into the group's own queue, until it is popped.
    void pushGroup(GroupCommand* group);
    void popGroup();

    // Draws what was submitted outside of frames and passes. Inside one it does nothing: the end of that
    // draws everything, in order.
    void render();

    // Clears the target that is being drawn to.
    void clear(ColorF color, float depth = 1, int stencil = 0);

    // Blend pairs are GL numbers. For alpha a source factor of 770 counts as 1.
    void applyBlendFunc(BlendFunc blend);

    // A pass into another target: what is submitted between the two calls is drawn by the second, into the
    // frame buffer given, and leaves the frame's own queue alone. Passes may nest.
    void beginPass(unsigned frameBuffer, Size pixels, Size points, ColorF color = {}, float depth = 1,
                   int stencil = 0);
    void endPass();
    bool isInPass() const;

    // Whether a rectangle from the origin, so transformed, may show in the window. In a pass: always.
    bool isVisible(Size size, const Mat4& transform) const;

    // After the next frame, saves the screen under the writable path as jpeg or png by suffix.
    void capture(const std::string& file, std::function<void(bool, const std::string&)> done);

    // Projection and view of the camera that draws the present target.
    const Mat4& getViewProjection() const;

    // Set to 0 each frame.
    void addDrawCalls(int count);
    void addVertices(int count);
    int getDrawCalls() const;
    int getVertices() const;

    // What was painted for the picture in the window, in points. What lies over each other counts each time.
    double getPaintedArea() const;

private:
    struct Data;

    void takeWindowQueue(DrawList& list);
    void draw(const DrawList& list);
    void takeCaptures();

    std::unique_ptr<Data> data_;
};

}  // namespace engine
