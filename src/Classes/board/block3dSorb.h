#pragma once
// Finds the cell that a shape in the hand would land on.

#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Vec2.h"

// The cell that is nearest to a shape.
struct ShapePlace {
    engine::Vec2 position;      // that was asked about, in the world
    engine::Vec2 corner;        // the middle of the grid's top left cell, on the board
    engine::Vec2 cell;          // the board's cell for it
    engine::Vec2 displacement;  // from the corner to the middle of that cell
    engine::Vec2 snapped;       // where the shape stands exactly on its cells
};

// A place for a shape. Its cells count from the top left of its grid.
struct block3dSorbInfo : ShapePlace {
    std::vector<engine::Vec2> cells;
    bool found = false;  // the shape fits there

    std::vector<engine::Vec2> covered() const;  // the board's cells that it would fill
};

namespace block3dSorb {

using CanPut = std::function<bool(const std::vector<engine::Vec2>& cells, engine::Vec2 cell)>;
using Locate = std::function<ShapePlace(engine::Vec2 point)>;

// A shape that does not fit right there may snap to the nearest of four places around.
std::shared_ptr<block3dSorbInfo> checkSorb(const std::vector<engine::Vec2>& cells, engine::Vec2 point,
                                           const CanPut& canPut, const Locate& locate);

}  // namespace block3dSorb
