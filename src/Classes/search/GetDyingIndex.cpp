#include "Classes/search/GetDyingIndex.h"

#include <array>

AlgoSolution GetDyingIndex::getDyingIndex(const BoardGrid& board, const Shapes& shapes, const Infos& infos) {
    return runConditions(4, std::chrono::milliseconds(500), [&](int type) {
        processDyingCondition(DyingCondition_type(type), board, shapes, infos);
    });
}

void GetDyingIndex::processDyingCondition(DyingCondition_type type, BoardGrid board, Shapes shapes,
                                          Infos infos) {
    constexpr std::array conditions{&GetDyingIndex::dyingCondition_1, &GetDyingIndex::dyingCondition_2,
                                    &GetDyingIndex::dyingCondition_3, &GetDyingIndex::dyingCondition_4};
    const int condition = static_cast<int>(type);
    bool done = false;
    const AlgoSolution found = (this->*conditions[condition])(board, shapes, infos, done, stopFlag);
    handIn(condition, found, done);
}

AlgoSolution GetDyingIndex::dyingCondition_1(const BoardGrid& board, const Shapes& shapes, Infos& infos,
                                             bool& done, const StopFlag& stopFlag) {
    return findIn(ChainKind::ClearClear, board, shapes, infos, done, stopFlag);
}

AlgoSolution GetDyingIndex::dyingCondition_2(const BoardGrid& board, const Shapes& shapes, Infos& infos,
                                             bool& done, const StopFlag& stopFlag) {
    return findIn(ChainKind::ClearFit, board, shapes, infos, done, stopFlag);
}

AlgoSolution GetDyingIndex::dyingCondition_3(const BoardGrid& board, const Shapes& shapes, Infos& infos,
                                             bool& done, const StopFlag& stopFlag) {
    return findIn(ChainKind::FitClear, board, shapes, infos, done, stopFlag);
}

AlgoSolution GetDyingIndex::dyingCondition_4(const BoardGrid& board, const Shapes& shapes, Infos& infos,
                                             bool& done, const StopFlag& stopFlag) {
    return findIn(ChainKind::FitFit, board, shapes, infos, done, stopFlag);
}

AlgoSolution GetDyingIndex::findIn(ChainKind kind, const BoardGrid& board, const Shapes& shapes, Infos& infos,
                                   bool& done, const StopFlag& stopFlag) {
    const auto found =
        ShapeChains{kind, true}.find(board, shapes, infos, stopFlag, 1, [&](AlgoSolution& triple) {
            return dyingTest(triple.indices, triple.algoPoints, board, shapes, infos);
        });
    const AlgoSolution nothing = terminateAlgo(done, doneMutex);
    return found.empty() ? nothing : found.front();
}
