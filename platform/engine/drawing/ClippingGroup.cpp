/*
 * Nests a stencil group and a content group in one outer group, with custom commands before,
 * between and after them that switch the clipping steps. Each call closes a group that an earlier
 * call opened, so a missing or misplaced call unbalances the renderer's group stack.
 */
#include "engine/drawing/ClippingGroup.h"

#include "engine/drawing/Renderer.h"

namespace engine {

namespace {

void openGroup(Renderer* renderer, GroupCommand& group, float globalOrder) {
    group.init(globalOrder);
    renderer->addCommand(&group);
    renderer->pushGroup(&group);
}

}  // namespace

ClippingGroup::ClippingGroup() {
    beforeVisit_.function = [this] { steps_.beforeVisit(); };
    afterDrawStencil_.function = [this] { steps_.afterDrawStencil(); };
    afterDrawStencil_.effect = CustomCommand::Effect::EndStencil;
    afterVisit_.function = [this] { steps_.afterVisit(); };
    afterVisit_.effect = CustomCommand::Effect::EndClip;
}

void ClippingGroup::beginStencil(Renderer* renderer, float globalOrder) {
    using Effect = CustomCommand::Effect;
    // Chosen at each visit, because `setInverted` may have been called since the last one.
    beforeVisit_.effect = isInverted() ? Effect::BeginInvertedStencil : Effect::BeginStencil;
    openGroup(renderer, whole_, globalOrder);
    renderer->addCommand(&beforeVisit_);
    // Only the outer group carries the node's global z; this one is sorted inside the outer queue.
    openGroup(renderer, stencil_, 0);
}

void ClippingGroup::beginContent(Renderer* renderer) {
    renderer->popGroup();
    renderer->addCommand(&afterDrawStencil_);
    openGroup(renderer, content_, 0);
}

void ClippingGroup::end(Renderer* renderer) {
    renderer->popGroup();
    renderer->addCommand(&afterVisit_);
    renderer->popGroup();
}

}  // namespace engine
