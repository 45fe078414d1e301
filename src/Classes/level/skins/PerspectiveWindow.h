#pragma once
// What the 3D pictures show of a board of any size: 8 columns and 8 rows, with two more rows above and below.

#include "engine/base/Geometry.h"

namespace perspective {

inline constexpr int window = 8, margin = 2;

engine::Vec2 clampToWindowRows(engine::Vec2 cell, engine::Size board);  // the board and both margins
engine::Vec2 clampToBoard(engine::Vec2 cell, engine::Size board);

// Short sides are centred in the window, of long ones it shows the middle.
engine::Vec2 toWindow(engine::Vec2 cell, engine::Size board);

int pictureNumber(engine::Vec2 windowCell);  // 1 to 64

}  // namespace perspective
