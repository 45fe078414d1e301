/*
 * Checks that seeding makes draws repeatable in each thread, and that ranges keep to their bounds.
 */
#include "engine/base/Random.h"

#include <gtest/gtest.h>

#include <thread>

using engine::Random;

TEST(Random, ASeedRepeatsTheDrawsOfThisThreadAndOfTheNextNewOne) {
    const auto drawTwice = [] {
        Random::seed(7);
        const auto here = Random::engine()();
        uint32_t there = 0;
        // The new thread draws from a sequence of its own, also fixed by the seed; joining it
        // makes the result ready to read.
        std::thread([&] { there = Random::engine()(); }).join();
        return std::pair(here, there);
    };

    const auto first = drawTwice();

    EXPECT_EQ(first, drawTwice());
    EXPECT_NE(first.first, first.second);
}

TEST(Random, RangesKeepTheirEndsAndAreUsedEvenly) {
    // A range whose end lies before its start gives the start.
    EXPECT_EQ(Random::integer(5, 2), 5);
    int above = 0;
    for (int i = 0; i < 1000; ++i) {
        const float value = Random::real(2, 3);
        ASSERT_TRUE(value >= 2 && value < 3);
        above += value > 2.5f;
    }
    // The spread is about 16, so 200 leaves ample room for chance.
    EXPECT_NEAR(above, 500, 200) << "about half of them lie in the upper half";
}
