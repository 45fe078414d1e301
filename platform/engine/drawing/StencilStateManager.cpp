/*
 * Gives each nested clip its own stencil bit, while `current` mirrors the settings that `setState`
 * hands to GL. `beforeVisit` saves the outer settings in `before_`, and the two later steps start
 * from that copy, so the three calls must run in order.
 */
#include "engine/drawing/StencilStateManager.h"

#include "engine/drawing/GLContext.h"
#include "engine/drawing/LogOnce.h"

namespace engine {

namespace {

constexpr int levels = 8;

StencilStateManager::State current;

}  // namespace

StencilStateManager::State StencilStateManager::getState() {
    return current;
}

void StencilStateManager::setState(const State& state) {
    current = state;
    glColorMask(state.color, state.color, state.color, state.color);
    glStencilMask(state.write);
    if (state.test == 0 && state.write == 0) {
        glDisable(GL_STENCIL_TEST);
        return;
    }
    const GLenum drawn = state.write == 0 ? GL_KEEP : state.value ? GL_REPLACE : GL_ZERO;
    glEnable(GL_STENCIL_TEST);
    glStencilFunc(GL_EQUAL, 0xFF, state.test);
    glStencilOp(GL_KEEP, drawn, drawn);
}

void StencilStateManager::beforeVisit() {
    before_ = current;
    State state = before_;
    state.color = false;
    if (before_.level == levels) {
        logOnce("More than 8 clipping nodes inside one another: the innermost does not clip");
        state.write = 0;
    } else {
        state.write = 1u << before_.level;
        state.value = !inverted_;
        // `glClear` obeys the stencil mask. Without this line it could wipe the bits of outer
        // clips.
        glStencilMask(state.write);
        glClearStencil(inverted_ ? 0xFF : 0);
        glClear(GL_STENCIL_BUFFER_BIT);
        state.test = 0;
        ++state.level;
    }
    setState(state);
}

// Prepares for drawing the children. If this node is part of another node's stencil, its children are drawn
// into that stencil.
void StencilStateManager::afterDrawStencil() {
    State state = before_;
    if (current.level > before_.level) {
        state.level = current.level;
        // Outer bits stay in the test. For a clip inside one other, test 1 gains bit 2 and becomes
        // 3, so a pixel must lie in both.
        state.test |= 1u << before_.level;
    }
    setState(state);
}

void StencilStateManager::afterVisit() {
    setState(before_);
}

}  // namespace engine
