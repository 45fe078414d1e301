#pragma once
// The board as players by program see it, and where each of them puts the next shape.

#include <cstdint>
#include <functional>
#include <optional>
#include <vector>

#include "Classes/analysis/BoardRecords.h"

enum class Temper {
    LooksAhead,  // weighs all shapes, and begins with the one that has the best place
    BestPlace,   // takes the shapes from left to right, each to its best place
    Careless,    // puts any shape anywhere
};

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
    using Dice = std::function<int(int sides)>;  // gives 0 to sides - 1

    Board() = default;
    // Bit x + 8 * y for each cell. No line takes those that stay.
    explicit Board(uint64_t cells, uint64_t staying = 0) : cells(cells), staying(staying) {}

    // The best place clears the most lines and then leaves the fewest holes and the smoothest board. Nothing
    // when no shape fits. Shapes without cells have been placed. Only the careless need dice.
    std::optional<Placement> choose(const std::vector<std::vector<engine::Vec2>>& shapes, Temper temper,
                                    const Dice& dice = {}) const;

    void place(const Placement& placement) { cells = placement.cells; }

    BoardGrid grid() const;
    int filledCount() const;

private:
    Placement placementAt(int slot, int anchor, uint64_t shape) const;

    uint64_t cells = 0;
    uint64_t staying = 0;
};
