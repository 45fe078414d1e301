/*
 * Drives the SDK as the app would, with starts, pauses, levels and server replies, and checks what
 * it stores and which platform calls it makes. The SDK and its stores are singletons that outlive
 * a test, so the fixture clears the player's file first and tests compare with counts taken at
 * their start. Java calls are answered and logged by the base class, a local server stands in for
 * the ad account, and SetClock moves time without waiting. Reading the log empties it, so the
 * order of reads matters.
 */
#include "sdk/KestroSdk.h"

#include <algorithm>

#include "engine/files/FileUtils.h"
#include "platform/engine/net/Frames.h"
#include "platform/engine/net/TestServer.h"
#include "platform/jni/JavaTest.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/core/AdGlobalData.h"
#include "sdk/core/GameTimeDataMonitor.h"
#include "sdk/core/KestroFile.h"
#include "sdk/core/KestroServerConfig.h"
#include "sdk/core/KestroTool.h"
#include "sdk/core/KestroUserData.h"
#include "sdk/core/LogManager.h"
#include "sdk/core/Servers.h"
#include "sdk/core/SetClock.h"
#include "sdk/hot_update/FileUpdates.h"
#include "sdk/hot_update/HotUpdateController.h"
#include "sdk/tracking/GTUser.h"
#include "sdk/tracking/KestroLevelStatistics.h"

using json11::Json;
using Texts = std::vector<std::string>;

class KestroSdkTest : public JavaTest, public KestroDelegate {
protected:
    KestroSdkTest() {
        // Assigns through the reference and so resets the shared object itself.
        kept = {};  // a new player
        engine::FileUtils::getInstance()->addSearchPath("res");
        Servers::current().time = "";
        // Sends requests for the ad configuration to the local server. The destructor puts the
        // usual addresses back.
        Servers::current().adAccount = server.address("");
    }
    ~KestroSdkTest() override { Servers::current() = {}; }

    void kestroInterstitialAdCallback(const std::string&) override {}
    void kestroInterstitialAdOpen() override {}
    void kestroInterstitialAdClose() override {}
    void bannerFirstShowCallback() override {}

    // Builds a good reply: the configuration is encrypted and sits as a string inside the outer
    // JSON, next to its version in plain text.
    static std::string reply(const Json::object& config, const std::string& adVersion) {
        const std::string scrambled = KestroTool::getInstance()->encrypt(Json(config).dump());
        return answerOf(
            Json(Json::object{{"data", Json::object{{"adJson", scrambled}, {"adVersion", adVersion}}}})
                .dump());
    }

    // Takes all calls since the last read and keeps those that begin with the given text. The rest
    // are dropped and cannot be read afterwards.
    static Texts callsOf(const std::string& method) {
        Texts some = calls();
        std::erase_if(some, [&](const std::string& call) { return !call.starts_with(method); });
        return some;
    }

    KestroSdk& sdk = *KestroSdk::getInstance();
    KestroFile& kept = *KestroFile::getInstance();
    // Until a test sets another answer, the server sends something that is not JSON.
    TestServer server{[](const std::string&) { return answerOf("damaged"); }};
};

TEST_F(KestroSdkTest, FollowsTheHotUpdate) {
    // An earlier test may have started the SDK already, and then it is not started again.
    if (!KestroGame::getInstance()->getKestroDelegate()) sdk.init(this, 3, 4);
    const auto& updates = *QXHotUpdate::HotUpdateController::getInstance();
    answer("platform.getPackageName", "a.b");
    updates.askUpgradeObservers({true, "", "", ""});
    // The effect shows after a frame, even one in which no time passes.
    frame(0);
    EXPECT_EQ(callsOf("platform.showUpdateGameDialog"), Texts({"platform.showUpdateGameDialog,a.b,true"}));

    int reloads = 0;
    QXHotUpdate::listenForNewFile("rules.json", [&reloads] { ++reloads; });
    // The count runs on over the rows. The first has a rules.json in another folder, which does
    // not match, and the second names the right file but failed. Only the third reloads.
    const struct {
        bool succeeded;
        Texts changed;
        int reloads;
    } cases[] = {
        {true, {"other.json", "a/rules.json"}, 0}, {false, {"rules.json"}, 0}, {true, {"rules.json"}, 1}};
    for (const auto& [succeeded, changed, expected] : cases) {
        updates.endObservers({succeeded, 0, 0, changed, 0});
        frame(0);
        EXPECT_EQ(reloads, expected);
    }
}

