#pragma once
// Turns the shapes as the dealing layer keeps them into normalised candidates.

#include <vector>

#include "Classes/analysis/BoardRecords.h"

struct ReShapeFunc {
    // Every shape normalised, with its bit codes for the board size in use. A shape has at least one cell.
    static std::vector<Reshape> reshapeAllShape(const std::vector<std::vector<engine::Vec2>>& shapes);
    // The same with a weight for each shape and without bit codes.
    static std::vector<Reshape> reshapeAllShape(const std::vector<std::vector<engine::Vec2>>& shapes,
                                                const std::vector<int>& weights);

    // Sets the bestMatchCounts of every candidate for a board of this size.
    static void reshapesBestMatchCounts(const BoardGrid& board, std::vector<Reshape>& shapes);

    // The steps of the normalisation.
    static void convShapeToAlgoVec2(const std::vector<std::vector<engine::Vec2>>& shapes,
                                    std::vector<std::vector<AlgoVec2>>& out);
    static void reverseShapeXY(std::vector<AlgoVec2>& points);
    // Moves the points to the origin and returns the size of their box; `offset` receives what was taken off.
    static AlgoVec2 reshapeOneShape(std::vector<AlgoVec2>& points);
    static AlgoVec2 reshapeOneShape(std::vector<AlgoVec2>& points, AlgoVec2& offset);
    static std::vector<AlgoVec2> reshapeOneOutline(const std::vector<AlgoVec2>& cells);
    static void reshapeOneSideOutline(Reshape& shape);
    static void reshapeCentroidDispersion(Reshape& shape);
};
