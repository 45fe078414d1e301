#pragma once
// Puts the commands of a queue in order and on a list, without those that nobody would see.

#include <vector>

#include "engine/drawing/DrawList.h"
#include "engine/drawing/RenderCommand.h"

namespace engine {

class CommandSorter {
public:
    explicit CommandSorter(DrawList& list) : list_(list) {}

    void add(std::vector<RenderCommand*>& queue);

private:
    void addCustom(const CustomCommand& command);
    bool settleLook(TriangleLook& look, const Vertex* vertices, int count) const;

    struct Clip {
        DrawList::Length start, inside;  // of the list, before it and behind its last step
        bool isInverted;
        bool hidesAll = false;
    };

    DrawList& list_;
    std::vector<Clip> clips_;  // open ones, the innermost last
    int stencils_ = 0;         // those of them whose stencil is not finished
};

}  // namespace engine
