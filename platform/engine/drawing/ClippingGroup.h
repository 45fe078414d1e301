#pragma once
// The commands by which a node clips what it submits: the steps of the stencil, and groups that keep stencil
// and content between them whatever global z their nodes have.

#include "engine/drawing/CustomCommand.h"
#include "engine/drawing/GroupCommand.h"
#include "engine/drawing/StencilStateManager.h"

namespace engine {

class Renderer;

// A node that clips owns one. In its visit it calls the three functions in this order, submits the stencil
// after the first and the content after the second.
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
