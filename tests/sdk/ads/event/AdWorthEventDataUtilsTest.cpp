/*
 * Pins down the counters that decide when ad events are due: the worth waiting under a key, time
 * stamps, the worth of the first days, the shows by ad type and the weights for new worth. Cases
 * put prices in with addUserOldTotalAdWorthNum, in thousandths of a dollar, or with
 * addUserOldTotalIAPPrice, in dollars, and read the result back. A second object often stands for
 * the next run, since it learns of the first one's values through the store alone. Stored values
 * must therefore be removed or written before the object that reads them is made.
 */
#include "sdk/ads/event/AdWorthEventDataUtils.h"

#include "AdSource/AdSourceUtils.h"
#include "json11/parseOrNull.h"
#include "sdk/ads/rules/PlayerTest.h"
#include "sdk/ads/shows/AdWorthDataUtils.h"
#include "sdk/ads/shows/AdWorthStatistic.h"
#include "sdk/ads/shows/KestroAdStatistics.h"
#include "sdk/core/KestroTool.h"
#include "sdk/core/PlayTime.h"

using namespace ad;
using namespace ad::event;
using json11::Json;

class AdWorthEventDataUtilsTest : public PlayerTest {
protected:
    AdWorthEventDataUtilsTest() {
        for (const char* const key :
             {"adwdu_daily_worth", "adwedu_adshow_info_in_mins", "adwedu_pre_20_inter_avg_ecpm",
              "adwedu_inter_ad_should_show_count", "adwedu_inter_ad_net_should_show_count",
              "adwedu_inter_ad_show_count", "ud_key_adShowInter_total5", "ud_key_adShowInter_totalx3",
              "ud_key_adShowInter_totalx8", "isHaveCopyWorthKey0To6", "adwdu_213_oldTotal",
              "awedb_tl_2313_lastDayIndex", "awedb_tl_2313_lastPauseTime"}) {
            store.remove(key);
        }
        // The stored name of waiting worth ends in the key plus one, so 2 to 11 are the keys 1 to
        // 10. The totals in the next line go by the key itself.
        for (int key = 2; key < 12; ++key) store.remove("adwdu_213_oldTotal" + std::to_string(key));
        for (int key = 0; key < 12; ++key) store.remove("adwedu_total_send_worth_" + std::to_string(key));
        // This map is not part of the counters object and outlives a case; a time type set for key
        // 3 would otherwise still apply in the next one.
        weightedWorthTimeType.clear();
        AdWorthStatistic::getInstance()->init();
    }
    // The singleton outlives the fixture, so it is set up again after a case has added its own ad
    // units.
    ~AdWorthEventDataUtilsTest() override { AdWorthStatistic::getInstance()->init(); }
};

TEST_F(AdWorthEventDataUtilsTest, WorthWaitsByKeyAcrossRuns) {
    store.setFloat("adwdu_213_oldTotal", 12.7f);
    AdWorthEventDataUtils first;
    first.initAllWorthKey({0, 1, 6});
    // Key 6, stored with a 7, takes over the 12.7 as the whole number 12. With the purchase of 990
    // thousandths it comes to 1.002 dollars below.
    EXPECT_EQ(store.getFloat("adwdu_213_oldTotal7"), 12);  // copied once
    first.addUserOldTotalIAPPrice(0.99f);
    first.updataWorthMinusIntervalUSD(1, 0.5f);
    first.updataWorthClear(0);
    first.updateTimeStampSec(1, 77);
    // A negative key must not disturb the others: key 1 still reads 77 afterwards, and key 5,
    // which was never set up, reads 0.
    first.updateTimeStampSec(-1, 78);

    AdWorthEventDataUtils second;
    second.initAllWorthKey({0, 1, 6});
    second.initAllTimeKey({1});
    EXPECT_EQ(second.getUnsendWorthUSD(0), 0);
    EXPECT_FLOAT_EQ(second.getUnsendWorthUSD(1), 0.49f);
    EXPECT_FLOAT_EQ(second.getUnsendWorthUSD(6), 1.002f);
    EXPECT_FLOAT_EQ(second.getTotalWorth(0), 990);
    EXPECT_EQ(second.getLastTimeStampSec(1), 77);
    EXPECT_EQ(second.getUnsendWorthUSD(5) + static_cast<float>(second.getLastTimeStampSec(5)), 0);

    // From here on a new price no longer reaches key 0, so its total stays at 990 instead of
    // growing by 1000.
    second.clearAllKeysWhenRestart();
    second.addUserOldTotalIAPPrice(1);
    EXPECT_FLOAT_EQ(second.getTotalWorth(0), 990);
}

