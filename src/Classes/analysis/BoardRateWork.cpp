/*
 * Measures a board: its filled and empty cells, the rectangles of one kind of cell that cannot be
 * extended, the connected regions, and scores built from rectangles or from the placements of
 * shapes. Results go into the caller's BoardInfo. The rectangle lists are replaced on each call,
 * whereas the cell, placement and region lists are appended to, so a BoardInfo meant for one board
 * has to start out empty. The chaos scores run the placement analysis themselves; matchShapeBoard
 * expects it to be done.
 */
#include "Classes/analysis/BoardRateWork.h"

#include <algorithm>
#include <cmath>

#include "Classes/analysis/BitProcess.h"
#include "Classes/analysis/BoardMatch.h"
#include "Classes/analysis/BoardProcess.h"
#include "Classes/analysis/IndexMaxFunc.h"
#include "Classes/analysis/ReShapeFunc.h"

namespace {

bool isEmpty(int cell) {
    return cell == -1;
}
bool isFilled(int cell) {
    return cell != -1;
}

// Finds, one width per call, the rectangles with their top left cell at `corner` that cannot be
// extended in any direction. A `size` of (0, 0) starts with the widest run; each further call
// takes off one column and lets the rest grow downwards. Returns whether `size` is such a
// rectangle. On a grid with the matching rows 1 1 1 and 1 1 0, corner (0, 0) gives 3 x 1, then 2 x
// 2, then false for width 1. The corner cell must match, and no call may follow once the width is
// 1.
template <class Kind>
bool stepCube(const BoardGrid& board, AlgoVec2 corner, AlgoVec2& size, Kind isKind) {
    const int x = corner.x, y = corner.y;
    const int width = static_cast<int>(board[y].size()), height = static_cast<int>(board.size());
    const auto rowIsKind = [&](int row) {
        const auto first = board[row].begin() + x;
        return std::all_of(first, first + size.x, isKind);
    };

    // A narrower rectangle of unchanged height lies inside the previous one, so after the first
    // call only an added row makes it count.
    bool found = size == AlgoVec2();
    if (found) {
        size = {1, 1};
        while (x + size.x < width && isKind(board[y][x + size.x])) ++size.x;
    } else {
        --size.x;
    }
    // A matching row above means that the rectangle is part of a taller one, which has a higher
    // corner.
    if (y > 0 && rowIsKind(y - 1)) return false;
    while (y + size.y < height && rowIsKind(y + size.y)) {
        ++size.y;
        found = true;
    }
    // Has to follow the growth, because the left column must match over the final height to rule
    // the rectangle out. `size` keeps that height for the next call.
    if (x > 0 && std::all_of(board.begin() + y, board.begin() + y + size.y,
                             [&](const std::vector<int>& row) { return isKind(row[x - 1]); }))
        return false;
    return found;
}

template <class Kind>
void listCubes(const BoardGrid& board, Kind isKind, std::vector<AlgoVec2>& points,
               std::vector<AlgoVec2>& sizes, std::vector<int>& areas) {
    points.clear();
    sizes.clear();
    areas.clear();
    for (int y = 0; y < static_cast<int>(board.size()); ++y)
        for (int x = 0; x < static_cast<int>(board[y].size()); ++x) {
            if (!isKind(board[y][x])) continue;
            AlgoVec2 size;
            do {
                // `continue` goes to the loop condition, so a rejected width is still followed by
                // the next narrower one.
                if (!stepCube(board, {x, y}, size, isKind)) continue;
                points.emplace_back(x, y);
                sizes.push_back(size);
                areas.push_back(size.x * size.y);
            } while (size.x > 1);
        }
}

BoardGrid unvisited(const BoardGrid& board) {
    return BoardGrid(board.size(), std::vector<int>(sizeOf(board).x));
}

}  // namespace

void BoardRateWork::matchFilledBoard(const BoardGrid& board, BoardInfo& info) {
    info.board = board;
    const std::vector<AlgoVec2> empty = BoardProcess::emptyBlockOnBoard(board);
    const std::vector<AlgoVec2> filled = BoardProcess::filledBlockOnBoard(board);
    info.emptyCells.insert(info.emptyCells.end(), empty.begin(), empty.end());
    info.filledCells.insert(info.filledCells.end(), filled.begin(), filled.end());
    info.filledCount = static_cast<int>(filled.size());
    // Works as a flag for a full board: 63 of 64 cells give 0, and so does a grid without cells.
    info.filledShare = empty.empty() && !filled.empty() ? 1.0f : 0.0f;
}

