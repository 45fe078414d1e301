#pragma once

#include <vector>

#include "engine/base/Vec2.h"

namespace engine {

// Cuts a polygon of any shape into triangles. Returns three corners for each, counter-clockwise. The outline
// may run in either direction and touch itself. Where it crosses itself, triangles may overlap and reach
// beyond it. Fewer than three points give no triangles.
std::vector<Vec2> triangulate(std::vector<Vec2> outline);

}  // namespace engine
