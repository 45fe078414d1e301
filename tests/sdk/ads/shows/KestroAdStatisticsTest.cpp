/*
 * Shows are written to the ad_show table with the time of the test clock, and counts, days and
 * prices are read back from it. Only the id and the worth come from the caller; type, platform and
 * priority come from the unit registered under that id. The last two tests send reports to the
 * test server, whose answers are handled while frames run, so they wait before they look at the
 * outcome.
 */
#include "sdk/ads/shows/KestroAdStatistics.h"

#include "sdk/ads/shows/AdWorthStatistic.h"
#include "sdk/core/KestroTool.h"
#include "sdk/tracking/TrackingTest.h"

using ad::AdShowType;

class KestroAdStatisticsTest : public TrackingTest {
protected:
    KestroAdStatisticsTest() {
        Servers::current().report = host();
        // The database outlives a test, and older rows would change the counts.
        SQLiteManager::getInstance()->deleteData("DELETE FROM ad_show;");
        for (const auto& [adId, unit] : units) {
            ad::AdWorthStatistic::getInstance()->insertValueToMap(adId, unit);
        }
    }

    void show(int day, const std::string& adId, float worth) {
        // The growing number of seconds gives each show a time of its own, so that first and last
        // are well defined.
        clock.now = noon + day * secondsADay + ++shows;
        statistics.recordAdShow(adId, true, worth);
    }

    // The quote in "o'net" has to survive being put into an SQL statement.
    std::map<std::string, ad::AdIdInfo> units = {
        {"inter", {"inter", AdShowType::INTERSTITIAL, ad::AdType_Interstitial_Admob, "admob", 2}},
        {"video", {"video", AdShowType::VIDEO, ad::AdType_Video_Admob, "o'net", 1}},
    };
    KestroAdStatistics statistics;
    int shows = 0;
};

TEST_F(KestroAdStatisticsTest, KnowsWhatAdsWereShownAndEarned) {
    const AdShowType inter = AdShowType::INTERSTITIAL, video = AdShowType::VIDEO;
    // Without shows the average is 0 and not a division by zero.
    EXPECT_EQ(statistics.queryAdShowDays(), 0);
    EXPECT_EQ(statistics.getAvgPriceOfAdShow(inter, 5), 0);

    show(0, "inter", 1);
    show(0, "inter", 3);
    show(1, "inter", 2);
    show(5, "inter", 4);
    show(6, "video", 0.0004f);
    show(6, "unknown", 9);
    show(6, "inter", 8);
    EXPECT_EQ(statistics.queryAdShowCount(inter), 5);
    EXPECT_EQ(statistics.queryAdShowCountInDay(inter), 1);
    EXPECT_EQ(statistics.queryAdShowDays(), 4);
    // Both ends belong to the span: the second show is at noon + 2 and the fourth at its very end,
    // which makes three with the one between.
    EXPECT_EQ(statistics.queryInterVideoShowCount(noon + 2, noon + 5 * secondsADay + 4), 3);
    EXPECT_EQ(statistics.queryInterVideoShowCount(noon + 2, noon + 6 * secondsADay + 5), 4)
        << "three interstitials and a video";
    EXPECT_EQ(
        SQLiteManager::getInstance()->getDataCount(
            "SELECT * FROM ad_show WHERE platform = 'o''net' AND worth = 0 AND priority = 1 AND bid = 1"),
        1);

    // The last two interstitials were worth 4 and 8.
    EXPECT_FLOAT_EQ(statistics.getAvgPriceOfAdShow(inter, 2), 6);
    EXPECT_FLOAT_EQ(statistics.getMaxPriceOfAdShow(inter, 3), 8);
    // From the beginning the worths are 1, 3 and 2: the first two average 2, and the dearest of
    // three is 3.
    EXPECT_FLOAT_EQ(statistics.getAvgPriceOfAdShowAfterRegister(inter, 2), 2);
    EXPECT_FLOAT_EQ(statistics.getMaxPriceOfBeginAdShow(inter, 3), 3);
    // Today has one interstitial, worth 8. The average is taken over the shows there are, not over
    // the three asked for.
    EXPECT_FLOAT_EQ(statistics.getAvgPriceOfTodayBeginAdSHow(inter, 3), 8);
    EXPECT_FLOAT_EQ(statistics.getAvgPriceOfTodayBeginAdSHow(video, 3), 0);
    EXPECT_FLOAT_EQ(statistics.getAvgPriceOfAdShowAfterRegisterInDays(inter, 1, 3), 7 / 3.0f);
}