float BoardRateWork::matchFilledBoard(const BoardGrid& board, BoardInfo_Bit& info) {
    info.board = BitProcess::convBoardToUint64(board);
    info.filledCount = bitCount(info.board);
    // This divides whole numbers: 63 / 64 is 0 and 64 / 64 is 1, so a board of 64 cells gets the
    // same flag as in the other overload.
    info.filledShare = static_cast<float>(info.filledCount / 64);
    return info.filledShare;
}

void BoardRateWork::matchShapeBoard(const BoardGrid&, const std::vector<Reshape>&,
                                    const std::vector<MatchInfo>& infos, BoardInfo& info) {
    // Each candidate adds one entry to all three lists, in the order of `infos`.
    for (const MatchInfo& match : infos) {
        info.matchPointCounts.push_back(static_cast<int>(match.matchPoints.size()));
        info.hitPointCounts.push_back(static_cast<int>(match.hitPoints.size()));
        info.maxHitCounts.push_back(IndexMaxFunc::maxIntMember(match.hitCounts));
    }
}

void BoardRateWork::allBoardInfoMatch(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                      const std::vector<MatchInfo>& infos, BoardInfo& info) {
    // Connected regions are not part of this; they need a call of allConnectedMatch.
    matchFilledBoard(board, info);
    matchShapeBoard(board, shapes, infos, info);
    allEmptyCubeMatch(board, info);
    allFilledCubeMatch(board, info);
}

void BoardRateWork::allEmptyHoleMatch(const BoardGrid&, BoardInfo&) {}
void BoardRateWork::oneEmptyHoleMatch(const BoardGrid&, AlgoVec2, BoardInfo&) {}

void BoardRateWork::allEmptyCubeMatch(const BoardGrid& board, BoardInfo& info) {
    listCubes(board, isEmpty, info.emptyCubePoints, info.emptyCubeSizes, info.emptyCubeAreas);
}

void BoardRateWork::allFilledCubeMatch(const BoardGrid& board, BoardInfo& info) {
    listCubes(board, isFilled, info.filledCubePoints, info.filledCubeSizes, info.filledCubeAreas);
}

bool BoardRateWork::oneEmptyCubeMatch(const BoardGrid& board, AlgoVec2 corner, AlgoVec2& size) {
    return stepCube(board, corner, size, isEmpty);
}

bool BoardRateWork::oneFilledCubeMatch(const BoardGrid& board, AlgoVec2 corner, AlgoVec2& size) {
    return stepCube(board, corner, size, isFilled);
}

void BoardRateWork::allConnectedMatch(const BoardGrid& board, BoardInfo& info) {
    BoardGrid visited = unvisited(board);
    for (const AlgoVec2 cell : BoardProcess::filledBlockOnBoard(board)) {
        if (visited[cell.y][cell.x]) continue;
        std::vector<AlgoVec2> region = pointsConnected(cell, board);
        // Marks the whole region, so that its other cells do not start it again.
        for (const AlgoVec2 member : region) visited[member.y][member.x] = 1;
        // Must come before the region is moved into `info` below.
        const auto [span, corner] = pointsBorder(region);
        info.regionSpans.push_back(span);
        info.regionCorners.push_back(corner);
        info.filledRegions.push_back(std::move(region));
    }
}

std::vector<AlgoVec2> BoardRateWork::pointsConnected(AlgoVec2 start, const BoardGrid& board) {
    BoardGrid visited = unvisited(board);
    std::vector<AlgoVec2> region;
    findConnected(start, board, region, visited);
    return region;
}

