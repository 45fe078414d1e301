#pragma once

#include <functional>

#include "engine/drawing/RenderCommand.h"

namespace engine {

// A render command that calls `function` when it is drawn. At that moment no vertex array, array buffer or
// element buffer is bound, and texture unit 0 is active. The renderer cannot know what a function with
// `Effect::Unknown` draws, so a frame with such a command is always drawn.
class CustomCommand : public RenderCommand {
public:
    enum class Effect { Unknown, BeginStencil, BeginInvertedStencil, EndStencil, EndClip };

    CustomCommand() : RenderCommand(Type::Custom) {}

    void init(float globalOrder) {
        reset(globalOrder, Mat4());
        function = nullptr;
        effect = Effect::Unknown;
    }

    std::function<void()> function;
    Effect effect = Effect::Unknown;
};

}  // namespace engine
