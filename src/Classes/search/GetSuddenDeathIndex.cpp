/*
 * Gathers triples through searchChains for up to 300 milliseconds and lets `hardLevel` pick one
 * from allResults. The judge override decides which triples count: they must pass deathTest, and
 * only then is their hardLevel record filled.
 */
#include "Classes/search/GetSuddenDeathIndex.h"

AlgoSolution GetSuddenDeathIndex::getSuddenDeathIndex(const BoardGrid& board, const Shapes& shapes,
                                                      const Infos& infos, int hardLevel) {
    searchChains(board, shapes, infos, std::chrono::milliseconds(300));
    return allResults.empty() ? AlgoSolution() : getHardLevelSolution(allResults, hardLevel);
}

AlgoSolution GetSuddenDeathIndex::getHardLevelSolution(const std::vector<AlgoSolution>& records,
                                                       int hardLevel) {
    // Levels 0 to 3 select the orderings 7 to 10, and any other value selects 11: level 2 gives 9,
    // while -1 and 4 both give 11.
    return firstBy(hardLevel >= 0 && hardLevel <= 3 ? hardLevel + 7 : 11, records);
}

bool GetSuddenDeathIndex::judge(AlgoSolution& triple, ChainKind /*kind*/, const BoardGrid& board,
                                const Shapes& shapes, const Infos& infos) const {
    // A rejected triple leaves here with its hardLevel untouched.
    if (!deathTest(triple.indices, board, shapes, infos)) return false;
    deathHardInfo(triple.indices, triple.hardLevel, board, shapes, infos, 3);
    triple.hardLevel.modeValue = 1;
    return true;
}
