#include "Classes/search/ShapeChains.h"

#include <algorithm>
#include <array>
#include <functional>
#include <unordered_map>

#include "Classes/analysis/Board64.h"
#include "Classes/analysis/BoardMatch.h"
#include "Classes/analysis/BoardProcess.h"
#include "Classes/analysis/IndexProcessFunc.h"

namespace {

// Orderings of shapes: the fewest line clears first, and the fewest placements first.
constexpr SortMethods FEWEST_CLEARS = 19;
constexpr SortMethods FEWEST_PLACES = 20;

// A triple found again says nothing new; a list of this length takes no more repeats.
constexpr size_t ROOM_FOR_REPEATS = 5000;

bool fits(const MatchInfo& info) {
    return !info.matchPoints.empty();
}
bool clears(const MatchInfo& info) {
    return !info.hitPoints.empty();
}

std::vector<int> sorted(const std::vector<Reshape>& shapes, std::vector<MatchInfo>& infos,
                        SortMethods order) {
    std::vector<int> indices = IndexProcessFunc::createShapeIndex(shapes);
    IndexProcessFunc::sortShapeIndex(indices, infos, order);
    return indices;
}

template <class Condition>
std::vector<int> those(const std::vector<int>& indices, std::vector<MatchInfo>& infos, Condition condition) {
    std::vector<int> chosen;
    IndexProcessFunc::getIndexByCondition(indices, chosen, infos, condition);
    return chosen;
}

// The wanted triples found so far. The judge is asked once for any set of three.
struct Findings {
    const ShapeChains::Judge& judge;
    size_t limit;
    std::vector<AlgoSolution> wanted = {};
    std::unordered_map<int64_t, int> known = {};  // the place of a set in `wanted`, -1 when it is not

    // False when the list is complete.
    bool add(const std::vector<int>& triple) {
        std::array<int64_t, 3> set{triple[0], triple[1], triple[2]};
        std::ranges::sort(set);
        const auto [entry, fresh] = known.try_emplace((set[0] << 40) + (set[1] << 20) + set[2], -1);
        if (fresh) {
            AlgoSolution record;
            record.indices = triple;
            if (judge(record)) {
                entry->second = static_cast<int>(wanted.size());
                wanted.push_back(std::move(record));
            }
        } else if (entry->second >= 0 && wanted.size() < ROOM_FOR_REPEATS) {
            wanted.push_back(wanted[entry->second]);
            wanted.back().indices = triple;
        }
        return wanted.size() < limit;
    }
};

}  // namespace

std::vector<AlgoSolution> ShapeChains::find(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                            std::vector<MatchInfo>& infos, const std::atomic<bool>& stopFlag,
                                            size_t limit, const Judge& judge) const {
    if (!board64::holds(board)) return {};
    const bool firstClears = kind == ChainKind::ClearClear || kind == ChainKind::ClearFit;
    const bool secondClears = kind == ChainKind::ClearClear || kind == ChainKind::FitClear;

    BoardMatch::matchAllShape(board, shapes, infos);
    const auto order = sorted(shapes, infos, firstClears ? FEWEST_CLEARS : FEWEST_PLACES);
    const auto firsts = those(order, infos, [&](const MatchInfo& info) {
        return firstClears ? clears(info) : fits(info) && !(secondClears && clears(info));
    });
    const auto blocked = those(order, infos, [](const MatchInfo& info) { return !fits(info); });
    switch (kind) {
        case ChainKind::ClearClear:
        case ChainKind::ClearFit:
            if (firsts.empty() || blocked.size() < 2) return {};
            break;
        case ChainKind::FitClear:
            if (firsts.size() < 2 || blocked.empty()) return {};
            break;
        case ChainKind::FitFit:
            if (firsts.size() < 3) return {};
            break;
    }

    // The shapes for the second shape, which are analysed anew after every first placement.
    const std::vector<int>& pool = firstClears ? blocked : firsts;
    std::vector<Reshape> poolShapes;
    std::vector<MatchInfo> poolInfos;
    IndexProcessFunc::getShapeByIndex(pool, shapes, infos, poolShapes, poolInfos);

    const std::vector<board64::Shape> patterns(shapes.begin(), shapes.end());
    Findings found{judge, limit};
    for (const int first : firsts) {
        for (const AlgoVec2 place : firstClears ? infos[first].hitPoints : infos[first].matchPoints) {
            if (stopFlag) return found.wanted;
            BoardGrid one;
            BoardProcess::setBlockOnBoardOnePoint(shapes[first], board, one, place);
            const uint64_t oneWord = board64::fromGrid(one);
            BoardMatch::matchAllShape(one, poolShapes, poolInfos);
            const auto poolOrder =
                sorted(poolShapes, poolInfos, secondClears ? FEWEST_CLEARS : FEWEST_PLACES);
            const auto seconds = those(poolOrder, poolInfos, secondClears ? clears : fits);

            // Positions in the candidate list. A first shape that clears nothing leaves the blocked ones
            // blocked.
            std::vector<int> thirds = blocked;
            if (kind != ChainKind::FitClear) {
                thirds = secondClears ? those(poolOrder, poolInfos, std::not_fn(fits)) : seconds;
                for (int& third : thirds) third = pool[third];
            }

            for (const int entry : seconds) {
                const int second = pool[entry];
                const MatchInfo& info = poolInfos[entry];
                for (const AlgoVec2 place : secondClears ? info.hitPoints : info.matchPoints) {
                    const uint64_t two =
                        board64::cleared(oneWord | patterns[second].at(place.x + 8 * place.y));
                    for (const int third : thirds) {
                        if (stopFlag) return found.wanted;
                        const uint64_t places = patterns[third].anchors(two);
                        const bool narrow = lastFits ? places && !(places & (places - 1)) : !places;
                        if (!narrow || (first == second && second == third)) continue;
                        if (!found.add({first, second, third})) return found.wanted;
                    }
                }
            }
        }
    }
    return found.wanted;
}
