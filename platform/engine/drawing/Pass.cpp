/*
 * Copies a pass along with a clone of its program state, and binds render settings before
 * textures.
 */
#include "engine/drawing/Pass.h"

namespace engine {

Pass* Pass::clone() const {
    Pass* copy = create();
    copy->copyStates(*this);
    if (programState_) copy->programState_ = programState_->clone();
    return copy;
}

void Pass::bind() const {
    RenderState::bind();
    if (programState_) programState_->applyTextures();
}

}  // namespace engine
