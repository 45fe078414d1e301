/*
 * Gathers triples for 300 milliseconds, keeps those that pass judge, and returns the one that
 * ranks first for the requested level.
 */
#include "Classes/search/GetTrapIndex.h"

AlgoSolution GetTrapIndex::getTrapIndex(const BoardGrid& board, const Shapes& shapes, const Infos& infos,
                                        int hardLevel) {
    searchChains(board, shapes, infos, std::chrono::milliseconds(300));
    return allResults.empty() ? AlgoSolution() : getHardLevelSolution(allResults, hardLevel);
}

AlgoSolution GetTrapIndex::getHardLevelSolution(const std::vector<AlgoSolution>& records, int hardLevel) {
    // Levels 0 to 4 select the orderings 7 to 11, so level 2 gives 9. Any other level, negative
    // ones included, selects 12.
    return firstBy(hardLevel >= 0 && hardLevel <= 4 ? hardLevel + 7 : 12, records);
}

bool GetTrapIndex::judge(AlgoSolution& triple, ChainKind kind, const BoardGrid& board, const Shapes& shapes,
                         const Infos& infos) const {
    // Failing triples leave here, before the work of rating them.
    if (!dyingTest_Bit(triple.indices, triple.algoPoints, board, shapes, infos)) return false;
    trapHardInfo_Bit(triple.indices, triple.hardLevel, board, shapes, infos, 3);
    triple.hardLevel.modeValue = static_cast<int>(kind) + 1;
    return true;
}
