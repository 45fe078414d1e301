/*
 * Builds a triple in rounds: analyse the board, choose a candidate and a point for it, place it,
 * and start again on the new board. `infos` carries the results of the analysis to the choice and
 * is refreshed in each round. The choice has two stages, first by completed lines and then by the
 * rule's `placement`, and a round in which both fail ends the whole search.
 */
#include "Classes/search/GreedyTriple.h"

#include <algorithm>
#include <optional>

#include "Classes/analysis/BoardMatch.h"
#include "Classes/analysis/BoardProcess.h"
#include "Classes/analysis/IndexMaxFunc.h"
#include "Classes/analysis/IndexProcessFunc.h"
#include "Classes/analysis/OutlineWork.h"
#include "Classes/search/CouplingWork.h"

int bestByMatchCounts(const MatchInfo& info) {
    return IndexMaxFunc::maxIntMemberIndex(info.matchCounts);
}
int bestByMatchRates(const MatchInfo& info) {
    return IndexMaxFunc::maxFloatMemberIndex(info.matchRates);
}
int bestByCouplingRates(const MatchInfo& info) {
    return IndexMaxFunc::maxFloatMemberIndex(info.couplingRates);
}
int bestByBlastRests(const MatchInfo& info) {
    return IndexMaxFunc::maxIntMemberIndex(info.blastRests);
}

namespace {

// `candidate` is a position in `shapes` and in `infos`, not the `index` stored in a shape.
struct Choice {
    int candidate;
    AlgoVec2 anchor;
};

// The coupling and the blast score cost extra work, so they are computed only if the rule asks for
// them. A rule whose orderings or `placement` read them must set the matching flag.
void analyse(const BoardGrid& board, const std::vector<Reshape>& shapes, std::vector<MatchInfo>& infos,
             const GreedyRule& rule) {
    BoardMatch::matchAllShape(board, shapes, infos);
    if (rule.coupling) CouplingWork::allCouplingMatch(board, shapes, infos);
    if (rule.blast) OutlineWork::shapeBlastScoreAll(board, shapes, infos);
}

// Skips the candidates at the front of `order` whose shape was chosen before, and returns the next one. If
// none is left, returns the very first candidate.
int firstOtherShape(const std::vector<int>& order, const std::vector<int>& chosen,
                    const std::vector<Reshape>& shapes) {
    size_t position = 0;
    for (const int earlier : chosen) {
        while (position < order.size() && shapes[order[position]].dispersion == shapes[earlier].dispersion) {
            ++position;
        }
    }
    return position < order.size() ? order[position] : order[0];
}

int firstNotChosen(const std::vector<int>& order, const std::vector<int>& chosen) {
    // With one or two candidates the front one is taken even if it was chosen before. With three
    // or more, at most two are already chosen, so the search below finds one and its result can be
    // dereferenced.
    if (order.size() < 3) return order[0];
    return *std::find_if(order.begin(), order.end(), [&](int candidate) {
        return std::find(chosen.begin(), chosen.end(), candidate) == chosen.end();
    });
}

int pick(const std::vector<int>& order, const std::vector<int>& chosen, const std::vector<Reshape>& shapes,
         const GreedyRule& rule) {
    return rule.skipsChosenShapes ? firstOtherShape(order, chosen, shapes) : firstNotChosen(order, chosen);
}

std::optional<Choice> choose(const std::vector<Reshape>& shapes, std::vector<MatchInfo>& infos,
                             const std::vector<int>& chosen, const GreedyRule& rule) {
    std::vector<int> order = IndexProcessFunc::createShapeIndex(shapes);
    if (rule.hitLines != GreedyRule::NEVER) {
        IndexProcessFunc::sortShapeIndex(order, infos, rule.hitOrder);
        const int candidate = pick(order, chosen, shapes, rule);
        const MatchInfo& info = infos[candidate];
        // Only this one candidate is examined, not those behind it. `hitCounts` and `hitPoints`
        // run in parallel: with counts 1, 4, 2 and a `hitLines` of 3, the maximum 4 is enough and
        // the shape goes to `hitPoints[1]`.
        if (IndexMaxFunc::maxIntMember(info.hitCounts) >= rule.hitLines)
            return Choice{candidate, info.hitPoints[IndexMaxFunc::maxIntMemberIndex(info.hitCounts)]};
    }
    if (!rule.placement) return std::nullopt;

    // The first candidate completes too few lines, so `placement` chooses its position. If both orderings are
    // the same, do not sort again: candidates that rank equal could change places, and the new first one
    // might complete enough lines.
    if (rule.order != rule.hitOrder) IndexProcessFunc::sortShapeIndex(order, infos, rule.order);
    const int candidate = pick(order, chosen, shapes, rule);
    // As a `size_t`, a negative result becomes a huge number. So the single comparison below
    // rejects it, and also rejects every position when `matchPoints` is empty.
    const size_t best = rule.placement(infos[candidate]);
    if (best >= infos[candidate].matchPoints.size()) return std::nullopt;
    return Choice{candidate, infos[candidate].matchPoints[best]};
}

}  // namespace

// `board` is a copy, so the placements made here do not reach the caller's board.
AlgoSolution greedyTriple(BoardGrid board, const std::vector<Reshape>& shapes, std::vector<MatchInfo>& infos,
                          const GreedyRule& rule) {
    AlgoSolution solution;
    if (board.empty() || shapes.empty()) return solution;
    while (!solution.solvable()) {
        analyse(board, shapes, infos, rule);
        const auto next = choose(shapes, infos, solution.indices, rule);
        // Gives up the shapes already chosen as well, so the caller gets a full triple or nothing.
        if (!next) return {};
        solution.indices.push_back(next->candidate);
        solution.algoPoints.push_back(next->anchor);
        const auto place = rule.clearsLines ? BoardProcess::setBlockOnBoardOnePoint
                                            : BoardProcess::setBlockOnBoardOnePointNoHit;
        // The board is both source and target, so the next round analyses the result of this
        // placement.
        place(shapes[next->candidate], board, board, next->anchor);
    }
    return solution;
}
