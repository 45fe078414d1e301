/*
 * Checks the sets of positions that ADSAIterator and ADSAIterator_1 hand out while hasNext holds.
 * Ranges with few sets must be listed completely, in order and without repeats. Ranges with more
 * sets than the limit of 1000 must yield exactly 1000, with the right size and distances.
 */
#include "sdk/ads/floors/ADSAIterator.h"

#include <gtest/gtest.h>

#include <algorithm>

using namespace ad;
using Set = std::vector<int>;

TEST(ADSAIteratorTest, ListsFewSetsInOrder) {
    const struct {
        int start, end, count;
        bool maybeNeighbours;
        // Without neighbours, 7 of the 18 positions from 0 to 17 can be chosen in 12 choose 7 =
        // 792 ways. From 0 to 9 there is no room for gaps, so neighbours are taken after all and
        // 10 choose 7 = 120 sets remain. From 3 to 5 the count itself shrinks to 3.
        size_t sets;
        Set first, last;
    } cases[] = {
        {3, 5, 7, false, 1, {3, 4, 5}, {3, 4, 5}},
        {0, 9, 7, false, 120, {0, 1, 2, 3, 4, 5, 6}, {3, 4, 5, 6, 7, 8, 9}},
        {0, 17, 7, false, 792, {0, 2, 4, 6, 8, 10, 12}, {5, 7, 9, 11, 13, 15, 17}},
        {2, 6, 3, false, 1, {2, 4, 6}, {2, 4, 6}},
        {2, 6, 3, true, 10, {2, 3, 4}, {4, 5, 6}},
        {4, 4, 1, true, 1, {4}, {4}},
        {4, 3, 7, false, 0, {}, {}},
        {0, 9, 0, false, 0, {}, {}},
    };
    for (const auto& [start, end, count, maybeNeighbours, number, first, last] : cases) {
        ADSAIterator iterator = maybeNeighbours
                                    ? static_cast<ADSAIterator>(ADSAIterator_1(start, end, count, 1000))
                                    : ADSAIterator(start, end, count, 1000);
        std::vector<Set> sets;
        while (iterator.hasNext()) sets.push_back(iterator.getNextVector());
        ASSERT_EQ(sets.size(), number) << start << ".." << end << " " << count;
        EXPECT_TRUE(std::is_sorted(sets.begin(), sets.end()));
        // In a sorted list equal sets stand side by side, so this finds any repeat.
        EXPECT_EQ(std::adjacent_find(sets.begin(), sets.end()), sets.end());
        if (sets.empty()) continue;
        EXPECT_EQ(sets.front(), first);
        EXPECT_EQ(sets.back(), last);
    }
}

TEST(ADSAIteratorTest, DrawsFromMany) {
    const struct {
        int end, count, gap, last;
        ADSAIterator iterator;
    } cases[] = {{29, 7, 2, 29, ADSAIterator(0, 29, 7, 1000)},
                 {12, 7, 1, 11, ADSAIterator_1(0, 12, 7, 1000)},
                 {199, 31, 2, 199, ADSAIterator(0, 199, 31, 1000)}};
    // Taken by value, because drawing changes the iterator and the cases are const.
    for (auto [end, count, gap, last, iterator] : cases) {
        int sets = 0, highest = 0, lowest = end;
        while (iterator.hasNext()) {
            const Set set = iterator.getNextVector();
            ++sets;
            ASSERT_EQ(set.size(), static_cast<size_t>(count));
            for (size_t i = 1; i < set.size(); ++i) ASSERT_GE(set[i], set[i - 1] + gap);
            lowest = std::min(lowest, set.front());
            highest = std::max(highest, set.back());
        }
        EXPECT_EQ(sets, 1000);
        EXPECT_EQ(lowest, 0);
        EXPECT_EQ(highest, last);
    }
}
