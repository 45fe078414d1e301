#pragma once

#include <functional>
#include <vector>

#include "Classes/dealing/ShapeTemplateManager.h"

struct AlgoSolution;

// The result of one search. The strategy and the game receive it.
struct SubThreadReturn {
    static constexpr int noTime = 2147483647;  // the value of `usedTimeMs` when the time was not measured

    SubThreadReturn() = default;
    explicit SubThreadReturn(const AlgoSolution& solution);

    bool solvable = false;  // whether three shapes were found
    int usedTimeMs = 0;
    std::vector<int> shapeIndices;     // the chosen shapes, as positions in `candidates`
    std::vector<engine::Vec2> points;  // where the search put the shapes; empty if it does not tell

    // The global ids of the chosen shapes. The controller fills in the list when the search has found shapes.
    std::vector<int> shapeIds;
    std::vector<std::vector<engine::Vec2>> shapeCells;

    // Whether some shape can complete three lines or more at once. Only set by
    // BlockShapeDirector::isHasHighHitMatch.
    bool hasHighHit = false;
    // Whether some shape can complete three or more lines at once, and these lines lie close together. Only
    // set by BlockShapeDirector::isHasHighHitMatch.
    bool hasDominantHighHit = false;

    ShapesGroup candidates;  // the shapes that the search chose from; empty when its time ran out
};

// Receives the answer to a deal request, on the main thread. `solvable` is the same as `result.solvable`.
using GameCallback = std::function<void(bool solvable, const SubThreadReturn& result)>;
