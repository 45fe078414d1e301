#pragma once
// The board of a simulated game, and where a simple player puts a shape.

#include <cstdint>
#include <optional>
#include <vector>

#include "Classes/analysis/BoardRecords.h"

class Board {
public:
    struct Placement {
        int slot;        // which of the shapes
        int anchor;      // cell x + 8 * y of its corner
        uint64_t cells;  // the board afterwards
        int linesCleared;
        int holes;
        int roughness;
    };

    Board() = default;
    // Bit x + 8 * y for each cell. No line takes those that stay.
    explicit Board(uint64_t cells, uint64_t staying = 0) : cells(cells), staying(staying) {}

    // The placement that clears the most lines and then leaves the fewest holes and the smoothest board.
    // Nothing when no shape fits. Shapes without cells have been placed.
    std::optional<Placement> bestPlacement(const std::vector<std::vector<engine::Vec2>>& shapes) const;

    void place(const Placement& placement) { cells = placement.cells; }

    BoardGrid grid() const;
    int filledCount() const;

private:
    uint64_t cells = 0;
    uint64_t staying = 0;
};
