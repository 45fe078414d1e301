#include "Classes/search/ShapeChains.h"

#include <algorithm>
#include <array>
#include <functional>
#include <unordered_map>

#include "Classes/analysis/BoardMatch.h"
#include "Classes/analysis/IndexProcessFunc.h"
#include "Classes/analysis/Placing.h"
#include "Classes/search/ShapeOrders.h"

namespace {

// Once the list holds this many triples, a triple is only added when it is found for the first time.
constexpr size_t ROOM_FOR_REPEATS = 5000;

bool fits(const MatchInfo& info) {
    return !info.matchPoints.empty();
}
bool clears(const MatchInfo& info) {
    return !info.hitPoints.empty();
}

// Returns whether the shape fits at exactly one position or, without `once`, nowhere. Does not count the
// positions on a 64-bit word, because that is slow on machines without an instruction for counting bits.
bool isNarrow(uint64_t board, const board64::Shape& shape, bool once) {
    const uint64_t places = shape.anchors(board);
    return once ? places && !(places & (places - 1)) : !places;
}
bool isNarrow(const BoardGrid& board, const Reshape& shape, bool once) {
    return placing::places(board, shape) == (once ? 1 : 0);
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

// The triples that `judge` has accepted so far. `judge` is asked only once for the same three shapes,
// whatever their order.
struct Findings {
    const ShapeChains::Judge& judge;
    size_t limit;
    std::vector<AlgoSolution> wanted = {};
    // Every triple that was judged, with its position in `wanted`, or -1 if `judge` rejected it.
    std::unordered_map<int64_t, int> known = {};

    // Adds the triple if `judge` accepts it. Returns false once the list holds `limit` triples.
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

// Runs one search for chains. The functions that place shapes return false when the search is to end.
class ChainSearch {
public:
    ChainSearch(const ShapeChains& chains, const BoardGrid& board, const std::vector<Reshape>& shapes,
                std::vector<MatchInfo>& infos, const std::atomic<bool>& stopFlag, Findings& found)
        : firstClears(chains.kind == ChainKind::ClearClear || chains.kind == ChainKind::ClearFit),
          secondClears(chains.kind == ChainKind::ClearClear || chains.kind == ChainKind::FitClear),
          lastFits(chains.lastFits),
          board(board),
          shapes(shapes),
          infos(infos),
          stopFlag(stopFlag),
          found(found),
          patterns(shapes.begin(), shapes.end()) {}

    void run() {
        const auto ranking =
            sorted(shapes, infos, firstClears ? order::FEWEST_CLEARS_OR_NONE : order::FEWEST_PLACES);
        const auto firsts = those(ranking, infos, [this](const MatchInfo& info) {
            return firstClears ? clears(info) : fits(info) && !(secondClears && clears(info));
        });
        blocked = those(ranking, infos, std::not_fn(fits));
        const size_t leastFirsts = firstClears ? 1 : secondClears ? 2 : 3;
        if (firsts.size() < leastFirsts || blocked.size() < 3 - leastFirsts) return;

        pool = firstClears ? blocked : firsts;
        IndexProcessFunc::getShapeByIndex(pool, shapes, infos, poolShapes, poolInfos);
        for (const int first : firsts)
            for (const AlgoVec2 place : firstClears ? infos[first].hitPoints : infos[first].matchPoints)
                if (stopFlag || !placeFirst(first, place)) return;
    }

private:
    bool placeFirst(int first, AlgoVec2 place) {
        const BoardGrid next = placing::after(board, shapes[first], place);
        BoardMatch::matchAllShape(next, poolShapes, poolInfos);
        const auto ranking =
            sorted(poolShapes, poolInfos, secondClears ? order::FEWEST_CLEARS_OR_NONE : order::FEWEST_PLACES);
        const auto seconds = those(ranking, poolInfos, secondClears ? clears : fits);

        // If the first shape clears no line, the shapes that fitted nowhere before still fit nowhere.
        std::vector<int> thirds = blocked;
        if (firstClears || !secondClears) {
            thirds = secondClears ? those(ranking, poolInfos, std::not_fn(fits)) : seconds;
            for (int& third : thirds) third = pool[third];
        }
        if (thirds.empty()) return true;

        return board64::holds(next) ? placeSecond(first, seconds, thirds, board64::fromGrid(next), patterns)
                                    : placeSecond(first, seconds, thirds, next, shapes);
    }

    // `board` and the shapes in `forms` are either 64-bit words, which are faster, or grids.
    template <class Board, class Shape>
    bool placeSecond(int first, const std::vector<int>& seconds, const std::vector<int>& thirds,
                     const Board& board, const std::vector<Shape>& forms) {
        for (const int second : seconds)
            for (const AlgoVec2 place :
                 secondClears ? poolInfos[second].hitPoints : poolInfos[second].matchPoints)
                if (!tryThirds(first, pool[second], thirds, placing::after(board, forms[pool[second]], place),
                               forms))
                    return false;
        return true;
    }

    template <class Board, class Shape>
    bool tryThirds(int first, int second, const std::vector<int>& thirds, const Board& board,
                   const std::vector<Shape>& forms) {
        for (const int third : thirds) {
            if (stopFlag) return false;
            if (!isNarrow(board, forms[third], lastFits) || (first == second && second == third)) continue;
            if (!found.add({first, second, third})) return false;
        }
        return true;
    }

    const bool firstClears, secondClears, lastFits;
    const BoardGrid& board;
    const std::vector<Reshape>& shapes;
    std::vector<MatchInfo>& infos;
    const std::atomic<bool>& stopFlag;
    Findings& found;
    const std::vector<board64::Shape> patterns;

    std::vector<int> blocked;          // positions of the shapes that fit nowhere on the board as it is
    std::vector<int> pool;             // positions of the shapes that may come second
    std::vector<Reshape> poolShapes;   // the shapes at the positions in `pool`
    std::vector<MatchInfo> poolInfos;  // analyses of `poolShapes` on the board after the first shape
};

}  // namespace

std::vector<AlgoSolution> ShapeChains::find(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                            std::vector<MatchInfo>& infos, const std::atomic<bool>& stopFlag,
                                            size_t limit, const Judge& judge) const {
    Findings found{judge, limit};
    if (board.empty()) return {};
    BoardMatch::matchAllShape(board, shapes, infos);
    ChainSearch(*this, board, shapes, infos, stopFlag, found).run();
    return std::move(found.wanted);
}
