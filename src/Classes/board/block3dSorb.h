#pragma once
// Finds the cell that a shape in the hand would land on.

#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Vec2.h"

// The board's cell that is nearest to the top left of a shape.
struct ShapePlace {
    // The point in the world for which `cell` was looked up, or (-1, -1) if the shape's present position was
    // used.
    engine::Vec2 position;
    engine::Vec2 corner;        // the middle of the shape's top left cell, on the game layer
    engine::Vec2 cell;          // the board's cell under `corner`
    engine::Vec2 displacement;  // the way from the shape's top left cell to `cell`
    engine::Vec2 snapped;       // the shape's position if it stood exactly on the board's cells
};

// The place where a shape would land on the board.
struct block3dSorbInfo : ShapePlace {
    std::vector<engine::Vec2> cells;  // the shape's cells, relative to the top left of its grid
    bool found = false;               // whether the shape fits at `cell`

    std::vector<engine::Vec2> covered() const;  // the board's cells that the shape would fill
};

namespace block3dSorb {

using CanPut = std::function<bool(const std::vector<engine::Vec2>& cells, engine::Vec2 cell)>;
using Locate = std::function<ShapePlace(engine::Vec2 point)>;

// Returns the place where a shape at `point` would land. If the shape does not fit there, four places around
// `point` are tried, and the nearest one where it fits is returned. If there is none, `found` is false.
std::shared_ptr<block3dSorbInfo> checkSorb(const std::vector<engine::Vec2>& cells, engine::Vec2 point,
                                           const CanPut& canPut, const Locate& locate);

}  // namespace block3dSorb
