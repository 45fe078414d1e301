#pragma once
// The part of a board that the 3D pictures can show, whatever the board's size: 8 columns and 8 rows, with
// two more rows above and two below.

#include "engine/base/Geometry.h"

namespace perspective {

inline constexpr int window = 8, margin = 2;

// Returns the nearest cell that lies on the board, in the two rows above it or in the two rows below it.
engine::Vec2 clampToWindowRows(engine::Vec2 cell, engine::Size board);
engine::Vec2 clampToBoard(engine::Vec2 cell, engine::Size board);

// Returns where the window shows a cell of the board. A smaller board is shown in the middle of the window.
// Of a larger board the window shows the middle, and a cell outside counts as the nearest one inside.
engine::Vec2 toWindow(engine::Vec2 cell, engine::Size board);

// Returns the number of the picture for a cell of the window: 1 to 64 on the board, less than 1 in the extra
// rows above it, and more than 64 in those below it.
int pictureNumber(engine::Vec2 windowCell);

}  // namespace perspective
