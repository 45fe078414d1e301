#include "Classes/search/GetTrapIndex.h"

#include <array>
#include <cstdint>

#include "Classes/analysis/IndexProcessFunc.h"

AlgoSolution GetTrapIndex::getTrapIndex(const BoardGrid& board, const Shapes& shapes, const Infos& infos,
                                        int hardLevel) {
    runConditions(4, std::chrono::milliseconds(300),
                  [&](int type) { processDyingCondition(DyingCondition_type(type), board, shapes, infos); });
    return allResults.empty() ? AlgoSolution() : getHardLevelSolution(allResults, hardLevel);
}

AlgoSolution GetTrapIndex::getHardLevelSolution(const std::vector<AlgoSolution>& records, int hardLevel) {
    const SortMethods_Solution order = hardLevel >= 0 && hardLevel <= 4 ? hardLevel + 7 : 12;
    std::vector<int> ranking = IndexProcessFunc::createVectorIndex(records);
    IndexProcessFunc::sortSolutionIndex(ranking, records, order);
    return records[ranking.front()];
}

void GetTrapIndex::processDyingCondition(DyingCondition_type type, BoardGrid board, Shapes shapes,
                                         Infos infos) {
    constexpr std::array conditions{&GetTrapIndex::dyingCondition_1, &GetTrapIndex::dyingCondition_2,
                                    &GetTrapIndex::dyingCondition_3, &GetTrapIndex::dyingCondition_4};
    const int condition = static_cast<int>(type);
    bool done = false;
    auto found = (this->*conditions[condition])(board, shapes, infos, done, stopFlag);
    handIn(condition, std::move(found), done);
}

std::vector<AlgoSolution> GetTrapIndex::dyingCondition_1(const BoardGrid& board, const Shapes& shapes,
                                                         Infos& infos, bool& done, const StopFlag& stopFlag) {
    return findIn(ChainKind::ClearClear, board, shapes, infos, done, stopFlag);
}

std::vector<AlgoSolution> GetTrapIndex::dyingCondition_2(const BoardGrid& board, const Shapes& shapes,
                                                         Infos& infos, bool& done, const StopFlag& stopFlag) {
    return findIn(ChainKind::ClearFit, board, shapes, infos, done, stopFlag);
}

std::vector<AlgoSolution> GetTrapIndex::dyingCondition_3(const BoardGrid& board, const Shapes& shapes,
                                                         Infos& infos, bool& done, const StopFlag& stopFlag) {
    return findIn(ChainKind::FitClear, board, shapes, infos, done, stopFlag);
}

std::vector<AlgoSolution> GetTrapIndex::dyingCondition_4(const BoardGrid& board, const Shapes& shapes,
                                                         Infos& infos, bool& done, const StopFlag& stopFlag) {
    return findIn(ChainKind::FitFit, board, shapes, infos, done, stopFlag);
}

std::vector<AlgoSolution> GetTrapIndex::findIn(ChainKind kind, const BoardGrid& board, const Shapes& shapes,
                                               Infos& infos, bool& done, const StopFlag& stopFlag) {
    auto found =
        ShapeChains{kind, true}.find(board, shapes, infos, stopFlag, SIZE_MAX, [&](AlgoSolution& triple) {
            if (!dyingTest_Bit(triple.indices, triple.algoPoints, board, shapes, infos)) return false;
            trapHardInfo_Bit(triple.indices, triple.hardLevel, board, shapes, infos, 3);
            triple.hardLevel.modeValue = static_cast<int>(kind) + 1;
            return true;
        });
    return terminateAlgo(done, doneMutex, std::move(found));
}
