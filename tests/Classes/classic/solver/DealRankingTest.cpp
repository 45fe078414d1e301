#include "Classes/classic/solver/DealRanking.h"

#include <gtest/gtest.h>

namespace {

// Deal i has the pattern i, the value i and, from the third one on, one shape less that fits.
std::vector<SolvedDeal> deals(int count) {
    std::vector<SolvedDeal> deals;
    for (int i = 0; i < count; ++i) {
        deals.push_back({{{-1, i}}, {}});
        deals.back().item.best.value = i;
        deals.back().item.fit_count = i < 2 ? 3 : 2;
    }
    return deals;
}

}  // namespace

TEST(DealRanking, PicksByDifficulty) {
    const struct {
        int count, rank;
        bool easy;
        int pattern;
    } cases[] = {
        {11, 2, true, 1},    // the better one of the two whose shapes all fit
        {11, 2, false, 10},  // the easiest
        {11, 25, false, 5},  // in the middle
        {11, 50, false, 0},  // the hardest
        {11, 99, false, 0},  // no rank lies beyond the tries
        {51, 49, false, 1}, {1, 50, false, 0},
    };
    for (const auto& [count, rank, easy, pattern] : cases) {
        std::vector<SolvedDeal> list = deals(count);
        EXPECT_EQ(dealAtRank(list, rank, 50, easy).deal[0][1], pattern) << count << " " << rank;
    }
}
