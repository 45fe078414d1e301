#pragma once
// Cuts a polygon of any shape into triangles.

#include <vector>

#include "engine/base/Vec2.h"

namespace engine {

// Three corners a triangle, counter-clockwise, none outside the outline. The outline may run either way round
// and touch itself; where it crosses itself, triangles may overlap and reach beyond it. Fewer than three
// corners give nothing.
std::vector<Vec2> triangulate(std::vector<Vec2> outline);

}  // namespace engine
