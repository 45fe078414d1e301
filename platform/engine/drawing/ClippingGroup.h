#pragma once

#include "engine/drawing/CustomCommand.h"
#include "engine/drawing/GroupCommand.h"
#include "engine/drawing/StencilStateManager.h"

namespace engine {

class Renderer;

// Adds the render commands by which a node clips what it draws. The node's `visit` calls `beginStencil`,
// visits the stencil, calls `beginContent`, visits the content and calls `end`. The stencil and the content
// have a command group each, so that no other command is drawn between those of a group, whatever global z
// the nodes have.
class ClippingGroup {
public:
    ClippingGroup();
    ClippingGroup(const ClippingGroup&) = delete;

    void beginStencil(Renderer* renderer, float globalOrder);
    void beginContent(Renderer* renderer);
    void end(Renderer* renderer);

    void setInverted(bool inverted) { steps_.setInverted(inverted); }
    bool isInverted() const { return steps_.isInverted(); }

private:
    StencilStateManager steps_;
    GroupCommand whole_, stencil_, content_;
    CustomCommand beforeVisit_, afterDrawStencil_, afterVisit_;
};

}  // namespace engine
