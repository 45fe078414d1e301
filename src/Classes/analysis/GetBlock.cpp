/*
 * Draws random empty cells by shuffling their positions and keeping the front of the list. The
 * solution gets cells but no shape indices, so it must not go to
 * `DataProcess::processPointOffset`, which reads an index for each cell.
 */
#include "Classes/analysis/GetBlock.h"

#include "Classes/analysis/BoardProcess.h"
#include "Classes/analysis/IndexProcessFunc.h"

AlgoSolution GetBlock::getBlock(const BoardGrid& board, const std::vector<Reshape>&,
                                const std::vector<MatchInfo>&, const BoardInfo&) {
    AlgoSolution solution;
    solution.algoPoints = getRandomBlock(board);
    return solution;
}

std::vector<AlgoVec2> GetBlock::getRandomBlock(const BoardGrid& board) {
    const std::vector<AlgoVec2> empty = BoardProcess::emptyBlockOnBoard(board);
    std::vector<int> indices = IndexProcessFunc::createVectorIndex(empty);
    IndexProcessFunc::shuffleIndex(indices);
    // The division rounds down: 11 empty cells give 2, and fewer than 4 give none. Each position
    // occurs once, so no entry is picked twice.
    indices.resize(empty.size() / 4);
    std::vector<AlgoVec2> cells;
    for (const int i : indices) cells.push_back(empty[i]);
    return cells;
}

std::vector<AlgoVec2> GetBlock::getRegularBlock(const BoardGrid&) {
    return {};
}
std::vector<AlgoVec2> GetBlock::getShapeBlock(const BoardGrid&) {
    return {};
}
std::vector<AlgoVec2> GetBlock::getFileBlock(const BoardGrid&) {
    return {};
}