TEST_F(KestroAdStatisticsTest, CountsTheDaysAnewWhenShowsMayBeLost) {
    SQLiteManager& database = *SQLiteManager::getInstance();
    for (const int day : {0, 1}) show(day, "inter", 1);
    EXPECT_EQ(statistics.queryAdShowDays(), 2);
    database.deleteData("DELETE FROM ad_show;");
    database.insertData(
        "CREATE TRIGGER refuse BEFORE INSERT ON ad_show BEGIN SELECT RAISE(ABORT, 'refused'); END;");
    // The refused insert makes the days be counted from the table again, which is empty by now, so
    // the 2 from before is dropped.
    show(1, "inter", 1);
    EXPECT_EQ(statistics.queryAdShowDays(), 0);
    database.deleteData("DROP TRIGGER refuse;");
    show(1, "inter", 1);
    // Day 1 was counted once before the rows were deleted, and it has to count again.
    EXPECT_EQ(statistics.queryAdShowDays(), 1);
}

TEST_F(KestroAdStatisticsTest, ImpossibleWorthsOfEarlierRunsCountAsNone) {
    // The first two worths become 0, but their shows still count: (0 + 0 + 6) / 3 = 2.
    for (const float worth : {-999.0f, 1e38f, 6.0f}) show(0, "inter", worth);
    const KestroAdStatistics nextRun;
    EXPECT_FLOAT_EQ(nextRun.getAvgPriceOfAdShow(AdShowType::INTERSTITIAL, 3), 2);
}

TEST_F(KestroAdStatisticsTest, ReportsTheShowsOfADayOnALaterOne) {
    const std::string positions = "testAdPos.php?packname=a.b&pos=", days = "testAdPosDay.php?packname=a.b";
    server.answerWith([](const std::string&) { return answerOf("1"); });
    statistics.sendAdPositionShow("Over");  // off
    statistics.setOpenAdPositionShowAdStatistics();
    statistics.sendAdPositionShow("Over");
    // Waiting here fixes the order in which the two reports arrive.
    waitFor(positions, 1);
    statistics.sendAdPositionShow("Over");
    EXPECT_EQ(waitFor(positions, 2), std::vector<std::string>({"Over_1", "Over_2"}));
    EXPECT_EQ(file.getLastSendAdShowDay(), 1);

    clock.now += 2 * secondsADay;
    statistics.sendAdPositionShow("Over");
    // Two shows are reported for the first day. The call made while reporting was off does not
    // count, nor does the one just made.
    EXPECT_EQ(waitFor(days, 1), std::vector<std::string>({"&times=2&spareDay=1"}));
    EXPECT_TRUE(runFramesUntil([&] { return file.getLastSendAdShowDay() == 3; }));
}

TEST_F(KestroAdStatisticsTest, ReportsWhoOftenClicksOnAdsOnce) {
    const std::string start = "act=301&data=";
    while (file.getTotalInterstitialAdClickNum() < 9) file.addTotalInterstitialAdClickNum();
    // Nine clicks are not enough; a report sent here would make the count at the end three.
    statistics.sendAdVipUser();
    file.addTotalInterstitialAdClickNum();
    server.answerWith([](const std::string&) { return answerOf(R"({"status": "1"})"); });
    statistics.sendAdVipUser();
    // The first report is still under way, so this call sends none.
    statistics.sendAdVipUser();  // another click comes before the answer
    EXPECT_EQ(KestroTool::getInstance()->decrypt(waitFor(start, 1)[0]), R"({"gghm": "", "pn": "a.b"})");

    // The string "1" was not taken as success, so the player is reported once more. The number 1
    // is, and it sets the mark that ends the reports.
    server.answerWith([](const std::string&) { return answerOf(R"({"status": 1})"); });
    EXPECT_TRUE(runFramesUntil([&] {
        statistics.sendAdVipUser();
        return file.getAdVipUserSend();
    }));
    statistics.sendAdVipUser();
    EXPECT_EQ(reports(start).size(), 2u);
}
