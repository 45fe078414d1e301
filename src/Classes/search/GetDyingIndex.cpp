/*
 * Starts the chain search with a limit of 500 milliseconds, and accepts a triple by dyingTest,
 * which also writes the placements to algoPoints.
 */
#include "Classes/search/GetDyingIndex.h"

AlgoSolution GetDyingIndex::getDyingIndex(const BoardGrid& board, const Shapes& shapes, const Infos& infos) {
    return searchChains(board, shapes, infos, std::chrono::milliseconds(500));
}

bool GetDyingIndex::judge(AlgoSolution& triple, ChainKind /*kind*/, const BoardGrid& board,
                          const Shapes& shapes, const Infos& infos) const {
    return dyingTest(triple.indices, triple.algoPoints, board, shapes, infos);
}
