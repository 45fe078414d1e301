#include "Classes/search/RoleTriple.h"

#include <optional>

#include "Classes/analysis/BoardMatch.h"
#include "Classes/analysis/IndexProcessFunc.h"
#include "Classes/analysis/Placing.h"

namespace {

bool canTake(Role role, const MatchInfo& info) {
    return role == Role::Clearing ? !info.hitPoints.empty()
                                  : info.hitPoints.empty() && !info.matchPoints.empty();
}

const std::vector<AlgoVec2>& cellsFor(Role role, const MatchInfo& info) {
    return role == Role::Clearing ? info.hitPoints : info.matchPoints;
}

// `firstCell` exists twice: for a board in one 64-bit word, which is fast but has room for the game's board
// only, and for a `BoardGrid` of any size.

// Returns the first cell in which the shape plays this role, or nothing when it cannot.
std::optional<AlgoVec2> firstCell(Role role, const BoardGrid& board, const Reshape& shape) {
    std::vector<MatchInfo> infos;
    BoardMatch::matchAllShape(board, {shape}, infos);
    if (!canTake(role, infos[0])) return std::nullopt;
    return cellsFor(role, infos[0]).front();
}

std::optional<AlgoVec2> firstCell(Role role, uint64_t board, const board64::Shape& shape) {
    const uint64_t anchors = shape.anchors(board);
    if (!anchors) return std::nullopt;

    // A shape that completes a row cannot move sideways, and one that completes a column cannot move up or
    // down. So placements with room in both directions need no check.
    const uint64_t roomBeside = (anchors & ~board64::LEFT) >> 1 | (anchors << 1 & ~board64::LEFT);
    const uint64_t roomAbove = anchors >> 8 | anchors << 8;
    for (uint64_t rest = anchors & ~(roomBeside & roomAbove); rest; rest &= rest - 1) {
        const int anchor = std::countr_zero(rest);
        const uint64_t filled = board | shape.at(anchor);
        if (board64::cleared(filled) == filled) continue;
        if (role == Role::Quiet) return std::nullopt;
        return AlgoVec2(anchor % 8, anchor / 8);
    }
    if (role == Role::Clearing) return std::nullopt;
    const int anchor = std::countr_zero(anchors);
    return AlgoVec2(anchor % 8, anchor / 8);
}

class Search {
public:
    Search(const std::array<Role, 3>& roles, SortMethods order, const std::stop_token& stopToken)
        : roles(roles), order(order), stopToken(stopToken) {}

    AlgoSolution run(const BoardGrid& board, const std::vector<Reshape>& shapes,
                     std::vector<MatchInfo>& infos) {
        const std::vector<int> ranked = rank(board, shapes, infos);
        const std::vector<int> firsts = withRole(roles[0], ranked, infos);
        const std::vector<int> quiet = withRole(Role::Quiet, ranked, infos);
        if (firsts.empty() || quiet.size() < 2) return {};
        IndexProcessFunc::getShapeByIndex(quiet, shapes, infos, pool, poolInfos);

        // If the board already has a full line, the search uses the slower `BoardGrid`. With a 64-bit word,
        // `firstCell` would take that line for one that the shape completes.
        const bool oneWord =
            board64::holds(board) && board64::cleared(board64::fromGrid(board)) == board64::fromGrid(board);
        const std::vector<board64::Shape> packedPool(pool.begin(), pool.end());

        for (const int first : firsts) {
            for (const AlgoVec2 cell : cellsFor(roles[0], infos[first])) {
                const BoardGrid next = placing::after(board, shapes[first], cell);
                solution.indices = {shapes[first].index};
                solution.algoPoints = {cell};
                const bool found = oneWord ? findOthers(next, board64::fromGrid(next), packedPool)
                                           : findOthers(next, next, pool);
                if (found) return solution;
                if (stopToken.stop_requested()) return {};
            }
        }
        return {};
    }

private:
    // Analyses the board and returns the positions of the shapes, sorted by `order`.
    std::vector<int> rank(const BoardGrid& board, const std::vector<Reshape>& shapes,
                          std::vector<MatchInfo>& infos) const {
        BoardMatch::matchAllShape(board, shapes, infos);
        std::vector<int> ranked = IndexProcessFunc::createShapeIndex(shapes);
        IndexProcessFunc::sortShapeIndex(ranked, infos, order);
        return ranked;
    }

    static std::vector<int> withRole(Role role, const std::vector<int>& ranked,
                                     const std::vector<MatchInfo>& infos) {
        std::vector<int> result;
        for (const int position : ranked)
            if (canTake(role, infos[position])) result.push_back(position);
        return result;
    }

    // Adds a second and a third shape to the solution. Returns false when no such shapes are found. `board`
    // and `start` are the same board, with the first shape on it. `start` and the shapes in `forms` are
    // either 64-bit words, which are faster, or grids.
    template <class Board, class Shape>
    bool findOthers(const BoardGrid& board, const Board& start, const std::vector<Shape>& forms) {
        const int first = solution.indices[0];
        const std::vector<int> ranked = rank(board, pool, poolInfos);
        const std::vector<int> thirds = withRole(Role::Quiet, ranked, poolInfos);
        if (thirds.empty()) return false;
        for (const int second : withRole(roles[1], ranked, poolInfos)) {
            if (pool[second].index == first) continue;
            for (const AlgoVec2 cell : cellsFor(roles[1], poolInfos[second])) {
                if (stopToken.stop_requested()) return false;
                const Board next = placing::after(start, forms[second], cell);
                for (const int third : thirds) {
                    if (third == second || pool[third].index == first) continue;
                    const auto last = firstCell(roles[2], next, forms[third]);
                    if (!last) continue;
                    solution.indices.insert(solution.indices.end(), {pool[second].index, pool[third].index});
                    solution.algoPoints.insert(solution.algoPoints.end(), {cell, *last});
                    return true;
                }
            }
        }
        return false;
    }

    const std::array<Role, 3> roles;
    const SortMethods order;
    const std::stop_token& stopToken;
    // The shapes that fit on the board at the start but cannot complete a line there.
    std::vector<Reshape> pool;
    std::vector<MatchInfo> poolInfos;
    AlgoSolution solution;
};

}  // namespace

AlgoSolution roleTriple(const BoardGrid& board, const std::vector<Reshape>& shapes,
                        std::vector<MatchInfo>& infos, const std::array<Role, 3>& roles, SortMethods order,
                        const std::stop_token& stopToken) {
    if (board.empty()) return {};
    return Search(roles, order, stopToken).run(board, shapes, infos);
}
