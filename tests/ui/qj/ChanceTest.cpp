/*
 * Checks random choices, small conversions, a delayed call and the stored groups of A/B tests.
 * Chances are tested by drawing 10000 times and comparing the count with its expected value,
 * within a margin wide enough for chance. The group tests share one key in the user store, so they
 * remove it before each fresh draw and at the end.
 */
#include <gtest/gtest.h>

#include <map>

#include "engine/files/UserStore.h"
#include "platform/engine/Stage.h"
#include "ui/qj/ab.h"
#include "ui/qj/other.h"

using namespace qj::ab;
using namespace qj::other;

TEST(Other, HappensAsOftenAsAsked) {
    const auto times = [](int value, int digits) {
        int count = 0;
        for (int i = 0; i < 10000; ++i) count += happen(value, digits);
        return count;
    };
    EXPECT_EQ(times(0, 2), 0);
    EXPECT_EQ(times(100, 2), 10000);
    // 15 of 100 means about 1500 hits. The count strays by about 36 as a rule, so a margin of 300
    // hardly ever fails by chance.
    EXPECT_NEAR(times(15, 2), 1500, 300);
    EXPECT_EQ(times(1, -1), 10000);
    EXPECT_EQ(times(0, 30), 0);
}

TEST(Other, KnowsCellsAndColours) {
    EXPECT_NEAR(hexH2W(70), 80.829f, 0.001f);
    EXPECT_EQ(hex2c3b(0x12AB34), (engine::Color3{0x12, 0xAB, 0x34}));
    // 2 * 8 + 3 = 19. The next line shows that fractions are cut off, not rounded.
    EXPECT_EQ(indexFromLoc({3, 2}, 8), 19);
    EXPECT_EQ(indexFromLoc({3.9f, 2}, 8), 19);
}

TEST(Other, CallsOnceAfterADelay) {
    newScene();
    int calls = 0;
    scheduleOnce([&](float) { ++calls; }, 0.25f, "once");
    runFrames(3);
    EXPECT_EQ(calls, 0);
    runFrames(10);
    EXPECT_EQ(calls, 1);
}

TEST(Ab, KeepsTheGroupOfTheFirstCall) {
    const std::string key = "abTest";
    for (int i = 0; i < 20; ++i) {
        engine::UserStore::getInstance()->remove(key);
        const int group = setAbTestGroup(key, 2, 0, 10);
        EXPECT_TRUE(group == 11 || group == 12) << group;
        EXPECT_EQ(setAbTestGroup(key, 100, 0, 100), group);
        EXPECT_EQ(setAbTestGroupRate(key, {1}, {5}, 0), group);
    }
    // A stored 0 counts as no group, so the next call draws again. The weights 0 and 1 leave only
    // 5.
    setAbTestValue(key, 0, 0);
    EXPECT_EQ(setAbTestGroupRate(key, {0, 1}, {4, 5}, 0), 5);
    engine::UserStore::getInstance()->remove(key);
}

TEST(Ab, ChoosesByWeight) {
    for (const bool cRandom : {false, true}) {
        std::map<int, int> counts;
        for (int i = 0; i < 10000; ++i) ++counts[randomByRate({0, 5, 15}, {7, 8, 9}, cRandom)];
        EXPECT_EQ(counts.size(), 2u);
        EXPECT_NEAR(counts[8], 2500, 300);
        EXPECT_EQ(randomByRate({}, {}, cRandom), 0);
        EXPECT_EQ(randomByRate({0, 0}, {1, 2}, cRandom), 0);
    }
    int first = 0;
    for (int i = 0; i < 10000; ++i) {
        // The share is 30 of the 100 passed last. Measured against the sum of 130 it would be
        // about 2308, outside the margin.
        first += getRandomWeightItem({{{1, 2}, 30}, {{3}, 100}}, 100) == std::vector({1, 2});
    }
    EXPECT_NEAR(first, 3000, 300);
    EXPECT_TRUE(getRandomWeightItem({{{1}, 5}}, 0).empty());
    EXPECT_TRUE(getRandomWeightItem({}, 5).empty());
}
