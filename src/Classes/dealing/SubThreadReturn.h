#pragma once
// The answer of one search on its way to the strategy and the game.

#include <functional>
#include <vector>

#include "Classes/dealing/ShapeTemplateManager.h"

struct AlgoSolution;

struct SubThreadReturn {
    static constexpr int noTime = 2147483647;  // the time of an answer that no search has measured

    SubThreadReturn() = default;
    explicit SubThreadReturn(const AlgoSolution& solution);

    bool solvable = false;  // three shapes were chosen
    int usedTimeMs = 0;
    std::vector<int> shapeIndices;     // positions in `candidates`
    std::vector<engine::Vec2> points;  // where the search placed the shapes

    // The chosen shapes by global id, and their cells. Set by the controller, for a solvable answer only.
    std::vector<int> shapeIds;
    std::vector<std::vector<engine::Vec2>> shapeCells;

    // Set by the high-hit check only: some shape can complete three lines or more at once, and some such
    // shape has lines close together.
    bool hasHighHit = false;
    bool hasDominantHighHit = false;

    ShapesGroup candidates;  // what was searched; empty when the time ran out
};

// Receives the answer to a deal request, on the main thread. The flag is the record's own `solvable`.
using GameCallback = std::function<void(bool solvable, const SubThreadReturn& result)>;