TEST_F(KestroSdkTest, TakesTheServersAdConfiguration) {
    answer("platform.getAppVersion", "129");
    answer("platform.getPackageName", "a.b");
    // Returns once the server has received the request. The reply may still be on its way then, so
    // tests wait for the version before they look at the result.
    const auto request = [&](const std::string& answer) {
        server.answerWith([answer](const std::string&) { return answer; });
        // Counted before asking, or a quick request could be missed.
        const size_t before = server.requests().size();
        sdk.requestConfigDataFromServer();
        EXPECT_TRUE(runFramesUntil([&] { return server.requests().size() > before; }));
    };
    const auto waitForVersion = [&](int version) {
        return runFramesUntil([&] { return kept.getServerConfigAdVersion() == version; });
    };
    KestroServerConfig& config = *KestroServerConfig::getInstance();

    // Neither a broken reply nor a broken adJson in a sound one may spoil the good configuration
    // that follows.
    request(answerOf("damaged"));
    request(answerOf(R"({"data": {"adJson": "damaged", "adVersion": "11"}})"));
    request(reply({{"ad", 1}, {"parameters", R"({"GV": "200"})"}}, "12"));
    ASSERT_TRUE(waitForVersion(12));
    EXPECT_EQ(config.getParametersForKey("GV"), "200");
    EXPECT_EQ(config.getServerConfig(), R"({"ad": 1, "parameters": "{\"GV\": \"200\"}"})");
    // Without an "ad" entry the version still moves on to 13, but the parameters from version 12
    // stay in use.
    request(reply({{"parameters", R"({"GV": "300"})"}}, "13"));
    ASSERT_TRUE(waitForVersion(13));
    EXPECT_EQ(config.getParametersForKey("GV"), "200");

    // The last request was sent while version 12 was the stored one, so it names 12 although 13
    // has arrived since. The data is JSON in percent encoding.
    EXPECT_TRUE(server.requests().back().starts_with(
        "GET "
        "/adsaccount/www/gateway.php?act=105&data=%7B%22sdkVersion%22%3A%223%22%2C%22appVersion%22%3A%22129"
        "%22%2C%22adVersion%22%3A%2212%22%2C%22packname%22%3A%22a.b%22%2C%22uid%22%3A%22" +
        kept.getRandomUUID() + "%22%7D HTTP"));
}

TEST_F(KestroSdkTest, CountsPlayTimeOfTheGameAndOfLevels) {
    SetClock clock(1700000000);
    // Play time of the run lives outside the cleared file, so all totals are compared with their
    // values at the start.
    const int game = kept.getGameTotalTimeSec(), levels = kept.getLevelTotalTimeSec();
    const int run = KestroUserData::getInstance()->getCurPlayGameTimeSec();
    sdk.applicationWillEnterForeground();
    clock.now += 10;
    KestroLevelStatistics::getInstance()->levelStart(5);
    clock.now += 50;
    KestroLevelStatistics::getInstance()->levelEnd(5, 1);
    // The level lasted 50 seconds. The game also counts the 10 before it, which makes 60.
    EXPECT_EQ(kept.getPlayNumForLevel(5), 1);
    EXPECT_EQ(kept.getLevelTotalTimeSec(), levels + 50);
    EXPECT_EQ(kept.getGameTotalTimeSec(), game + 60);

    // Eleven hours are 39600 seconds, but only 36000 of them are added: one stretch counts for ten
    // hours at most.
    clock.now += 11 * 3600;  // the device slept
    sdk.applicationDidEnterBackground();
    EXPECT_EQ(kept.getGameTotalTimeSec(), game + 60 + 36000);
    // The level ends a second time without a new start, and this must not add time again.
    KestroLevelStatistics::getInstance()->levelEnd(5, 1);  // won, with items still on their way
    EXPECT_EQ(KestroUserData::getInstance()->getCurPlayGameTimeSec(), run + 60 + 36000);
}

