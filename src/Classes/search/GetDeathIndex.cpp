#include "Classes/search/GetDeathIndex.h"

#include <array>

AlgoSolution GetDeathIndex::getDeathIndex(const BoardGrid& board, const Shapes& shapes, const Infos& infos) {
    return runConditions(4, std::chrono::milliseconds(500), [&](int type) {
        processDeathCondition(DeathCondition_type(type), board, shapes, infos);
    });
}

void GetDeathIndex::processDeathCondition(DeathCondition_type type, BoardGrid board, Shapes shapes,
                                          Infos infos) {
    constexpr std::array conditions{&GetDeathIndex::deathCondition_1, &GetDeathIndex::deathCondition_2,
                                    &GetDeathIndex::deathCondition_3, &GetDeathIndex::deathCondition_4};
    const int condition = static_cast<int>(type);
    bool done = false;
    const AlgoSolution found = (this->*conditions[condition])(board, shapes, infos, done, stopFlag);
    handIn(condition, found, done);
}

AlgoSolution GetDeathIndex::deathCondition_1(const BoardGrid& board, const Shapes& shapes, Infos& infos,
                                             bool& done, const StopFlag& stopFlag) {
    return findIn(ChainKind::ClearClear, board, shapes, infos, done, stopFlag);
}

AlgoSolution GetDeathIndex::deathCondition_2(const BoardGrid& board, const Shapes& shapes, Infos& infos,
                                             bool& done, const StopFlag& stopFlag) {
    return findIn(ChainKind::ClearFit, board, shapes, infos, done, stopFlag);
}

AlgoSolution GetDeathIndex::deathCondition_3(const BoardGrid& board, const Shapes& shapes, Infos& infos,
                                             bool& done, const StopFlag& stopFlag) {
    return findIn(ChainKind::FitClear, board, shapes, infos, done, stopFlag);
}

AlgoSolution GetDeathIndex::deathCondition_4(const BoardGrid& board, const Shapes& shapes, Infos& infos,
                                             bool& done, const StopFlag& stopFlag) {
    return findIn(ChainKind::FitFit, board, shapes, infos, done, stopFlag);
}

AlgoSolution GetDeathIndex::findIn(ChainKind kind, const BoardGrid& board, const Shapes& shapes, Infos& infos,
                                   bool& done, const StopFlag& stopFlag) {
    const auto found = ShapeChains{kind, false}.find(
        board, shapes, infos, stopFlag, 1,
        [&](AlgoSolution& triple) { return deathTest(triple.indices, board, shapes, infos); });
    const AlgoSolution nothing = terminateAlgo(done, doneMutex);
    return found.empty() ? nothing : found.front();
}
