#pragma once
// The answer of one search on its way to the strategy and the game.

#include <functional>
#include <vector>

#include "Classes/dealing/ShapeTemplateManager.h"

struct AlgoSolution;

struct SubThreadReturn {
    static constexpr int noTime = 2147483647;  // `usedTimeMs` of an answer whose time was not measured

    SubThreadReturn() = default;
    explicit SubThreadReturn(const AlgoSolution& solution);

    bool solvable = false;  // whether three shapes were found
    int usedTimeMs = 0;
    std::vector<int> shapeIndices;     // the chosen shapes, as positions in `candidates`
    std::vector<engine::Vec2> points;  // where the search placed the shapes

    // The global ids of the chosen shapes, and their cells. The controller fills them in when the answer is
    // solvable.
    std::vector<int> shapeIds;
    std::vector<std::vector<engine::Vec2>> shapeCells;

    // Whether some shape can complete three lines or more at once. Only BlockShapeDirector::isHasHighHitMatch
    // sets it.
    bool hasHighHit = false;
    // Like `hasHighHit`, but only for lines that lie close together.
    bool hasDominantHighHit = false;

    ShapesGroup candidates;  // the shapes that the search chose from; empty when its time ran out
};

// Receives the answer to a deal request, on the main thread. `solvable` is the same as `result.solvable`.
using GameCallback = std::function<void(bool solvable, const SubThreadReturn& result)>;
