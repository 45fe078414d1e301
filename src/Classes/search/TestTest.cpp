/*
 * Places the candidates greedily in list order, each on the board that the best placement of the
 * one before it left, and keeps the lowest score seen on the way.
 */
#include "Classes/search/TestTest.h"

#include "Classes/analysis/BoardProcess.h"
#include "Classes/analysis/OutlineWork.h"

BoardScore TestTest::multHitTest(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                 const std::vector<MatchInfo>& infos) {
    BoardScore answer;
    BoardGrid current = board;
    for (int candidate = 0; candidate < static_cast<int>(shapes.size()); ++candidate) {
        std::vector<std::vector<AlgoVec2>> points;
        std::vector<BoardGrid> boards;
        bool placed = false;
        BoardProcess::setBlockOnBoard(shapes[candidate], current, points, boards, infos[candidate], placed);

        BoardScore best;
        for (size_t i = 0; i < boards.size(); ++i) {
            const int score = OutlineWork::boardBlastScore(boards[i], true, true, false, false);
            if (score >= best.score) continue;
            best = {score, {candidate}, points[i]};
            // `boards` was filled before this loop, so the change affects only the next candidate.
            // On equal scores the earlier placement stays.
            current = boards[i];
        }
        if (best.score < answer.score) answer = best;
    }
    return answer;
}