TEST_F(KestroSdkTest, CountsUsesAndSessionsByPauses) {
    if (!KestroGame::getInstance()->getKestroDelegate()) sdk.init(this, 3, 4);
    SetClock clock(engine::Clock::seconds());
    const gtuser2::GTUser& user = *gtuser2::GTUser::getInstance();
    const GameTimeDataMonitor& days = *GameTimeDataMonitor::getInstance();
    sdk.applicationWillEnterForeground();
    // Read after the return to the foreground, so whatever that adds is already included.
    int uses = user.getUserTotalUseCount(), sessions = days.getTotalSessionCount();
    // A pause of 60 seconds continues the session, one of 7200 begins a new one. The two hours of
    // play before each pause do not count as being away.
    for (const int away : {60, 7200}) {
        clock.now += 7200;
        sdk.applicationDidEnterBackground();
        clock.now += away;
        sdk.applicationWillEnterForeground();
        // Adds 1 for the long pause and 0 for the short one.
        uses += away > 60;
        sessions += away > 60;
        EXPECT_EQ(user.getUserTotalUseCount(), uses);
        EXPECT_EQ(days.getTotalSessionCount(), sessions);
    }
}

// An ad that covers the game sends it to the background as well.
TEST_F(KestroSdkTest, TellsAnalyticsWhenThePlayerLeaves) {
    // Cuts the event name out of each call, from the end of the prefix to the next comma or,
    // without one, to the end. "ANA_kAppOnPause," becomes "AppOnPause ".
    const auto events = [] {
        std::string names;
        for (const std::string& call : calls()) {
            const std::string start = "platform.SendGoogleAnalyticsEventLog,ANA_k";
            if (call.starts_with(start))
                names += call.substr(start.size(), call.find(',', start.size()) - start.size()) + " ";
        }
        return names;
    };
    zubAnalytics::ZubGoogleAnalytics::getInstance();  // tells of the start
    // Throws away what was logged so far, so that events() sees only the pauses below.
    calls();
    sdk.applicationDidEnterBackground();
    sdk.applicationWillEnterForeground();
    // A second return with no leaving in between must not be reported.
    sdk.applicationWillEnterForeground();
    EXPECT_EQ(events(), "AppOnPause AppOnResume ");
    ad::AdGlobalData::getInstance()->_isInterstitialShowing = true;
    sdk.applicationDidEnterBackground();
    sdk.applicationWillEnterForeground();
    EXPECT_EQ(events(), "");
    // The flag is shared with other tests and has to be cleared again.
    ad::AdGlobalData::getInstance()->_isInterstitialShowing = false;
}

TEST_F(KestroSdkTest, AsksForADeviceIdOnce) {
    sdk.requestDeviceId();
    EXPECT_EQ(callsOf("platform.requestDeviceId").size(), 1);
    // Once an id is stored, the next request must not reach the platform.
    kept.setDeviceId("d");
    sdk.requestDeviceId();
    EXPECT_TRUE(callsOf("platform.requestDeviceId").empty());
    kept.setDeviceId("");
}

TEST_F(KestroSdkTest, SilencesItsLoggers) {
    const auto logger = kestro::LogManager::getInstance()->getLogger("sdk_test");
    const auto level = logger->level();
    // Switching the log on leaves the logger's level as it was; switching it off raises it to
    // errors only, also for loggers made earlier.
    sdk.setLogMode(true);
    EXPECT_TRUE(sdk.isLogMode());
    EXPECT_EQ(logger->level(), level);
    sdk.setLogMode(false);
    EXPECT_FALSE(sdk.isLogMode());
    EXPECT_EQ(logger->level(), spdlog::level::err);
    EXPECT_EQ(callsOf("platform.setLogMode"),
              Texts({"platform.setLogMode,true", "platform.setLogMode,false"}));
}

// The player's days are no longer tracked then.
TEST_F(KestroSdkTest, TellsTheTimeOfLevelsAlsoAfterTwoYears) {
    if (!KestroGame::getInstance()->getKestroDelegate()) sdk.init(this, 3, 4);
    // 800 days lie beyond two years of 730.
    SetClock clock(engine::Clock::seconds() + 800.0 * 86400);
    gtuser2::GTUser& user = *gtuser2::GTUser::getInstance();
    user.addStartLevel(7);
    // Ten seconds before the pause and ten after it give the level time of 20. The 100 in between
    // are left out.
    clock.now += 10;
    user.onPause();
    clock.now += 100;
    user.onResume();
    clock.now += 10;
    user.addWinLevel(7, 0, {});
    const Texts ends = callsOf("platform.SendGoogleAnalyticsEventLog,ANA_kLevelEnd");
    // Stops here if there is no event, since the next line reads the first one.
    ASSERT_EQ(ends.size(), 1u);
    EXPECT_NE(ends[0].find(R"("level_time": 20,)"), ends[0].npos) << ends[0];
}