void BoardRateWork::findConnected(AlgoVec2 cell, const BoardGrid& board, std::vector<AlgoVec2>& region,
                                  BoardGrid& visited) {
    // `cell` must lie on the board, as it is read before any bounds check. The mark below is set
    // before the recursion; otherwise two neighbours would call each other without end.
    if (board[cell.y][cell.x] != 1) return;
    visited[cell.y][cell.x] = 1;
    region.push_back(cell);
    for (const AlgoVec2 step : {AlgoVec2(0, -1), AlgoVec2(0, 1), AlgoVec2(-1, 0), AlgoVec2(1, 0)}) {
        const AlgoVec2 next = cell + step;
        if (next.y < 0 || next.y >= static_cast<int>(board.size())) continue;
        if (next.x < 0 || next.x >= static_cast<int>(board[next.y].size())) continue;
        if (!visited[next.y][next.x]) findConnected(next, board, region, visited);
    }
}

void BoardRateWork::pointsConnectedSize(const std::vector<AlgoVec2>& points, AlgoVec2& span,
                                        AlgoVec2& corner) {
    // The copy keeps `points` in board positions, which allConnectedMatch stores afterwards.
    std::vector<AlgoVec2> copy = points;
    span = ReShapeFunc::reshapeOneShape(copy, corner);
}

std::pair<AlgoVec2, AlgoVec2> BoardRateWork::pointsBorder(const std::vector<AlgoVec2>& points) {
    AlgoVec2 span, corner;
    pointsConnectedSize(points, span, corner);
    return {span, corner};
}

int BoardRateWork::boardCubeScore(const BoardGrid& board, BoardInfo& info) {
    matchFilledBoard(board, info);
    allEmptyCubeMatch(board, info);
    allFilledCubeMatch(board, info);
    int score = 0;
    // Rectangles below 5 cells lower the score: areas 12, 4 and 1 give 7 - 1 - 4 = 2. Overlapping
    // rectangles each count in full.
    for (const int area : info.emptyCubeAreas) score += area - 5;
    return score;
}

int BoardRateWork::boardChaosScore(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                   std::vector<MatchInfo>& infos, BoardInfo& info) {
    BoardMatch::matchAllShape(board, shapes, infos);
    matchFilledBoard(board, info);
    const size_t filled = info.filledCount;
    float fitting = 0, cells = 0;
    for (size_t i = 0; i < shapes.size(); ++i) {
        const std::vector<int>& best = shapes[i].bestMatchCounts;
        // A missing or zero entry for this number of filled cells ends the scoring with 0, which
        // also avoids a division by zero. `infos` and `info` are already filled then.
        const int reference = filled < best.size() ? best[filled] : 0;
        if (reference == 0) return 0;
        const auto size = static_cast<float>(shapes[i].cells.size());
        const auto placements = static_cast<float>(infos[i].matchPoints.size());
        fitting = std::fma(placements / static_cast<float>(reference), size, fitting);
        cells += size;
    }
    // Shapes weigh as much as they have cells. With 10 of 20 placements for 4 cells and 5 of 5 for
    // 2 cells, `fitting` is 2 + 2 = 4 of 6, and the score is 33. More placements than the
    // reference can make it negative.
    return cells == 0 ? 0 : static_cast<int>(std::fma(-fitting / cells, 100.0f, 100.0f));
}

int BoardRateWork::boardChaosScore_Test(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                        std::vector<MatchInfo>& infos, BoardInfo& info) {
    BoardMatch::matchAllShape(board, shapes, infos);
    matchFilledBoard(board, info);
    if (shapes.empty() || info.filledShare == 1.0f) return 0;
    int lost = 0;
    for (const MatchInfo& match : infos) {
        const int positions = match.ranges.x * match.ranges.y;
        // A shape of 3 x 1 cells has 6 * 8 = 48 positions. If it fits at 40, it adds 9 * 8 = 72,
        // and as the only shape it scores 8, the root of 72 cut to a whole number.
        lost += match.cellCount * match.cellCount * (positions - static_cast<int>(match.matchPoints.size()));
    }
    return static_cast<int>(std::sqrt(lost / static_cast<int>(shapes.size())));
}

void BoardRateWork::reshapesBestMatchCounts(const BoardGrid& board, std::vector<Reshape>& shapes) {
    // boardChaosScore returns 0 for a shape whose bestMatchCounts is empty, so the tables are
    // needed before scoring.
    ReShapeFunc::reshapesBestMatchCounts(board, shapes);
}