TEST_F(AdWorthEventDataUtilsTest, WhatOneBadPriceLeftBehindIsForgotten) {
    for (const char* const key : {"adwdu_213_oldTotal2", "adwedu_total_send_worth_1",
                                  "adwedu_pre_20_inter_avg_ecpm", "adwdu_213_total"}) {
        // Infinity would never go away by adding or subtracting, so a stored one has to be read as
        // 0.
        store.setFloat(key, INFINITY);
    }
    // 1e39 is beyond the largest float, about 3.4e38, and would turn into infinity. The good entry
    // beside it must survive.
    store.setText("adwdu_213_adType", R"({"bad": 1e39, "good": 5})");
    // 1e38 still fits a float but is no believable worth of a day; it is left out, and the sum is
    // the 3 of the other day.
    store.setText("adwdu_daily_worth", "1e38*3");
    show(1e38f);

    AdWorthEventDataUtils counters;
    counters.initAllWorthKey({1});
    EXPECT_EQ(counters.getUnsendWorthUSD(1), 0);
    EXPECT_EQ(counters.getTotalWorth(1), 0);
    EXPECT_EQ(counters.pre20InterAvgEcpm, 0);
    EXPECT_EQ(counters.getSumOfTheDailyValue(), 3);
    EXPECT_EQ(KestroAdStatistics().getAvgPriceOfAdShow(AdShowType::INTERSTITIAL, 5), 0);
    const AdWorthDataUtils totals;
    EXPECT_EQ(totals.getUserTotalAdWorth(), 0);
    EXPECT_EQ(totals.getUserTotalAdWorthForAdKey("bad"), 0);
    EXPECT_EQ(totals.getUserTotalAdWorthForAdKey("good"), 5);
}

TEST_F(AdWorthEventDataUtilsTest, TheFirstWeekIsKeptByDay) {
    AdWorthEventDataUtils counters;
    const auto add = [&](int day, float worth) {
        clock.now = noon + day * secondsADay;
        counters.addUserOldTotalAdWorthNum(worth);
    };
    add(1, 350);
    EXPECT_EQ(store.getText("adwdu_daily_worth"), "0*350");
    EXPECT_FLOAT_EQ(counters.getSumOfTheDailyValueComponentsUSD(), 350 / 6.0f / 1000);
    add(6, 100);
    add(7, 1000);
    add(8, 5000);
    // One number for each day from day 0 on, with 0 for days without worth. Day 7 is still
    // written, day 8 is not.
    EXPECT_EQ(store.getText("adwdu_daily_worth"), "0*350*0*0*0*0*100*1000");
    AdWorthEventDataUtils nextRun;
    // The sum takes the days 0 to 6, 350 + 100 = 450, and leaves out the 1000 of day 7. On day 1
    // the figure in dollars was a sixth of the sum; by day 8 it is the whole sum.
    EXPECT_EQ(nextRun.getSumOfTheDailyValue(), 450);
    EXPECT_FLOAT_EQ(nextRun.getSumOfTheDailyValueComponentsUSD(), 0.45f);
}

