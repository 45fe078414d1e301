#pragma once
// A queue of its own: sorted within itself and drawn at its own place as a whole.

#include <vector>

#include "engine/drawing/RenderCommand.h"

namespace engine {

class GroupCommand : public RenderCommand {
public:
    GroupCommand() : RenderCommand(Type::Group) {}

    void init(float globalOrder) {
        reset(globalOrder, Mat4());
        queue.clear();
    }

    std::vector<RenderCommand*> queue;
};

}  // namespace engine
