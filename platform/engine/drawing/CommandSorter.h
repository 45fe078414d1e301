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

    DrawList& list_;
    int stencils_ = 0;  // open ones, inside one another
};

}  // namespace engine
