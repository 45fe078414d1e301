#pragma once

#include "Classes/analysis/DeathTest.h"
#include "Classes/search/ChainConditions.h"
#include "Classes/search/ResultTest.h"

// Chooses three shapes that end the game: they can never all be placed. Gathers such triples until the time
// budget is used up. Then `hardLevel` decides which of them is chosen.
class GetSuddenDeathIndex : public virtual DeathTest,
                            public ResultTest,
                            public DeathConditions<CollectingSearch> {
public:
    // Returns three shapes that end the game, or the empty solution if none were found. The solution names no
    // placements.
    AlgoSolution getSuddenDeathIndex(const BoardGrid& board, const Shapes& shapes, const Infos& infos,
                                     int hardLevel);

    // Sorts the records by the ordering that `hardLevel` selects, and returns the first one. The list must
    // not be empty.
    static AlgoSolution getHardLevelSolution(const std::vector<AlgoSolution>& records, int hardLevel);

private:
    bool judge(AlgoSolution& triple, ChainKind kind, const BoardGrid& board, const Shapes& shapes,
               const Infos& infos) const override;
};
