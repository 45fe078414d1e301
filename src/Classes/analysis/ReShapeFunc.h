#pragma once

#include <vector>

#include "Classes/analysis/BoardRecords.h"

// Converts shapes from the form of the dealing layer to the form that searches need: moved to (0, 0), with
// their outlines.
struct ReShapeFunc {
    // Converts the shapes to the form that searches need, with bit sets for the present board size. No shape
    // may be empty.
    static std::vector<Reshape> reshapeAllShape(const std::vector<std::vector<engine::Vec2>>& shapes);
    // Converts the shapes to the form that searches need, with a weight for each but without bit sets. No
    // shape may be empty.
    static std::vector<Reshape> reshapeAllShape(const std::vector<std::vector<engine::Vec2>>& shapes,
                                                const std::vector<int>& weights);

    // Computes `bestMatchCounts` of every candidate for a board of this size.
    static void reshapesBestMatchCounts(const BoardGrid& board, std::vector<Reshape>& shapes);

    // ---- The steps in which a shape is converted.

    static void convShapeToAlgoVec2(const std::vector<std::vector<engine::Vec2>>& shapes,
                                    std::vector<std::vector<AlgoVec2>>& out);
    // Swaps x and y of every point.
    static void reverseShapeXY(std::vector<AlgoVec2>& points);
    // Moves the points so that their smallest x and y are 0, and returns the size of the box around them.
    static AlgoVec2 reshapeOneShape(std::vector<AlgoVec2>& points);
    // Moves the points so that their smallest x and y are 0, and returns the size of the box around them.
    // `offset` receives what was subtracted.
    static AlgoVec2 reshapeOneShape(std::vector<AlgoVec2>& points, AlgoVec2& offset);
    static std::vector<AlgoVec2> reshapeOneOutline(const std::vector<AlgoVec2>& cells);
    static void reshapeOneSideOutline(Reshape& shape);
    static void reshapeCentroidDispersion(Reshape& shape);
};
