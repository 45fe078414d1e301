/*
 * Checks what the reports on the player's behavior contain by having them sent to a local server.
 * The tests drive the shared data object and the level statistics, then reportOf() runs frames
 * until the report is in, decrypts it and parses it. Time stands still unless a test moves the
 * clock. The objects behind getInstance() outlive a test, so the fixture prepares them and resets
 * the switch and the server addresses afterwards.
 */
#include "sdk/analytics/UserBehaviorData.h"

#include "json11/parseOrNull.h"
#include "platform/engine/net/Frames.h"
#include "platform/engine/net/TestServer.h"
#include "platform/jni/JavaTest.h"
#include "sdk/core/KestroFile.h"
#include "sdk/core/KestroGame.h"
#include "sdk/core/KestroTool.h"
#include "sdk/core/KestroUserData.h"
#include "sdk/core/Servers.h"
#include "sdk/core/SetClock.h"
#include "sdk/tracking/KestroLevelStatistics.h"

using json11::Json;

class UserBehaviorDataTest : public JavaTest {
protected:
    UserBehaviorDataTest() {
        *KestroFile::getInstance() = {};  // a new player
        answer("platform.getPackageName", "a.b");
        Servers::current().report = server.address("");
        KestroGame::getInstance()->setIsUserBehaviorData(true);
        KestroUserData::getInstance()->setCurEnterLevelTimeSec(1700000100);
    }
    ~UserBehaviorDataTest() override {
        KestroGame::getInstance()->setIsUserBehaviorData(false);
        Servers::current() = {};
    }

    // Of the next report with this number. Reports may overtake each other.
    Json reportOf(const std::string& act) {
        const std::string start = "act=" + act + "&data=";
        std::string text;
        runFramesUntil([&] {
            size_t number = 0;
            for (const std::string& request : server.requests()) {
                const size_t at = request.find(start);
                // Skips what earlier calls have handed out. With seen["503"] at 1, the first 503
                // request gives 0 < 1 and is passed over, the second gives 1 < 1 and is taken.
                // Requests with other numbers do not raise the count.
                if (at == request.npos || number++ < seen[act]) continue;
                text = request.substr(at + start.size());
                ++seen[act];
                return true;
            }
            return false;
        });
        // Without the closing mark find() gives npos, and min() then keeps the text whole.
        text.resize(std::min(text.size(), text.find("&test=1 HTTP/")));
        return json11::parseOrNull(KestroTool::getInstance()->decrypt(text));
    }

    SetClock clock{1700000000};
    UserBehaviorData& data = *UserBehaviorData::getInstance();
    TestServer server{[](const std::string&) { return answerOf(R"({"status": 1})"); }};
    std::map<std::string, size_t> seen;
};

TEST_F(UserBehaviorDataTest, ReportsThePlayerAndTheFirstSteps) {
    KestroFile& file = *KestroFile::getInstance();
    file.saveCurTimeToFirstLaunchSec();
    data.sendGameOutInfo(false);  // not armed yet

    data.sendUserInfo();
    Json report = reportOf("501");
    EXPECT_EQ(report["createTime"], Json(1700000000));
    EXPECT_EQ(report["packname"], Json("a.b"));
    EXPECT_EQ(report["usInfo"], Json("1700000000,0,0,0,0,0,0"));
    EXPECT_TRUE(report["deviceInfo"].is_string());
    EXPECT_EQ(file.getIs2DayLoginUser(), -2);
    // The second report leaves out the device info because of this flag, so the answer to the
    // first has to be handled before the next one is sent.
    ASSERT_TRUE(runFramesUntil([&] { return file.isDeviceInfoSendFinished(); }));

    clock.now += 86400;
    data.sendUserInfo();
    report = reportOf("501");
    EXPECT_EQ(report["usInfo"], Json("1700086400,0,86400,0,0,0,1"));
    EXPECT_TRUE(report["deviceInfo"].is_null());

    data.addClickNumBeforeStartButton();
    data.setStartButtonTimeMsec(900);
    data.addClickNumBeforeStartButton();
    data.setStartButtonTimeMsec(1000);
    data.sendGameOutInfo(true);
    // The first start time, 900, stays although 1000 is set later, and only the one click before
    // it counts.
    EXPECT_EQ(reportOf("502")["loginInfo"], Json("900,1,0,0,0"));
}

TEST_F(UserBehaviorDataTest, ReportsTheShotsOfEarlyLevels) {
    KestroFile::getInstance()->setCurLevel(11);
    data.sendPlayLevelInfo();
    KestroFile::getInstance()->setCurLevel(10);
    data.setGameLevelType(5);
    data.sendPlayLevelInfo();
    data.setGameLevelType(6);

    KestroLevelStatistics& levels = *KestroLevelStatistics::getInstance();
    levels.levelStart(10);
    Json report = reportOf("503");
    EXPECT_EQ(report["lvId"], Json(10));
    EXPECT_EQ(report["playId"], Json(1));
    EXPECT_EQ(report["lvInfo"], Json("@0,0,0,0,0"));

    levels.levelShootStart();
    data.addCurMoveTimeMsecString(120);
    data.addCurMoveTimeMsecString(340);
    // The two points are told as the smallest x and y, then the largest, with fractions cut:
    // 10,20,30,40.
    data.setCurAreaVec2({10.7f, 40});
    data.setCurAreaVec2({30.9f, 20.2f});
    data.addCurClickSwapNum();
    data.setCurShootCollisionNum(2);
    levels.levelShootEnd();
    // A shot without any input: its smallest x and y are told as 10000 and its largest as 0.
    levels.levelShootStart();
    levels.levelShootEnd();
    clock.now += 7;
    levels.levelEnd(10, 1);
    const std::string info = reportOf("503")["lvInfo"].string_value();
    EXPECT_TRUE(info.starts_with("1,")) << info;
    EXPECT_NE(info.find(",120,340@10,20,30,40,1,2,0,0,0,2,"), info.npos) << info;
    EXPECT_TRUE(info.ends_with(",@10000,10000,0,0,0,0,0,0,0@1,7,0,0,0")) << info;
}