TEST_F(AdWorthEventDataUtilsTest, CountsShowsForAnalyticsAndLevels) {
    // Shows are kept by ad id as long as the program lives.
    static int lastId = 0;
    AdWorthStatistic& units = *AdWorthStatistic::getInstance();
    Texts adIds;
    for (int priority = 0; priority < 3; ++priority) {
        adIds.push_back("ev " + std::to_string(++lastId));
        units.insertValueToMap(adIds.back(), {adIds.back(), AdShowType::INTERSTITIAL,
                                              AdType_Interstitial_Admob, "admob", priority});
    }
    std::string best;
    // AdWorthStatistic decides which of the three units is rated High, so the case asks it instead
    // of assuming a priority.
    for (const std::string& adId : adIds) {
        if (units.adInterstitialAdWorthLevel(adId) == AdWorthLevel::High) best = adId;
    }
    AdWorthEventDataUtils counters;
    for (int i = 1; i <= 21; ++i) {
        AdWorthDataUtils::getInstance()->addUserTotalAdWorthForAdType(best, static_cast<float>(i));
        counters.addUserOldTotalAdWorthNum(static_cast<float>(i));
        counters.countAdshowNumForEvent();
        // The level jumps from 0 to 3 with the 19th show, when the average worth reaches 190 / 19
        // = 10; after 18 shows it is 9.5.
        EXPECT_EQ(counters.getUserWorthLevel(), i < 19 ? 0 : 3) << i;
    }
    // Just the first 20 shows count: 210 / 20 = 10.5. With the 21st it would be 11.
    EXPECT_FLOAT_EQ(counters.pre20InterAvgEcpm, 10.5f);

    // Before an ad was ever wanted there is nothing to divide by; the show rate then says -1, the
    // networking rate 0.
    EXPECT_EQ(counters.getInterShowRate(), -1);
    EXPECT_EQ(counters.getUserNetworkingRate(), 0);
    answer("platform.isNetworkAvailable", "true");
    counters.interShouldShow();
    answer("platform.isNetworkAvailable", "false");
    // Four ads are wanted in all, one of them with a network, and two are shown: the rates are 2 /
    // 4 = 0.5 and 1 / 4 = 0.25.
    for (int i = 0; i < 3; ++i) counters.interShouldShow();
    counters.interShow();
    counters.interShow();

    counters.addAdShowInfoInMins(AdType_Interstitial_Admob, 1.5f);
    counters.addAdShowInfoInMins(AdType_Interstitial_Admob, 2);
    counters.addAdShowInfoInMins(AdType_Interstitial_Unity, 0.8f);
    counters.addAdShowInfoInMins(AdType_Video_Admob, 1.2f);
    counters.onPause();
    // An entry is type, count and summed worth: 100_2_3.500 stands for the two shows of 1.5 and 2.
    // The pause is what writes this text, and the next run gets its total of 4 shows from it.
    EXPECT_EQ(store.getText("adwedu_adshow_info_in_mins"), "100_2_3.500,105_1_0.800,300_1_1.200");

    AdWorthEventDataUtils nextRun;
    EXPECT_EQ(nextRun.getUserWorthLevel(), 3);
    EXPECT_EQ(nextRun.getInterShowRate(), 0.5f);
    EXPECT_EQ(nextRun.getUserNetworkingRate(), 0.25f);
    EXPECT_EQ(nextRun.adShowInfoTotal, 4);
    EXPECT_EQ(nextRun.getAdShowInfoInMins(), (std::map<std::string, std::string>{{"i_type", "100;105"},
                                                                                 {"i_count", "2;1"},
                                                                                 {"i_value", "3.500;0.800"},
                                                                                 {"v_type", "300"},
                                                                                 {"v_count", "1"},
                                                                                 {"v_value", "1.200"}}));
    // Taking the figures empties them in this object, so that no show is reported twice, but the
    // store keeps its text for now.
    EXPECT_TRUE(nextRun.getAdShowInfoInMins().empty());
    EXPECT_EQ(nextRun.adShowInfoTotal, 0);
    EXPECT_EQ(AdWorthEventDataUtils().adShowInfoTotal, 4);  // when the game is killed now
}

