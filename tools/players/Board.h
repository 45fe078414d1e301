#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <vector>

#include "Classes/analysis/BoardRecords.h"

enum class Temper {
    LooksAhead,  // compares all shapes, and begins with the one that finds the best place
    BestPlace,   // takes the shapes from left to right, and puts each in its best place
    Careless,    // puts a random shape in a random place where it fits
};

// The board as simulated players see it, and where they put the next shape.
class Board {
public:
    struct Placement {
        int slot;           // index of the shape
        engine::Vec2 cell;  // the cell of the board where the top left of the shape's grid goes
        uint64_t cells;     // the filled cells after the placement, once full lines have been cleared
        int linesCleared;
        int holes;
        int roughness;
    };
    using Dice = std::function<int(int sides)>;  // returns a random number from 0 to `sides` - 1

    Board() = default;
    // `cells` has bit x + 8 * y for each filled cell. `staying` has the bits of the filled cells that full
    // lines do not clear.
    explicit Board(uint64_t cells, uint64_t staying = 0) : cells(cells), staying(staying) {}

    // Returns where a player of this temper puts the next shape, or nothing when no shape fits. The best
    // place clears the most lines, and then leaves the fewest holes and the smoothest board. Shapes without
    // cells are skipped. Only `Careless` needs dice.
    std::optional<Placement> choose(const std::vector<std::vector<engine::Vec2>>& shapes, Temper temper,
                                    const Dice& dice = {}) const;

    void place(const Placement& placement) { cells = placement.cells; }

    BoardGrid grid() const;
    int filledCount() const;

private:
    Placement placementAt(int slot, engine::Vec2 cell, uint64_t shape) const;

    uint64_t cells = 0;
    uint64_t staying = 0;
};
