#pragma once
// Chooses three shapes that fill the board as snugly as possible.

#include <vector>

#include "Classes/analysis/BoardRecords.h"
#include "Classes/search/SearchFrame.h"

using FillingCondition_type = int;

class GetFillingIndex : private CollectingSearch {
public:
    // One of the searches below:
    //   0 fillingMatchRate    1 fillingCoupling       2 fillingCoupNoHit        3 fillingBlast
    //   4 fillingBlastNoHit   5 fillingBlastIndepend  6 fillingCouplingIndepend
    //   11 getFillingIndex_LowSkill                   12 getFillingIndex_LowSkillIndepend
    //   13 fillingCouplingLowSkill                    14 fillingBlastLowSkill
    // Any other condition gives the empty solution.
    AlgoSolution getFillingIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                 std::vector<MatchInfo>& infos, FillingCondition_type condition);
    // fillingCoupling.
    AlgoSolution getFillingIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                 std::vector<MatchInfo>& infos);

    // Place one shape after another, always the best by one measure: how much of the outline touches
    // something, the coupling, or the blast score of the board with the shape on it.
    static AlgoSolution fillingMatchRate(BoardGrid board, const std::vector<Reshape>& shapes,
                                         std::vector<MatchInfo>& infos);
    static AlgoSolution fillingCoupling(BoardGrid board, const std::vector<Reshape>& shapes,
                                        std::vector<MatchInfo>& infos);
    static AlgoSolution fillingCoupNoHit(BoardGrid board, const std::vector<Reshape>& shapes,
                                         std::vector<MatchInfo>& infos);
    static AlgoSolution fillingBlast(BoardGrid board, const std::vector<Reshape>& shapes,
                                     std::vector<MatchInfo>& infos);
    static AlgoSolution fillingBlastNoHit(BoardGrid board, const std::vector<Reshape>& shapes,
                                          std::vector<MatchInfo>& infos);
    static AlgoSolution fillingBlastIndepend(BoardGrid board, const std::vector<Reshape>& shapes,
                                             std::vector<MatchInfo>& infos);
    static AlgoSolution fillingCouplingIndepend(BoardGrid board, const std::vector<Reshape>& shapes,
                                                std::vector<MatchInfo>& infos);
    static AlgoSolution fillingCouplingLowSkill(BoardGrid board, const std::vector<Reshape>& shapes,
                                                std::vector<MatchInfo>& infos);
    static AlgoSolution fillingBlastLowSkill(BoardGrid board, const std::vector<Reshape>& shapes,
                                             std::vector<MatchInfo>& infos);

    // Try triples for the whole budget and return the one whose end boards have the largest mean blast score.
    // The solution names no placements.
    AlgoSolution getFillingIndex_LowSkill(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                          std::vector<MatchInfo>& infos);
    AlgoSolution getFillingIndex_LowSkillIndepend(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                                  std::vector<MatchInfo>& infos);

private:
    AlgoSolution getLowSkillIndex(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                  const std::vector<MatchInfo>& infos, FillingCondition_type condition);
    void processFillingCondition(FillingCondition_type condition, BoardGrid board,
                                 std::vector<Reshape> shapes, std::vector<MatchInfo> infos);
    std::vector<AlgoSolution> fillingLowSkill(BoardGrid board, const std::vector<Reshape>& shapes,
                                              std::vector<MatchInfo>& infos, bool& done,
                                              const std::atomic<bool>& stopFlag);
    std::vector<AlgoSolution> fillingLowSkillIndepend(BoardGrid board, const std::vector<Reshape>& shapes,
                                                      std::vector<MatchInfo>& infos, bool& done,
                                                      const std::atomic<bool>& stopFlag);
};
