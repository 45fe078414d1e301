/*
 * Checks what KestroLevelStatistics tells the server about levels and replays by sending its
 * reports to a test server and taking the requests apart. The fixture points the address at that
 * server and makes the player a level statistics user. Each test then plays through the singleton
 * and reads the reports in the order in which they came. Their values are known by place alone, so
 * distinct numbers show what lands where. State carries over between the steps: a report depends
 * on what earlier ones left behind.
 */
#include "sdk/tracking/KestroLevelStatistics.h"

#include "json11/parseOrNull.h"
#include "sdk/bridge/KestroPlatform.h"
#include "sdk/core/KestroTool.h"
#include "sdk/tracking/GTUser.h"
#include "sdk/tracking/TrackingTest.h"
#include "storage/UrlEncodeHelper.h"

using json11::Json;

class KestroLevelStatisticsTest : public TrackingTest {
protected:
    KestroLevelStatisticsTest() {
        Servers::current().levelStatistics = host();
        gtuser2::GTUser::getInstance()->setup(1);
        file.setLevelStatisticsUser(true);
    }

    // `count` starts at 1 and covers all reports with this code since the test began, so later
    // steps ask for 2 and 3.
    Json report(const std::string& code, size_t count) {
        const std::string text =
            UrlEncodeHelper::url_decode(waitFor("act=" + code + "&data=", count)[count - 1]);
        // Cuts the object out of its list. In "[{}]&test=1" the closing bracket is at 3, so 3 - 1
        // = 2 characters from place 1 leave "{}".
        return json11::parseOrNull(text.substr(1, text.rfind("]&test=1") - 1));
    }

    KestroLevelStatistics& statistics = *KestroLevelStatistics::getInstance();
};

TEST_F(KestroLevelStatisticsTest, ReportsLevels) {
    answer("platform.getDeviceName", "phone");
    server.answerWith([](const std::string&) { return answerOf(R"({"status": "1"})"); });
    const KestroPlatform& java = *KestroPlatform::getInstance();
    int count = 20;
    for (const char* const key : {"TotalAdShowNum", "TotalInterstitialAdClickNum", "TotalBannerAdClickNum",
                                  "TotalInterstitialAdValidClickNum", "TotalInterstitialAdValidClickNum0",
                                  "TotalInterstitialAdValidClickNum1", "TotalInterstitialAdClickNum0",
                                  "TotalInterstitialAdClickNum1"}) {
        // The keys get 21 to 28 in the order of the list: TotalBannerAdClickNum, the third, is the
        // 23 in "g" below.
        java.setIntForKey(key, ++count);
    }
    java.setLongForKey("UploadReplayFirstTime", 5);
    file.addLevelFailNum(6);
    file.setLevelAdClick(6, 3);
    // Index 9 is the last place, and its 90 ends "f". Index 10, like -1 for the player below, is
    // outside and ignored, so 91 and 92 turn up nowhere in the values compared.
    statistics.setLevelGameSpareForIndex(9, 90);
    statistics.setLevelGameSpareForIndex(10, 91);
    statistics.setPlayerGameSpareForIndex(-1, 92);
    statistics.setPlayerGameSpareForIndex(0, 93);
    statistics.levelStart_statistics(2, 7);
    EXPECT_EQ(statistics.getCurEnterLevelTimeSec(), noon);
    Json start = report("203", 1);
    EXPECT_EQ(
        start["f"].dump(),
        "[7, 129, 2, 1, 1, 0, 0, 0, 0, 0, 0, 0, 1, 3, 1, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 90]");
    const Json::array& player = start["g"].array_items();
    // An ASSERT, because the next step moves one element past the beginning, which an empty array
    // does not have.
    ASSERT_EQ(player.size(), 24u);
    EXPECT_EQ(Json(Json::array(player.begin() + 1, player.end())).dump(),
              "[7, 21, 22, 0, 129, 0, 0, 23, 24, 25, 26, 27, 93, 0, 0, 0, 0, 0, 5, 2, 129, 28, 0]");
    EXPECT_EQ(start["h"][1], Json("phone"));
    EXPECT_EQ(start["rl"], Json(7));
    EXPECT_FALSE(start.object_items().contains("r"));

    clock.now += 40;
    server.answerWith([](const std::string&) { return answerOf(R"({"status": 1})"); });
    statistics.levelFinish_statistics(2, 7, 11, 12, 13, 14, 15, "moves", {});
    // The finish gives up the time of entry. That is why the failure further down, reported
    // without a new start, has 0 seconds in place 5 instead of 40.
    EXPECT_EQ(statistics.getCurEnterLevelTimeSec(), -1);
    EXPECT_EQ(file.gLFN(), 1);
    EXPECT_EQ(file.getMaxLevel(), 8);
    EXPECT_EQ(file.getCurLevel(), 7);
    const Json finish = report("203", 2);
    EXPECT_EQ(Json(Json::array(finish["f"].array_items().begin() + 3, finish["f"].array_items().begin() + 12))
                  .dump(),
              "[2, 1, 40, 40, 11, 12, 13, 14, 15]");
    EXPECT_EQ(finish["g"][4], Json(15));
    EXPECT_EQ(KestroTool::getInstance()->decompress(finish["r"].string_value()), "moves");

    // Once the server has it, the same is not told again.
    EXPECT_TRUE(runFramesUntil([&] { return file.isDeviceInfoSendFinished_levelStatistics(); }));
    // The 3 ad clicks of level 6 went out with the reports about level 7 and are cleared once
    // those are confirmed.
    EXPECT_EQ(file.getLevelAdClick(6), 0);
    statistics.levelFail_statistics(2, 7, 16, 17, "", {});
    const Json fail = report("203", 3);
    EXPECT_EQ(fail["f"][5], Json(0));
    EXPECT_EQ(fail["f"][10], Json(16));
    EXPECT_EQ(fail["f"][11], Json(17));
    EXPECT_FALSE(fail.object_items().contains("h"));
    EXPECT_EQ(file.getLevelFailNum(7), 1);
    EXPECT_TRUE(runFramesUntil([&] { return !file.getFirstLevelState(2, 7, LEVEL_STATE_FAIL); }));
}

TEST_F(KestroLevelStatisticsTest, UploadsReplays) {
    const int midnight = noon - secondsADay / 2;
    EXPECT_EQ(statistics.getUpladReplayFirstTime() % 900, 0);
    KestroPlatform::getInstance()->setLongForKey("UploadReplayFirstTime", midnight);
    clock.now += 3 * secondsADay;
    statistics.statistics_uploadReplay(2, 7, REPLAY_STATE{}, "log", {1, 2, 3, 4, 5, 6, 7, 8});
    const Json replay = report("301", 1);
    // The saved midnight is sent although the clock is three days on. Of the eight numbers passed,
    // the first two change places: 1, 2 arrive as 2, 1.
    EXPECT_EQ(replay["p_i"],
              Json(Json::array{midnight, file.getRandomUUID(), 129, 2, 7, 0, 2, 1, 3, 4, 5, 6, 7, 8}));
    EXPECT_EQ(KestroTool::getInstance()->decompress(replay["r"].string_value()), "log");

    // Nothing is sent for such a player, so the replay above stays the one request, but the
    // current level still moves on to 8.
    file.setLevelStatisticsUser(false);
    statistics.statistics_uploadReplay(2, 7, REPLAY_STATE{}, "log", {});
    statistics.levelStart_statistics(2, 8);
    EXPECT_EQ(file.getCurLevel(), 8);
    EXPECT_EQ(server.requests().size(), 1u);
}
