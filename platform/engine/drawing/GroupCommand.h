#pragma once

#include <vector>

#include "engine/drawing/RenderCommand.h"

namespace engine {

// A command that holds a queue of other commands. They are sorted among themselves and drawn together, at the
// place of the group.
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
