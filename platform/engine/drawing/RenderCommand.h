#pragma once

#include "engine/base/Geometry.h"

namespace engine {

// The base class of the commands by which nodes tell the renderer what to draw. The renderer neither copies
// nor owns them: a command, its vertices and its indices must stay alive and unchanged until the custom event
// "director_after_draw".
class RenderCommand {
public:
    enum class Type { Triangles, Quads, Custom, Group };

    virtual ~RenderCommand() = default;
    Type getType() const { return type_; }
    float getGlobalOrder() const { return globalOrder_; }
    const Mat4& getModelView() const { return modelView_; }

protected:
    explicit RenderCommand(Type type) : type_(type) {}
    void reset(float globalOrder, const Mat4& modelView) {
        globalOrder_ = globalOrder;
        modelView_ = modelView;
    }

private:
    Type type_;
    float globalOrder_ = 0;
    Mat4 modelView_;
};

}  // namespace engine
