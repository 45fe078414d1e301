#pragma once
// One step of drawing with a material: a program state, which may be missing, and its render state.

#include "engine/drawing/GLProgramState.h"
#include "engine/drawing/RenderState.h"

namespace engine {

class Pass : public RenderState {
public:
    static Pass* create() { return createObject<Pass>(); }
    bool init() { return true; }

    // Returns a copy with a program state, and so uniform values, of its own.
    Pass* clone() const;

    GLProgramState* getProgramState() const { return programState_; }
    void setProgramState(GLProgramState* state) { programState_ = state; }

    // Also hands the textures of the program state to GL. Its program must be in use.
    void bind() const override;

private:
    friend class Technique;

    RefPtr<GLProgramState> programState_;
};

}  // namespace engine
