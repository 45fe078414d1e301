/*
 * Lists the neighbours of filled cells and turns their number into a score. The work takes one of
 * three paths: lists of points, sets of bits that are shifted by one cell in four directions, or a
 * direct comparison of neighbours in a grid. The list path reads `filledCells`, so
 * matchFilledBoard must have collected them before allFilledOutline runs. shapeBlastScore scores
 * the placements in `matchPoints`, so these must have been found before.
 */
#include "Classes/analysis/OutlineWork.h"

#include "Classes/analysis/BitProcess.h"
#include "Classes/analysis/BoardProcess.h"
#include "Classes/analysis/BoardRateWork.h"

namespace {

// Appends those neighbours of a filled cell that belong to the outline. The switches are explained in
// OutlineWork.h.
void listContacts(AlgoVec2 cell, const std::vector<AlgoVec2>& filled, AlgoVec2 boardSize, bool eachContact,
                  bool onBoardOnly, bool doubleEdge, std::vector<AlgoVec2>& outline) {
    for (const AlgoVec2 step : {AlgoVec2(0, -1), AlgoVec2(0, 1), AlgoVec2(-1, 0), AlgoVec2(1, 0)}) {
        const AlgoVec2 next = cell + step;
        const bool onBoard = next.x >= 0 && next.x < boardSize.x && next.y >= 0 && next.y < boardSize.y;
        // With walls, the outline already holds the cells at the edge, so without eachContact such
        // a cell is not added again.
        if (!eachContact && contains(outline, next)) continue;
        if (contains(filled, next) || (onBoardOnly && !onBoard)) continue;
        outline.push_back(next);
        if (doubleEdge && (next.x < 1 || next.x > boardSize.x || next.y < 1 || next.y > boardSize.y))
            outline.push_back(next);
    }
}

// Returns every cell at the edge of the board, once for each wall that the cell touches.
std::vector<AlgoVec2> wallContacts() {
    // Each pass adds one cell per wall, so corners come twice: a board of 8 x 8 cells gives 32
    // entries for 28 cells.
    std::vector<AlgoVec2> cells;
    const int right = BOARD_X - 1, below = BOARD_Y - 1;
    for (int i = 0; i <= right; ++i) cells.insert(cells.end(), {{0, i}, {right, i}, {i, 0}, {i, below}});
    return cells;
}

// Removes all entries of a filled cell from the outline. A cell at the edge of the board has one entry for
// each wall that it touches.
void removeWallContacts(AlgoVec2 cell, std::vector<AlgoVec2>& outline) {
    // listContacts never adds a filled cell, so all entries of this cell come from wallContacts. A
    // corner has both flags set and loses two entries, another cell at the edge loses one.
    const bool atSide = cell.x == 0 || cell.x == BOARD_X - 1, atEnd = cell.y == 0 || cell.y == BOARD_Y - 1;
    for (int walls = atSide + atEnd; walls > 0; --walls)
        if (const auto entry = std::find(outline.begin(), outline.end(), cell); entry != outline.end())
            outline.erase(entry);
}

// Returns the blast score of a grid of any size. A bit board has room for 128 cells only.
int blastScore(const BoardGrid& board) {
    int score = 0;
    for (size_t y = 0; y < board.size(); ++y)
        for (size_t x = 0; x < board[y].size(); ++x) {
            const bool filled = board[y][x] == 1;
            // Looking only left and up visits each pair once. A single filled cell on an empty
            // board gives 4 away from the walls and 2 in a corner, because a wall forms no pair.
            if (x > 0) score += filled != (board[y][x - 1] == 1);
            if (y > 0) score += filled != (board[y - 1][x] == 1);
        }
    return score;
}

}  // namespace

void OutlineWork::matchFilledBoard(const BoardGrid& board, BoardInfo& info) {
    BoardRateWork::matchFilledBoard(board, info);
}

void OutlineWork::allFilledOutline(const BoardGrid& board, BoardInfo& info, bool eachContact,
                                   bool onBoardOnly, bool doubleEdge, bool walls) {
    const AlgoVec2 size = sizeOf(board);
    std::vector<AlgoVec2> outline;
    // The wall entries must be in the list before the loop, which takes out those of each filled
    // cell. The empty cells at a wall keep theirs.
    if (walls) outline = wallContacts();
    for (const AlgoVec2 cell : info.filledCells) {
        listContacts(cell, info.filledCells, size, eachContact, onBoardOnly, doubleEdge, outline);
        if (walls) removeWallContacts(cell, outline);
    }
    info.filledOutline = std::move(outline);
}

