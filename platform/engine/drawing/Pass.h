#pragma once

#include "engine/drawing/GLProgramState.h"
#include "engine/drawing/RenderState.h"

namespace engine {

// A pass is an entry of a technique. It tells which program state, if any, and which render settings to draw
// with.
class Pass : public RenderState {
public:
    static Pass* create() { return createObject<Pass>(); }

    // Returns a copy of the pass. The copy has its own program state, so that its uniforms can be changed
    // separately.
    Pass* clone() const;

    GLProgramState* getProgramState() const { return programState_; }
    void setProgramState(GLProgramState* state) { programState_ = state; }

    // Hands the render state and the textures of the pass to GL. The program of the pass must be in use.
    void bind() const override;

private:
    friend class Technique;

    RefPtr<GLProgramState> programState_;
};

}  // namespace engine
