/*
 * Turns lists of points into shape records that the matching code can use. Each list is moved so
 * that its box starts at (0, 0), and from the moved cells come the outline, its parts by side and
 * the dispersion. The steps build on each other, and `normalised` runs them in the order they
 * need. The best placement counts depend on the board size, so they are set in a separate call on
 * finished shapes.
 */
#include "Classes/analysis/ReShapeFunc.h"

#include <algorithm>
#include <array>
#include <cassert>
#include <utility>

#include "Classes/analysis/OutlineWork.h"

namespace {

Reshape normalised(std::vector<AlgoVec2> points, int index) {
    assert(!points.empty());
    Reshape shape;
    shape.index = index;
    // This must come first, because it moves the points and the outline is computed from the moved
    // ones. The side lists in turn read the size, the outline and the cells, so these are stored
    // before reshapeOneSideOutline runs.
    shape.size = ReShapeFunc::reshapeOneShape(points, shape.offset);
    shape.outline = ReShapeFunc::reshapeOneOutline(points);
    shape.cells = std::move(points);
    ReShapeFunc::reshapeOneSideOutline(shape);
    ReShapeFunc::reshapeCentroidDispersion(shape);
    return shape;
}

// Returns roughly how many placements a shape has at best, for each number of filled cells. To find out,
// fills the board cell by cell, always where the shape loses the least room. `box` is the size of the shape's
// box, `gaps` the number of cells in the box that do not belong to the shape.
std::vector<int> bestPlacements(AlgoVec2 board, AlgoVec2 box, int gaps) {
    const int reachX = box.x - 1, reachY = box.y - 1;
    const int onEmptyBoard = (board.x - reachX) * (board.y - reachY);
    const int cells = board.x * board.y;
    int freeX = board.x, freeY = board.y;  // number of columns and rows that are not filled yet
    int strip = 0;                         // number of filled cells in the row or column that is being filled
    int lost = 0;

    std::vector<int> counts;
    // Fills one more cell of a strip of `length` free cells. Each of the first length - reach
    // cells blocks one more position of the box. After that the box no longer fits across the
    // strip, so the last `reach` cells cost nothing. On 8 x 8 cells with a 2 x 2 box, the first
    // strip costs 7 positions and leaves 49 - 7 = 42, which is 6 x 7.
    const auto fillNext = [&](int& length, int& depth, int reach) {
        if (strip < length - reach) {
            ++lost;
            ++strip;
        } else if (++strip == length) {
            strip = 0;
            --depth;
        }
    };
    for (int i = 0; i < cells; ++i) {
        if (i < gaps) counts.push_back(onEmptyBoard);
        // Picks the direction in which the larger share of a strip costs nothing. This compares
        // reachX / freeX with reachY / freeY, multiplied out to stay with integers. In the example
        // above, 1 * 8 is more than 1 * 7 after the first strip, so the next one runs along x.
        // Both lengths change only when a strip ends, so the choice holds until then.
        const int alongX = reachX * freeY, alongY = reachY * freeX;
        if (alongX > alongY || (alongX == alongY && freeX < freeY))
            fillNext(freeX, freeY, reachX);
        else
            fillNext(freeY, freeX, reachY);
        counts.push_back(onEmptyBoard - lost);
        // The free part is now exactly as large as the box, so one position is left. For a 2 x 2
        // box without gaps, this appends 1 and then three zeros.
        if (freeX == box.x && freeY == box.y) {
            counts.push_back(1);
            counts.resize(counts.size() + std::max(0, box.x * box.y - 1 - gaps), 0);
            break;
        }
    }
    return counts;
}

}  // namespace

std::vector<Reshape> ReShapeFunc::reshapeAllShape(const std::vector<std::vector<engine::Vec2>>& shapes) {
    std::vector<Reshape> reshapes = reshapeAllShape(shapes, std::vector<int>(shapes.size()));
    // The overload with weights does not call convToBit, so its shapes come back without this
    // step.
    for (Reshape& shape : reshapes) shape.convToBit();
    return reshapes;
}

std::vector<Reshape> ReShapeFunc::reshapeAllShape(const std::vector<std::vector<engine::Vec2>>& shapes,
                                                  const std::vector<int>& weights) {
    std::vector<std::vector<AlgoVec2>> points;
    convShapeToAlgoVec2(shapes, points);
    std::vector<Reshape> reshapes;
    reshapes.reserve(shapes.size());
    for (size_t i = 0; i < shapes.size(); ++i) {
        reshapes.push_back(normalised(std::move(points[i]), static_cast<int>(i)));
        reshapes.back().weight = i < weights.size() ? weights[i] : 0;
    }
    return reshapes;
}

// Reads `innerOutline`, so reshapeOneSideOutline must have run on the shapes.
void ReShapeFunc::reshapesBestMatchCounts(const BoardGrid& board, std::vector<Reshape>& shapes) {
    for (Reshape& shape : shapes)
        shape.bestMatchCounts =
            bestPlacements(sizeOf(board), shape.size, static_cast<int>(shape.innerOutline.size()));
}