void OutlineWork::allFilledOutline(BitBoard board, BoardInfo_Bit& info, bool, bool, bool, bool) {
    const BoardMasks& masks = boardMasks();
    info.aboveOutlineBits = moved(board & ~masks.above, -masks.width) & ~board;
    info.belowOutlineBits = moved(board & ~masks.below, masks.width) & ~board;
    // The edge column is masked out before the shift by one, because its bits would land in the
    // neighbouring row: with 8 columns, cell (0, 1) is bit 8 and would become bit 7, which is cell
    // (7, 0). The last mask keeps only empty cells.
    info.leftOutlineBits = (board & ~masks.left) >> 1 & ~board;
    info.rightOutlineBits = (board & ~masks.right) << 1 & ~board;
    info.outlineBits =
        info.aboveOutlineBits | info.belowOutlineBits | info.leftOutlineBits | info.rightOutlineBits;
    // Adds up the four sets instead of counting `outlineBits`, where an empty cell between two
    // filled ones is a single bit although it forms two pairs.
    info.outlineTotal = bitCount(info.aboveOutlineBits) + bitCount(info.belowOutlineBits) +
                        bitCount(info.leftOutlineBits) + bitCount(info.rightOutlineBits);
}

std::vector<AlgoVec2> OutlineWork::pointsFilledOutline(const std::vector<AlgoVec2>& points, bool eachContact,
                                                       bool onBoardOnly, bool doubleEdge) {
    std::vector<AlgoVec2> outline;
    // The points serve both as the cells to look around and as the filled cells to leave out. With
    // eachContact, a point that is given twice lists its neighbours twice.
    for (const AlgoVec2 cell : points)
        listContacts(cell, points, {BOARD_X, BOARD_Y}, eachContact, onBoardOnly, doubleEdge, outline);
    return outline;
}

void OutlineWork::pointsFilledOutline(BoardInfo& info) {
    info.filledOutline = pointsFilledOutline(info.filledCells, true, true, false);
}

std::vector<BitBoard> OutlineWork::pointsFilledOutline_Bit(const std::vector<AlgoVec2>& points, bool, bool,
                                                           bool) {
    BoardInfo_Bit info;
    allFilledOutline(AlgoVec2::pointsToUintCode(points), info);
    return {info.aboveOutlineBits, info.belowOutlineBits, info.leftOutlineBits, info.rightOutlineBits};
}

int OutlineWork::boardBlastScore(const BoardGrid& board, bool eachContact, bool onBoardOnly, bool doubleEdge,
                                 bool walls) {
    BoardInfo info;
    matchFilledBoard(board, info);
    allFilledOutline(board, info, eachContact, onBoardOnly, doubleEdge, walls);
    // Repeated entries count too. With eachContact and onBoardOnly set and the other switches off,
    // this is the same number of pairs that the bit versions return.
    return static_cast<int>(info.filledOutline.size());
}

int OutlineWork::boardBlastScore_Bit(const BoardGrid& board, bool, bool, bool, bool) {
    return board64::holds(board) ? board64::blastScore(board64::fromGrid(board)) : blastScore(board);
}

int OutlineWork::boardBlastScore_Bit(BitBoard board, bool, bool, bool, bool) {
    // The cast keeps only the low 64 bits, so a larger board has to take the path below, which
    // counts the same pairs.
    if (boardIsOneWord()) return board64::blastScore(static_cast<uint64_t>(board));
    BoardInfo_Bit info;
    allFilledOutline(board, info);
    return info.outlineTotal;
}

int OutlineWork::pointsBlastScore(const std::vector<AlgoVec2>& points) {
    return static_cast<int>(pointsFilledOutline(points, true, true, false).size());
}

int OutlineWork::pointsCubeScore(const std::vector<AlgoVec2>&) {
    return 0;
}

void OutlineWork::shapeBlastScore(const BoardGrid& board, const Reshape& shape, MatchInfo& info, bool, bool,
                                  bool, bool) {
    const bool isOneWord = board64::holds(board);
    const uint64_t start = isOneWord ? board64::fromGrid(board) : 0;
    const board64::Shape piece(shape);
    BoardGrid next;
    for (const AlgoVec2 point : info.matchPoints) {
        int score;
        if (isOneWord) {
            // `start` itself never changes, so each placement is scored on the original board and
            // not on top of the one before.
            score = board64::blastScore(start | piece.at(point.x + 8 * point.y));
        } else {
            BoardProcess::setBlockOnBoardOnePointNoHit(shape, board, next, point);
            score = blastScore(next);
        }
        // Scores are appended in the order of `matchPoints`, so entry i belongs to placement i
        // only if both lists were empty before the call.
        info.blastScores.push_back(score);
        // A smoother board gets the larger rest: a score of 20 gives 236.
        info.blastRests.push_back(256 - score);
    }
}

void OutlineWork::shapeBlastScoreAll(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                     std::vector<MatchInfo>& infos, bool, bool, bool, bool) {
    // Record i belongs to shape i, so `infos` must be at least as long as `shapes`.
    for (size_t i = 0; i < shapes.size(); ++i) shapeBlastScore(board, shapes[i], infos[i]);
}
