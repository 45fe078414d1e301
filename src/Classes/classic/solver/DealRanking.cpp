/*
 * Orders deals by their search results and maps a rank to a position, however few deals the list
 * holds.
 */
#include "Classes/classic/solver/DealRanking.h"

#include <algorithm>
#include <cassert>

const SolvedDeal& dealAtRank(std::vector<SolvedDeal>& deals, int rank, int tries, bool easy) {
    assert(!deals.empty() && tries > 0);
    std::ranges::sort(deals, [easy](const SolvedDeal& a, const SolvedDeal& b) {
        if (easy && a.item.fit_count != b.item.fit_count) return a.item.fit_count > b.item.fit_count;
        return a.item.best.value > b.item.best.value;
    });
    // Scales the rank to the list: rank 25 of 50 tries with 11 deals gives 0.5 * 10, so index 5.
    const double share = static_cast<double>(std::min(rank, tries)) / tries;
    return deals[static_cast<size_t>(share * static_cast<double>(deals.size() - 1))];
}

bool big2_second(const SizedDeal& a, const SizedDeal& b) {
    return a.cells > b.cells;
}
