#pragma once
// Deals a narrow escape: three shapes that can only lead to one board, the last of them into a single place.
// Four ways of looking for them run at once, and the first find is the answer.

#include "Classes/search/ChainConditions.h"
#include "Classes/search/DyingTest.h"
#include "Classes/search/ResultTest.h"

class GetDyingIndex : public DyingTest, public ResultTest, public DyingConditions<FirstFindSearch> {
public:
    // The answer also tells where the three shapes go, one after another.
    AlgoSolution getDyingIndex(const BoardGrid& board, const Shapes& shapes, const Infos& infos);

private:
    bool judge(AlgoSolution& triple, ChainKind kind, const BoardGrid& board, const Shapes& shapes,
               const Infos& infos) const override;
};
