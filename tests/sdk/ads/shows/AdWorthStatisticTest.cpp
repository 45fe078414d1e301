/*
 * Units are registered with the statistic by id, shows and prices are added to the totals by the
 * same id, and the statistic joins both into sums by type, platform and priority. Both objects are
 * shared by the whole program, so the fixture clears the statistic before and after each test and
 * starts from empty totals. A unit has to be registered before its shows can count for a type or
 * platform.
 */
#include "sdk/ads/shows/AdWorthStatistic.h"

#include <gtest/gtest.h>

#include "sdk/ads/worth/WorthTables.h"

using namespace ad;

constexpr AdShowType inter = AdShowType::INTERSTITIAL, video = AdShowType::VIDEO;

class AdWorthStatisticTest : public testing::Test {
protected:
    AdWorthStatisticTest() { statistic.init(); }
    // The units would otherwise stay registered for the tests that follow.
    ~AdWorthStatisticTest() override { statistic.init(); }

    void add(const std::string& adId, AdShowType type, AdType adType, const std::string& platform,
             int priority) {
        statistic.insertValueToMap(adId, {adId, type, adType, platform, priority});
    }

    AdWorthStatistic& statistic = *AdWorthStatistic::getInstance();
    AdWorthDataUtils& totals = emptyTotals();
};

TEST_F(AdWorthStatisticTest, AddsUpWhatWasShown) {
    add("s a1", inter, AdType_Interstitial_Admob, "admob", 1);
    add("s a2", inter, AdType_Interstitial_Admob, "admob", 2);
    add("s a3", inter, AdType_Interstitial_Admob, "admob", 2);
    add("s v", video, AdType_Video_Admob, "admob", 0);
    add("s k", inter, AdType_Native_Kestro, "kestro", 0);
    for (const auto& [adId, price] : std::initializer_list<std::pair<const char*, float>>{
             {"s a1", 2.5f}, {"s a1", 1.5f}, {"s a2", 8}, {"s v", 16}, {"s k", 0}, {"unknown", 32}}) {
        totals.addUserTotalAdWorthForAdType(adId, price);
    }

    // The show of the unregistered id counts here: 4 + 8 + 16 + 0 + 32 = 60 for six shows. The
    // sums by type and platform below leave it out, as nothing is known of its unit.
    EXPECT_EQ(statistic.adShow_All(), 6);
    EXPECT_EQ(statistic.adWorth_All(), 60);
    EXPECT_EQ(totals.getUserTotalAdShowForKey("s a1"), 2);
    EXPECT_EQ(totals.getUserTotalAdWorthForAdKey("s a1"), 4);
    EXPECT_EQ(totals.getUserTotalAdShowForKey("never"), 0);
    // Two shows of "s a1", one of "s a2" and one of "s k", worth 4 + 8 + 0.
    EXPECT_EQ(statistic.adShow(inter), 4);
    EXPECT_EQ(statistic.adWorth(inter), 12);
    EXPECT_EQ(statistic.adShowExceptKestro(inter), 3);
    EXPECT_EQ(statistic.adShow("admob"), 4);
    EXPECT_EQ(statistic.adWorth("admob"), 28);
    EXPECT_EQ(statistic.adShow(video, "admob"), 1);
    EXPECT_EQ(statistic.adWorth(inter, "admob"), 12);
    // The first of those with the highest priority.
    EXPECT_EQ(statistic.adShow_Max(inter, "admob"), 1);
    EXPECT_EQ(statistic.adWorth_Max(inter, "admob"), 8);
    EXPECT_EQ(statistic.adShow_Max(video, "facebook"), 0);
    // Shows and worths stand under keys 10000 apart, the worth times 1000: "s a1" has 2 shows and
    // 4000. "s a2" and "s a3" share type, platform and priority and so one key, which holds the
    // zeros of "s a3" and not a sum.
    EXPECT_EQ(statistic.statisticMap(), (std::map<int, int>{{11201, 2},
                                                            {21201, 4000},
                                                            {11202, 0},
                                                            {21202, 0},
                                                            {11300, 1},
                                                            {21300, 16000},
                                                            {12200, 1},
                                                            {22200, 0}}));

    // A new object has to find the same figures in what the first one stored.
    const AdWorthDataUtils nextRun;
    EXPECT_EQ(nextRun.getUserTotalAdShow(), 6);
    EXPECT_EQ(nextRun.getUserTotalAdWorth(), 60);
    EXPECT_EQ(nextRun.getUserTotalAdShowForKey("s a1"), 2);
    EXPECT_EQ(nextRun.getUserTotalAdWorthForAdKey("s a1"), 4);
}

