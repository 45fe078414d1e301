#include "Classes/search/GetSuddenDeathIndex.h"

#include <array>
#include <cstdint>

#include "Classes/analysis/IndexProcessFunc.h"

AlgoSolution GetSuddenDeathIndex::getSuddenDeathIndex(const BoardGrid& board, const Shapes& shapes,
                                                      const Infos& infos, int hardLevel) {
    runConditions(4, std::chrono::milliseconds(300),
                  [&](int type) { processDeathCondition(DeathCondition_type(type), board, shapes, infos); });
    return allResults.empty() ? AlgoSolution() : getHardLevelSolution(allResults, hardLevel);
}

AlgoSolution GetSuddenDeathIndex::getHardLevelSolution(const std::vector<AlgoSolution>& records,
                                                       int hardLevel) {
    const SortMethods_Solution order = hardLevel >= 0 && hardLevel <= 3 ? hardLevel + 7 : 11;
    std::vector<int> ranking = IndexProcessFunc::createVectorIndex(records);
    IndexProcessFunc::sortSolutionIndex(ranking, records, order);
    return records[ranking.front()];
}

void GetSuddenDeathIndex::processDeathCondition(DeathCondition_type type, BoardGrid board, Shapes shapes,
                                                Infos infos) {
    constexpr std::array conditions{
        &GetSuddenDeathIndex::deathCondition_1, &GetSuddenDeathIndex::deathCondition_2,
        &GetSuddenDeathIndex::deathCondition_3, &GetSuddenDeathIndex::deathCondition_4};
    const int condition = static_cast<int>(type);
    bool done = false;
    auto found = (this->*conditions[condition])(board, shapes, infos, done, stopFlag);
    handIn(condition, std::move(found), done);
}

std::vector<AlgoSolution> GetSuddenDeathIndex::deathCondition_1(const BoardGrid& board, const Shapes& shapes,
                                                                Infos& infos, bool& done,
                                                                const StopFlag& stopFlag) {
    return findIn(ChainKind::ClearClear, board, shapes, infos, done, stopFlag);
}

std::vector<AlgoSolution> GetSuddenDeathIndex::deathCondition_2(const BoardGrid& board, const Shapes& shapes,
                                                                Infos& infos, bool& done,
                                                                const StopFlag& stopFlag) {
    return findIn(ChainKind::ClearFit, board, shapes, infos, done, stopFlag);
}

std::vector<AlgoSolution> GetSuddenDeathIndex::deathCondition_3(const BoardGrid& board, const Shapes& shapes,
                                                                Infos& infos, bool& done,
                                                                const StopFlag& stopFlag) {
    return findIn(ChainKind::FitClear, board, shapes, infos, done, stopFlag);
}

std::vector<AlgoSolution> GetSuddenDeathIndex::deathCondition_4(const BoardGrid& board, const Shapes& shapes,
                                                                Infos& infos, bool& done,
                                                                const StopFlag& stopFlag) {
    return findIn(ChainKind::FitFit, board, shapes, infos, done, stopFlag);
}

std::vector<AlgoSolution> GetSuddenDeathIndex::findIn(ChainKind kind, const BoardGrid& board,
                                                      const Shapes& shapes, Infos& infos, bool& done,
                                                      const StopFlag& stopFlag) {
    auto found =
        ShapeChains{kind, false}.find(board, shapes, infos, stopFlag, SIZE_MAX, [&](AlgoSolution& triple) {
            if (!deathTest(triple.indices, board, shapes, infos)) return false;
            deathHardInfo(triple.indices, triple.hardLevel, board, shapes, infos, 3);
            triple.hardLevel.modeValue = 1;
            return true;
        });
    return terminateAlgo(done, doneMutex, std::move(found));
}
