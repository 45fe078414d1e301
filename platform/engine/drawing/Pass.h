#pragma once
// One way through the renderer: a program state, which may be missing, with its render state.

#include "engine/drawing/GLProgramState.h"
#include "engine/drawing/RenderState.h"

namespace engine {

class Pass : public RenderState {
public:
    static Pass* create() { return createObject<Pass>(); }
    bool init() { return true; }

    // With a program state, and so uniform values, of its own.
    Pass* clone() const;

    GLProgramState* getProgramState() const { return programState_; }
    void setProgramState(GLProgramState* state) { programState_ = state; }

    // Also puts the textures of the program state, whose program is in use, on their units.
    void bind() const override;

private:
    friend class Technique;

    RefPtr<GLProgramState> programState_;
};

}  // namespace engine
