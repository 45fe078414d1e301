#pragma once

#include <algorithm>
#include <cmath>

#include "engine/drawing/GLProgramState.h"
#include "engine/drawing/SpriteFrame.h"

// Tells the shader which part of the texture the picture takes, in fractions of the texture's width and
// height. If the picture is stored rotated, the shader sees it rotated.
inline void setTextureRegion(engine::GLProgramState& state, const engine::SpriteFrame& frame) {
    const engine::Vec2 a = frame.getTexCoord({0, 0}), b = frame.getTexCoord({1, 1});
    state.setUniformVec2("u_texRectOffset", {std::min(a.x, b.x), std::min(a.y, b.y)});
    state.setUniformVec2("u_texRectSize", {std::abs(a.x - b.x), std::abs(a.y - b.y)});
}
