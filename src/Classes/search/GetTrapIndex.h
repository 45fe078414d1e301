#pragma once
// Deals a trap: three shapes that can only lead to one board. Gathers such triples for the whole budget and
// takes the one that suits the hard level best. Four ways of looking for them run at once.

#include "Classes/search/ChainConditions.h"
#include "Classes/search/DyingTest.h"
#include "Classes/search/ResultTest.h"

class GetTrapIndex : public DyingTest, public ResultTest, public DyingConditions<CollectingSearch> {
public:
    // The answer names no placements.
    AlgoSolution getTrapIndex(const BoardGrid& board, const Shapes& shapes, const Infos& infos,
                              int hardLevel);

    // Returns the record that suits the hard level best. The list must not be empty.
    static AlgoSolution getHardLevelSolution(const std::vector<AlgoSolution>& records, int hardLevel);

private:
    bool judge(AlgoSolution& triple, ChainKind kind, const BoardGrid& board, const Shapes& shapes,
               const Infos& infos) const override;
};
