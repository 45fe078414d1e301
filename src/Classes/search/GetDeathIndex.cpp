/*
 * Starts the chain search with a limit of 500 milliseconds, and accepts a triple when deathTest
 * confirms it from its indices.
 */
#include "Classes/search/GetDeathIndex.h"

AlgoSolution GetDeathIndex::getDeathIndex(const BoardGrid& board, const Shapes& shapes, const Infos& infos) {
    return searchChains(board, shapes, infos, std::chrono::milliseconds(500));
}

bool GetDeathIndex::judge(AlgoSolution& triple, ChainKind /*kind*/, const BoardGrid& board,
                          const Shapes& shapes, const Infos& infos) const {
    return deathTest(triple.indices, board, shapes, infos);
}
