#include "Classes/analysis/MatchWork.h"

#include <algorithm>

#include "Classes/analysis/BitProcess.h"
#include "Classes/analysis/MatchForTest.h"

namespace {

// Returns the number of columns and of rows in which the shape's top left corner can lie.
AlgoVec2 rangesOn(AlgoVec2 boardSize, const Reshape& shape) {
    return boardSize - shape.size + AlgoVec2(1, 1);
}

std::vector<MatchInfo> freshRecords(AlgoVec2 boardSize, const std::vector<Reshape>& shapes) {
    std::vector<MatchInfo> infos(shapes.size());
    for (size_t i = 0; i < shapes.size(); ++i) infos[i].ranges = rangesOn(boardSize, shapes[i]);
    return infos;
}

// Appends to `matchPoints` every position at which the shape fits, and to `matchCounts` what countAt(x, y)
// returns for it. Only tries the positions in `ranges`. A shape without cells fits nowhere.
template <class Board, class Count>
void listPlacements(const Board& board, const Reshape& shape, AlgoVec2 ranges, MatchInfo& info,
                    Count countAt) {
    info.cellCount = static_cast<int>(shape.cells.size());
    info.boxArea = shape.size.x * shape.size.y;
    if (shape.cells.empty()) return;
    for (int y = 0; y < ranges.y; ++y)
        for (int x = 0; x < ranges.x; ++x)
            if (MatchForTest::matchTest(x, y, board, shape)) {
                info.matchPoints.emplace_back(x, y);
                info.matchCounts.push_back(countAt(x, y));
            }
}

}  // namespace

std::vector<MatchInfo> MatchWork::canPlaceShape(const BoardGrid& board, const std::vector<Reshape>& shapes) {
    return freshRecords(sizeOf(board), shapes);
}

std::vector<MatchInfo> MatchWork::canPlaceShape(BitBoard, const std::vector<Reshape>& shapes) {
    return freshRecords({8, 8}, shapes);
}

void MatchWork::oneShapeMatch(const BoardGrid& board, const Reshape& shape, MatchInfo& info) {
    const int height = static_cast<int>(board.size());
    const auto touches = [&](int x, int y) {
        return y < 0 || y >= height || x < 0 || x >= static_cast<int>(board[y].size()) || board[y][x] == 1;
    };
    // `info` may have the ranges of a larger board, because those for bit boards are always for 8 x 8 cells.
    const AlgoVec2 most = rangesOn(sizeOf(board), shape);
    const AlgoVec2 ranges(std::min(info.ranges.x, most.x), std::min(info.ranges.y, most.y));
    listPlacements(board, shape, ranges, info, [&](int x, int y) {
        return static_cast<int>(std::count_if(shape.outline.begin(), shape.outline.end(),
                                              [&](AlgoVec2 p) { return touches(x + p.x, y + p.y); }));
    });
    const auto outline = static_cast<float>(shape.outline.size());
    for (const int count : info.matchCounts) info.matchRates.push_back(static_cast<float>(count) / outline);
}

void MatchWork::oneShapeMatch(BitBoard board, const Reshape& shape, MatchInfo& info) {
    listPlacements(board, shape, info.ranges, info, [&](int x, int y) {
        BitBoard copy = board;
        return BitProcess::boardPointsFillingWithCounts(copy, moved(shape.cellCode, x + y * BOARD_X));
    });
    const int outline = static_cast<int>(shape.outline.size());
    for (const int count : info.matchCounts)
        info.matchRates.push_back(outline ? static_cast<float>(count / outline) : 0);
}

void MatchWork::allShapeMatch(const BoardGrid& board, const std::vector<Reshape>& shapes,
                              std::vector<MatchInfo>& infos) {
    for (size_t i = 0; i < shapes.size(); ++i) oneShapeMatch(board, shapes[i], infos[i]);
}

void MatchWork::allShapeMatch(BitBoard board, const std::vector<Reshape>& shapes,
                              std::vector<MatchInfo>& infos) {
    for (size_t i = 0; i < shapes.size(); ++i) oneShapeMatch(board, shapes[i], infos[i]);
}
