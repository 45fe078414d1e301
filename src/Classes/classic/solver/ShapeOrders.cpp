/*
 * Solves a set of shapes by searching each distinct placing order separately. Index permutations
 * become lists of shape pointers, each order becomes one search item, and the items are searched
 * in turn or on several threads. Items stay at the index of their order, so entry i of both lists
 * belongs together when the solutions are built.
 */
#include "Classes/classic/solver/ShapeOrders.h"

#include <algorithm>
#include <numeric>
#include <set>
#include <string>
#include <system_error>
#include <thread>

#include "ui/qj/debug.h"

std::vector<std::vector<int>> allCombination(int n) {
    if (n <= 0) return {};
    std::vector<int> order(n);
    // The ascending start matters: next_permutation reports the end when it wraps round to sorted
    // order, so another start would miss orders. For n = 3 this gives 6 lists.
    std::iota(order.begin(), order.end(), 0);
    std::vector<std::vector<int>> orders;
    do orders.push_back(order);
    while (std::ranges::next_permutation(order).found);
    return orders;
}

namespace {

using Order = std::vector<const CVexaShape2*>;

std::vector<Order> differentOrders(const std::vector<CVexaShape2>& shapes) {
    std::vector<Order> orders;
    std::set<std::vector<std::pair<int, int>>> seen;
    for (const std::vector<int>& combination : allCombination(static_cast<int>(shapes.size()))) {
        Order order;
        // Shapes whose first two `desc` entries match count as equal: A, A, B has 6 permutations
        // but 3 different keys, so 3 orders remain.
        std::vector<std::pair<int, int>> key;
        for (const int i : combination) {
            order.push_back(&shapes[i]);
            key.emplace_back(order.back()->desc[0], order.back()->desc[1]);
        }
        if (seen.insert(key).second) orders.push_back(order);
    }
    return orders;
}

search_move_t itemFor(const Order& order, const t7_t& start) {
    search_move_t item;
    for (const CVexaShape2* shape : order) item.cur.patterns.push_back(shape->desc[1]);
    item.cur.positions.assign(order.size(), -1);
    item.cur.state = start;
    item.best = item.cur;
    return item;
}

// Runs the searches on all cores. Each thread runs the same number of searches; the last thread also runs
// those left over.
void searchOnAllCores(std::vector<search_move_t>& items) {
    const size_t cores = std::max(1u, std::thread::hardware_concurrency());
    const size_t count = std::min(cores, items.size());
    // The threads are joined when this vector is destroyed, so all items are finished on return.
    std::vector<std::jthread> threads;
    for (size_t t = 0; t < count; ++t) {
        // With 6 items and 4 threads the share is 1: three threads take one item each, the last
        // takes items 3 to 5. The ranges do not overlap, so no lock is needed. An empty list gives
        // a count of 0 and does not reach this division.
        const size_t share = items.size() / count;
        const size_t end = t + 1 == count ? items.size() : (t + 1) * share;
        const auto work = [&items, begin = t * share, end] {
            for (size_t i = begin; i < end; ++i) {
                // The search works on a copy, so that the cores do not wait for each other's writes.
                search_move_t item = items[i];
                search_move(item);
                items[i] = std::move(item);
            }
        };
        try {
            threads.emplace_back(work);
        } catch (const std::system_error&) {  // no more threads can be started: this thread does the work
            work();
        }
    }
}

}  // namespace

std::vector<sSolveInfo> solveShapes(uint64_t board, int gameScore, const std::vector<CVexaShape2>& shapes,
                                    bool threaded) {
    const std::vector<Order> orders = differentOrders(shapes);
    qj::debug::opTimeUsedLog("");
    std::vector<search_move_t> items;
    for (const Order& order : orders) items.push_back(itemFor(order, {board, gameScore, 0, 0}));
    if (threaded)
        searchOnAllCores(items);
    else
        std::ranges::for_each(items, search_move);

    std::vector<sSolveInfo> solutions;
    double bestValue = 0;
    uint32_t nodes = 0;
    for (size_t i = 0; i < items.size(); ++i) {
        const move_t& best = items[i].best;
        if (items[i].leaves == 0) continue;
        sSolveInfo solution{{}, best.state.lines, orders[i], items[i]};
        // Positions number the cells row by row, 8 to a row: 19 becomes x = 3, y = 2.
        for (const int position : best.positions)
            solution.points.emplace_back(static_cast<float>(position % 8), static_cast<float>(position / 8));
        const bool better = best.value > bestValue;
        if (better) bestValue = best.value;
        solutions.insert(better ? solutions.begin() : solutions.end(), std::move(solution));
        nodes += items[i].leaves;
    }
    qj::debug::opTimeUsedLog("search nodes:" + std::to_string(nodes));
    return solutions;
}
