#pragma once

#include <vector>

#include "engine/drawing/DrawList.h"
#include "engine/drawing/RenderCommand.h"

namespace engine {

// Sorts the commands of a queue by global z and adds them to a draw list. Commands that would change nothing
// in the picture are left out.
class CommandSorter {
public:
    explicit CommandSorter(DrawList& list) : list_(list) {}

    void add(std::vector<RenderCommand*>& queue);

private:
    void addCustom(const CustomCommand& command);
    bool settleLook(TriangleLook& look, const Vertex* vertices, int count) const;

    struct Clip {
        // `start` is the place in the draw list where the clip begins. `inside` is the place where its
        // stencil begins, and later the place where its content begins.
        DrawList::Length start, inside;
        bool isInverted;
        bool hidesAll = false;
    };

    DrawList& list_;
    std::vector<Clip> clips_;  // the clips that have begun but not ended, the innermost last
    int stencils_ = 0;         // how many of `clips_` are still drawing their stencil
};

}  // namespace engine
