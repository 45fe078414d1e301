#pragma once
// A function that the renderer runs at the command's place.

#include <functional>

#include "engine/drawing/RenderCommand.h"

namespace engine {

// Before the call no vertex array, array buffer or element buffer is bound and unit 0 is active.
class CustomCommand : public RenderCommand {
public:
    CustomCommand() : RenderCommand(Type::Custom) {}

    void init(float globalOrder, const Mat4& modelView = Mat4(), uint32_t flags = 0) {
        reset(globalOrder, modelView);
        flags_ = flags;
        function = nullptr;
    }
    uint32_t getFlags() const { return flags_; }

    std::function<void()> function;

private:
    uint32_t flags_ = 0;
};

}  // namespace engine