void ReShapeFunc::convShapeToAlgoVec2(const std::vector<std::vector<engine::Vec2>>& shapes,
                                      std::vector<std::vector<AlgoVec2>>& out) {
    for (const std::vector<engine::Vec2>& shape : shapes) out.emplace_back(shape.begin(), shape.end());
}

void ReShapeFunc::reverseShapeXY(std::vector<AlgoVec2>& points) {
    for (AlgoVec2& point : points) std::swap(point.x, point.y);
}

AlgoVec2 ReShapeFunc::reshapeOneShape(std::vector<AlgoVec2>& points) {
    AlgoVec2 offset;
    return reshapeOneShape(points, offset);
}

AlgoVec2 ReShapeFunc::reshapeOneShape(std::vector<AlgoVec2>& points, AlgoVec2& offset) {
    if (points.empty()) return offset = {};
    AlgoVec2 least = points[0], most = points[0];
    // For (2, 5), (3, 5) and (3, 6), `least` is (2, 5) and `most` is (3, 6). The cells become (0,
    // 0), (1, 0) and (1, 1), the size is 2 x 2, and adding the offset (2, 5) gives the old points
    // back.
    for (const AlgoVec2 point : points) {
        least = {std::min(least.x, point.x), std::min(least.y, point.y)};
        most = {std::max(most.x, point.x), std::max(most.y, point.y)};
    }
    for (AlgoVec2& point : points) point = point - least;
    offset = least;
    return most - least + AlgoVec2(1, 1);
}

// Lists each neighbour once, even if it touches several cells: two cells side by side have six.
// Coordinates can be -1 or equal to the box size.
std::vector<AlgoVec2> ReShapeFunc::reshapeOneOutline(const std::vector<AlgoVec2>& cells) {
    std::vector<AlgoVec2> outline;
    for (const AlgoVec2 cell : cells)
        for (const AlgoVec2 step : {AlgoVec2(0, -1), AlgoVec2(0, 1), AlgoVec2(-1, 0), AlgoVec2(1, 0)})
            if (const AlgoVec2 next = cell + step; !contains(outline, next) && !contains(cells, next))
                outline.push_back(next);
    return outline;
}

void ReShapeFunc::reshapeOneSideOutline(Reshape& shape) {
    const AlgoVec2 size = shape.size;
    const auto isCell = [&](int x, int y) { return contains(shape.cells, {x, y}); };
    const auto pick = [&](std::vector<AlgoVec2>& list, auto belongs) {
        list.clear();
        std::copy_if(shape.outline.begin(), shape.outline.end(), std::back_inserter(list), belongs);
    };
    // y grows downwards, so a cell below the shape has a shape cell at y - 1. The lists overlap: a
    // cell in a notch can belong to several sides.
    pick(shape.belowOutline, [&](AlgoVec2 p) { return isCell(p.x, p.y - 1); });
    pick(shape.aboveOutline, [&](AlgoVec2 p) { return isCell(p.x, p.y + 1); });
    pick(shape.rightOutline, [&](AlgoVec2 p) { return isCell(p.x - 1, p.y); });
    pick(shape.leftOutline, [&](AlgoVec2 p) { return isCell(p.x + 1, p.y); });
    // Holds the gaps in the box that share a side with a cell. An L of five cells in a 3 x 3 box
    // has four gaps but only three entries here, because the far corner touches no cell.
    pick(shape.innerOutline,
         [&](AlgoVec2 p) { return p.x >= 0 && p.x < size.x && p.y >= 0 && p.y < size.y; });
    pick(shape.leftBoxOutline, [&](AlgoVec2 p) { return p.x < 0; });
    pick(shape.rightBoxOutline, [&](AlgoVec2 p) { return p.x == size.x; });
    pick(shape.aboveBoxOutline, [&](AlgoVec2 p) { return p.y < 0; });
    pick(shape.belowBoxOutline, [&](AlgoVec2 p) { return p.y == size.y; });
}

void ReShapeFunc::reshapeCentroidDispersion(Reshape& shape) {
    shape.dispersion = 0;
    if (shape.cells.empty()) return;
    const int count = static_cast<int>(shape.cells.size());
    AlgoVec2 sum;
    for (const AlgoVec2 cell : shape.cells) sum = sum + cell;
    int squares = 0;
    for (const AlgoVec2 cell : shape.cells) {
        // The centre is rounded down to a whole cell. Four cells in a row have the sum 6, so the
        // centre is at 6 / 4 = 1, and the squares 1 + 0 + 1 + 4 give a dispersion of 60000.
        const AlgoVec2 way = AlgoVec2(sum.x / count, sum.y / count) - cell;
        squares += way.x * way.x + way.y * way.y;
    }
    shape.dispersion = squares * 10000;
}
