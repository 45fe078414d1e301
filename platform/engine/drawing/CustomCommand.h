#pragma once
// A function that the renderer runs at the command's place.

#include <cstdint>
#include <functional>

#include "engine/drawing/RenderCommand.h"

namespace engine {

// Before the call no vertex array, array buffer or element buffer is bound and unit 0 is active. Nobody can
// tell whether a function would draw the same again, so pictures with one of unknown effect are always drawn.
class CustomCommand : public RenderCommand {
public:
    enum class Effect { Unknown, BeginStencil, BeginInvertedStencil, EndStencil, EndClip };

    CustomCommand() : RenderCommand(Type::Custom) {}

    void init(float globalOrder, const Mat4& modelView = Mat4(), uint32_t /*flags*/ = 0) {
        reset(globalOrder, modelView);
        function = nullptr;
        effect = Effect::Unknown;
    }

    std::function<void()> function;
    Effect effect = Effect::Unknown;
};

}  // namespace engine
