/*
 * Follows the game's reports to each place they go: the visual log, the stored figures, the
 * statistics server, analytics and the server for scores. The fixture sets the global user object
 * up and turns each logged report into one line of text. Server tests run frames until a request
 * has arrived, since sending goes on after the call returns. Addresses and the analytics object
 * are globals, which the tests set before reporting and clear at the end.
 */
#include "sdk/game/GameEvents.h"

#include <functional>
#include <regex>

#include "_Lib/CGConst.h"
#include "platform/engine/net/Frames.h"
#include "platform/engine/net/TestServer.h"
#include "platform/jni/JavaTest.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/core/KestroFile.h"
#include "sdk/core/Servers.h"
#include "sdk/tracking/GTUser.h"
#include "sdk/tracking/LevelActionStatistics.h"
#include "storage/UrlEncodeHelper.h"
#include "ui/core/QjLog.h"

using Texts = std::vector<std::string>;

class GameEventsTest : public JavaTest {
protected:
    GameEventsTest() {
        g_gt2 = gtuser2::GTUser::getInstance();
        g_gt2->setup(2);
        g_log.setEnable(true);
        g_log.fieldsSink = [this](const std::string& channel, const std::string& name,
                                  const QjLog::Fields& fields) {
            std::string line = channel + " " + name;
            // The expected lines have the fields in the order of their keys, not of the arguments.
            for (const auto& [key, value] : fields) line += " " + key + "=" + value;
            lines.push_back(line);
        };
    }
    ~GameEventsTest() override { g_log = {}; }

    Texts lines;
};

TEST_F(GameEventsTest, ShowsReportsInTheVisualLog) {
    onEvent_startLevel(2, 7, "unused");
    // The last three arguments are star=3, curLevelSkill=0 and skillLv=1; the text "info" doesn't
    // show up in the line.
    onEvent_finishLevel(2, 7, "unused", "info", 12, 3400, 3, 0, 1);
    onEvent_customInt("note", 7, 2);
    onEvent_customInt5("note", -1);
    // Is logged although no analytics object has been set.
    onEvent_firebase("event", {{"a", "b"}});
    EXPECT_EQ(lines,
              Texts({"GT onEvent_startLevel level=7 type=2",
                     "GT onEvent_finishLevel curLevelSkill=0 level=7 moves=12 score=3400 skillLv=1 "
                     "star=3 type=2",
                     "GT CustomInt 7=2 备注=note", "GT CustomInt5 5=-1 备注=note", "Firebase event a=b"}));
}

TEST_F(GameEventsTest, FiguresOfTheGameAreReportedUnderTheirNumbers) {
    onEvent_customInt3("note", 300);
    onEvent_customInt4("note", 400);
    onEvent_customInt5("note", 500);
    onEvent_customInt6_25("note", 10, 1000);
    // Each value above is a hundred times its number, so a figure stored under a wrong number
    // shows up.
    for (const int number : {3, 4, 5, 10}) EXPECT_EQ(g_gt2->getCustomInt(number), 100 * number);
}

TEST_F(GameEventsTest, TellsTheServerHowALevelWent) {
    TestServer server([](const std::string&) { return answerOf(""); });
    Servers::current().levelStatistics = server.address("");
    KestroFile::getInstance()->setLevelStatisticsUser(true);
    // The figures have the order of the last five arguments of onEvent_finishLevel; the other
    // events send zeros in their places.
    const struct {
        LEVEL_STATE state;
        std::string figures;
        std::function<void()> tell;
    } events[] = {
        {LEVEL_STATE_START, "0, 0, 0, 0, 0", [] { onEvent_startLevel(2, 7, "unused"); }},
        {LEVEL_STATE_FINISH, "12, 3400, 3, 4, 1",
         [] { onEvent_finishLevel(2, 7, "unused", "", 12, 3400, 3, 4, 1); }},
        {LEVEL_STATE_FAIL, "0, 0, 0, 0, 0", [] { onEvent_failLevel(2, 7, "unused", ""); }},
        {LEVEL_STATE_REPLAY, "0, 0, 0, 0, 0", [] { onEvent_replayLevel(2, 7, ""); }},
        {LEVEL_STATE_QUIT, "0, 0, 0, 0, 0", [] { onEvent_quitLevel(2, 7, ""); }},
    };
    size_t count = 0;
    for (const auto& [state, figures, tell] : events) {
        tell();
        // Waits for each request before the next event is told, so that request number count
        // belongs to this event.
        ASSERT_TRUE(runFramesUntil([&] { return server.requests().size() > count; }));
        const std::string request = UrlEncodeHelper::url_decode(server.requests()[count++]);
        const std::string seconds = R"(\d+, \d+, )";  // in the level, and since the first launch
        // For the finished level this reads [7, 129, 2, state, 1, two times, 12, 3400, 3, 4, 1,
        // and so on. Only the two times may vary, and what follows the figures is not looked at.
        const std::string level =
            R"("f": \[7, 129, 2, )" + std::to_string(state) + ", 1, " + seconds + figures + ", ";
        EXPECT_TRUE(std::regex_search(request, std::regex(level))) << level << " is not in " << request;
    }
    Servers::current() = {};
}

TEST_F(GameEventsTest, SendsEventsToAnalyticsOnceThatHasStarted) {
    const auto isSent = [] {
        const Texts all = calls();
        return std::any_of(all.begin(), all.end(), [](const std::string& call) {
            // Names of parameters reach the platform with "zubctm_" in front.
            return call.starts_with("platform.SendGoogleAnalyticsEventLog,event,") &&
                   call.find(R"("zubctm_a": "b")") != call.npos;
        });
    };
    // With g_rga still null the event must not reach the platform, nor crash.
    onEvent_firebase("event", {{"a", "b"}});
    EXPECT_FALSE(isSent());
    g_rga = zubAnalytics::ZubGoogleAnalytics::getInstance();
    onEvent_firebase("event", {{"a", "b"}});
    EXPECT_TRUE(isSent());
    g_rga = nullptr;
}

TEST_F(GameEventsTest, NamesTheApp) {
    answer("NativeUtils.getAppName", "Demo");
    answer("NativeUtils.getPackNameStr", "a.b");
    answer("NativeUtils.getCurVersion", "1.2");
    EXPECT_EQ(getAppInfo(true), "Demo_a.b_1.2");
    // Without the package its place stays empty, which leaves two underscores in a row.
    EXPECT_EQ(getAppInfo(false), "Demo__1.2");
}

TEST_F(GameEventsTest, SendsScoresOfLevels) {
    TestServer server([](const std::string&) { return answerOf(""); });
    g_const.rankServerBase = server.address("");
    g_const.rankLevelPath = "/scores";
    gVexaLevelScoreRport(7, -3, "a b");
    ASSERT_TRUE(runFramesUntil([&] { return !server.requests().empty(); }));
    const std::string request = server.requests()[0];
    EXPECT_TRUE(request.starts_with("POST /scores ")) << request;
    // Decoded, the body is act=-1&data=[7, -3, "", "a b"]. The blank line in front shows that
    // nothing else is in the body.
    EXPECT_TRUE(request.ends_with("\r\n\r\nact=-1&data=%5B7%2C+-3%2C+%22%22%2C+%22a+b%22%5D")) << request;
    g_const = {};
}