TEST_F(AdWorthStatisticTest, KnowsUnits) {
    add("k", inter, AdType_Native_Kestro, "kestro", 5);
    // The same id again replaces the unit, so its priority is now 7.
    add("k", inter, AdType_Native_Kestro, "kestro", 7);
    EXPECT_EQ(statistic.getPriority("k"), 7);
    EXPECT_EQ(statistic.getAdTypeByAdKey("k"), 206);
    EXPECT_EQ(statistic.adInterstitialAdWorthType("k", false), inter);
    EXPECT_EQ(statistic.adInterstitialAdWorthType("k", true), AdShowType::UNKNOWN);
    // An unregistered id gets a default of its own from each getter. getAdIdInfo() gives null,
    // which callers have to check.
    EXPECT_EQ(statistic.getPriority("?"), -1);
    EXPECT_EQ(statistic.getAdTypeByAdKey("?"), 999);
    EXPECT_EQ(statistic.adInterstitialAdWorthType("?", false), AdShowType::UNKNOWN);
    EXPECT_EQ(statistic.getAdIdInfo("?"), nullptr);
}

// Each unit is shown once, so that the shows of a level are its units.
TEST_F(AdWorthStatisticTest, SharesInterstitialsAmongThreeLevels) {
    const struct {
        int units, high, middle, low;
    } cases[] = {{0, 0, 0, 0}, {1, 0, 1, 0}, {2, 0, 1, 1},  {4, 1, 1, 2},
                 {8, 3, 2, 3}, {9, 2, 3, 4}, {20, 6, 7, 7}, {25, 6, 7, 7}};
    // It has the highest priority but must not take a place among the levels. If it did, the first
    // unit would be the second of two and Low, where the table expects Middle.
    add("l house", inter, AdType_Native_Kestro, "kestro", 100);
    int count = 0;
    const auto nameOf = [](int unit) { return "l " + std::to_string(unit); };
    // The units of earlier rows stay, so the rows have to go up in their number of units.
    for (const auto& [units, high, middle, low] : cases) {
        for (; count < units; ++count) {
            add(nameOf(count), inter, AdType_Interstitial_Unity, "unity", count);
            totals.addUserTotalAdWorthForAdType(nameOf(count), 1);
        }
        // From 20 units to 25 the counts stay at 6, 7 and 7, so they add up to 20 although 25
        // units were shown.
        EXPECT_EQ(statistic.adInterstitialShowNum(AdWorthLevel::High), high) << units;
        EXPECT_EQ(statistic.adInterstitialShowNum(AdWorthLevel::Middle), middle) << units;
        EXPECT_EQ(statistic.adInterstitialShowNum(AdWorthLevel::Low), low) << units;
    }
    // A higher number means a higher priority. Units 24 to 19 are the six High ones, so 18 is the
    // first in Middle.
    EXPECT_EQ(statistic.adInterstitialAdWorthLevel(nameOf(24)), AdWorthLevel::High);
    EXPECT_EQ(statistic.adInterstitialAdWorthLevel(nameOf(18)), AdWorthLevel::Middle);
    EXPECT_EQ(statistic.adInterstitialAdWorthLevel(nameOf(0)), AdWorthLevel::Low);
}