TEST_F(AdWorthEventDataUtilsTest, WeightsFollowThePlayersHabits) {
    // A pattern has to fit the whole name: MIG alone doesn't fit net_MIG, net_.* does and gives 6.
    // The broken pattern "(" is passed over.
    adsource::AdSourceUtils::getInstance()->debugSetAdSource({.subChannelFrom = "net_MIG"});
    answer("platform.getInstallTime", std::to_string(noon + 5 * secondsADay));
    const TimeType utc = TimeType::UTC, local = TimeType::LOCAL;
    // A row names a mode, its table, the day and the weight one dollar must get. Without a fitting
    // entry totalLoginDay leaves the weight at 1: five login days find the 2 under "5", but
    // nothing under "4". A missed playTimeRatioOfDay1 gives 0 instead, so that worth doesn't count
    // at all: 1.5 is reached, 1.6 is not. dayTimeRank8_14 stops before day 14, which
    // dayTimeRank8_30 still covers.
    const struct {
        const char* mode;
        const char* parameters;
        int day;
        TimeType type;
        float expected;
    } cases[] = {
        {"loginDay", R"({"1": 2, "3": 1.5})", 0, utc, 1},
        {"loginDay", R"({"1": 2, "3": 1.5})", 2, utc, 2},
        {"loginDay", R"({"1": 2, "3": 1.5})", 3, utc, 1.5f},
        {"loginDay", R"({"1": 2, "3": 1.5})", 3, local, 1},
        {"loginDay", "{}", 3, utc, 1},
        {"loginDayMax", R"({"1": 2, "3": 1.5, "x": 9})", 4, utc, 1.5f},
        {"dayTime", R"({"0": 3, "10": 4})", 5, utc, 3},
        {"dayTimeMax", R"({"1": 3})", 5, utc, 1},
        {"dayTimeExcDay0", R"({"0": 3})", 0, utc, 3},
        {"dayTimeExcDay0", R"({"0": 3})", 5, TimeType::UTC_INSTALL, 0.5f},
        {"dayTimeExcDay0", R"({"0": 3})", 1, utc, 3},
        {"dayTimeRank8_14", R"({"0": 2, "100": 3})", 6, utc, 1},
        {"dayTimeRank8_14", R"({"0": 2, "100": 3})", 8, utc, 3},
        {"dayTimeRank8_14", R"({"0": 2, "100": 3})", 14, utc, 1},
        {"dayTimeRank8_30", R"({"0": 2, "100": 3})", 14, utc, 3},
        {"dayTimeRank1_60", R"({"0": 2})", 6, utc, 0.2f},
        {"dayTimeRank1_60", R"({"0": 2, "101": 4, "201": 5})", 13, utc, 2},
        {"dayTimeRank1_60", R"({"0": 2, "101": 4, "201": 5})", 14, utc, 5},
        {"playTimeRatioOfDay1", R"({"2": 0.5, "3": 1.5})", 5, utc, 1},
        {"playTimeRatioOfDay1", R"({"2": 0.5, "3": 1.6})", 5, utc, 0},
        {"totalLoginDay", R"({"4": 3, "5": 2})", 5, utc, 2},
        {"totalLoginDay", R"({"4": 3})", 5, utc, 1},
        {"subChannelWeight", R"({"(": 7, "MIG": 5, "net_.*": 6})", 5, utc, 6},
        {"subChannelWeight", R"({"MIG": 5})", 5, utc, 1},
        {"interShowRate", R"({"40": 0.8, "50": 1.2})", 5, utc, 0.8f},
        {"interShowRate", R"({"50": 1.2})", 5, utc, 1},
        {"interShowRateSquare", "{}", 5, utc, 0.36f},
        {"days50Min", R"({"0": 3, "1": 2, "2": 4})", 5, utc, 2},
        {"days30Min", R"({"0": 3, "1": 2, "2": 4})", 5, utc, 2},
        {"todayLoginCount", R"({"1": 3, "2": 4})", 5, utc, 3},
        {"unknown", R"({"0": 3})", 5, utc, 1},
    };
    for (const auto& row : cases) {
        clock.now = noon + row.day * secondsADay;
        AdWorthEventDataUtils counters;
        // 5 of 10 is a show rate of 50 percent. It is past the entry 40, which gives 0.8, but not
        // past 50, so a table with 50 alone leaves the weight at 1.
        counters.interShouldShowCount = 10;
        counters.interShowCount = 5;
        // The table is filed under a name first; the weight of key 3 then refers to that name and
        // adds the mode by which it is read.
        counters.createWorthRightType("type", json11::parseOrNull(row.parameters).object_items());
        counters.addWeightKey(3, "type", row.mode);
        weightedWorthTimeType[3] = row.type;
        // The key is emptied before the dollar comes in, so what waits afterwards is the weight
        // itself.
        counters.updataWorthClear(3);
        counters.addUserOldTotalIAPPrice(1);
        EXPECT_FLOAT_EQ(counters.getUnsendWorthUSD(3), row.expected) << row.mode << " " << row.parameters;
    }
}

TEST_F(AdWorthEventDataUtilsTest, OnlyARangeOfTheTotalCounts) {
    // Total before, total after and the worth that waits, for a range from 1 to 2 dollars. A total
    // that enters the range counts from zero: 0.9 to 1.1 gives 1.1. Inside it the increase counts,
    // 1.5 to 1.7 gives 0.2, and the part above 2 is cut off, so 1.9 to 2.3 gives 0.1.
    const std::tuple<float, float, float> cases[] = {{0.5f, 0.8f, 0},    {0.9f, 1.1f, 1.1f}, {0.9f, 2.5f, 2},
                                                     {1.5f, 1.7f, 0.2f}, {1.9f, 2.3f, 0.1f}, {2.1f, 2.4f, 0}};
    for (const auto& [before, after, expected] : cases) {
        store.setFloat("adwedu_total_send_worth_4", before * 1000);
        AdWorthEventDataUtils counters;
        counters.initAllWorthKey({4});
        counters.addTotalSentRange(4, 1, 2);
        counters.updataWorthClear(4);
        counters.addUserOldTotalIAPPrice(after - before);
        EXPECT_NEAR(counters.getUnsendWorthUSD(4), expected, 1e-4) << before << " to " << after;
    }
}

TEST_F(AdWorthEventDataUtilsTest, AClockPutRightIsNoMonthOfPlay) {
    AdWorthEventDataUtils counters;
    startPlayTime();
    clock.now += 30 * secondsADay;
    counters.updateCommonValue();
    // The jump of 30 days adds 36000 seconds, ten hours, and no more.
    EXPECT_EQ(counters.totalGameSec, file.getGameTotalTimeSec() + 36000);
}
