/*
 * Settings written as JSON are parsed into conditions and evaluated against one player's history.
 * holds() runs that path for one text, and expectFigure() asks a leaf three times to pin down its
 * number. The first test moves the shared clock while it records levels and shows, so the steps of
 * the clock go into the expected seconds. The second keeps one figure fixed and varies the shape
 * of the settings.
 */
#include "sdk/ads/rules/RuleConditions.h"

#include "PlayerTest.h"
#include "sdk/core/KestroTool.h"

using json11::Json;

class RuleConditionsTest : public PlayerTest {
protected:
    static bool holds(const std::string& text) {
        std::string problem;
        const Json config = Json::parse(text, problem);
        EXPECT_EQ(problem, "") << text;
        return ad::parseConfig(config)->evaluate();
    }

    // The leaf holds for this figure and no other.
    static void expectFigure(const std::string& type, int figure, const std::string& more = "") {
        // The extra text goes right before the closing brace, so it has to begin with a comma.
        const auto compare = [&](const char* name, int value) {
            return holds(engine::format(R"({"type": "%s", "operator": "%s", "value": %d%s})", type.c_str(),
                                        name, value, more.c_str()));
        };
        // For a figure of 100, EQ 100 and GT 99 hold and GT 100 does not.
        EXPECT_TRUE(compare("EQ", figure)) << type;
        EXPECT_FALSE(compare("GT", figure)) << type;
        EXPECT_TRUE(compare("GT", figure - 1)) << type;
    }
};

TEST_F(RuleConditionsTest, LeavesLookAtThePlayersHistory) {
    KestroTool& tool = *KestroTool::getInstance();
    LevelActionStatistics& levels = *LevelActionStatistics::getInstance();
    SQLiteManager::getInstance()->deleteData("DELETE FROM level_action;");
    file.setMaxLevel(100);
    tool.setStartTime("LaunchTime");
    tool.setStartTime("GameTotalTime");
    levels.levelActionHandle(1, 3, LEVEL_STATE_START);
    clock.now += 50;
    levels.levelActionHandle(1, 3, LEVEL_STATE_FINISH);
    clock.now += 1000;  // it is ahead for one level, which counts for no later session
    levels.levelActionHandle(1, 4, LEVEL_STATE_START);
    levels.levelActionHandle(1, 4, LEVEL_STATE_FINISH);
    clock.now -= 1000;
    // show() registers the unit anew each time, so the changed type goes with the next show.
    unit.showType = ad::AdShowType::VIDEO;
    show(1);
    unit.showType = ad::AdShowType::INTERSTITIAL;
    clock.now -= secondsADay;
    show(1);
    clock.now += secondsADay;
    for (const float worth : {2.0f, 3.0f}) show(worth);

    expectFigure("max_level_id", 100);
    expectFigure("inter_show_count", 3);
    expectFigure("today_ad_show_count", 2, R"(, "adShowType": "INTERSTITIAL")");
    expectFigure("today_ad_show_count", 1, R"(, "adShowType": "VIDEO")");
    // The lower-case name is not taken for VIDEO: the figure is 2, as for interstitials, not 1.
    expectFigure("today_ad_show_count", 2, R"(, "adShowType": "video")");
    // The first two interstitials were worth 1, yesterday, and 2. The later one, worth 3, is left
    // out.
    expectFigure("inter_first_max", 2, R"(, "showCount": 2)");
    expectFigure("session_complete_level_count", 1);
    expectFigure("active_day_count", 1);
    expectFigure("login_day", 5);
    expectFigure("session_count", 6);
    expectFigure("last_session_day_interval", 1);
    // The level took 50 seconds and each of the four shows one, which makes 54. The jumps of 1000
    // seconds and of a day were taken back.
    expectFigure("time_limit", 5 * secondsADay + 54);
    expectFigure("launch_time_interval", 54);
    expectFigure("play_time_sec", file.getGameTotalTimeSec() + 54);
    expectFigure("total_login_count", file.getLoginGameNum());

    EXPECT_FALSE(holds(R"({"type": "inter_show_gap", "operator": "GE", "value": 0})"));  // none yet
    ad::AdGlobalData::getInstance()->updateLastInstersitialAdShowTime();
    // The fraction is cut off, not rounded: 30.9 seconds count as 30.
    clock.now += 30.9;
    expectFigure("inter_show_gap", 30);

    answer("platform.getAppVersion", std::to_string(file.getFirstVersionCode()));
    EXPECT_TRUE(holds(R"({"type": "is_new_user", "value": true})"));
    answer("platform.getAppVersion", std::to_string(file.getFirstVersionCode() + 1));
    EXPECT_FALSE(holds(R"({"type": "is_new_user", "value": true})"));
    // Without a value the leaf holds for a player who is no longer new.
    EXPECT_TRUE(holds(R"({"type": "is_new_user"})"));
}

TEST_F(RuleConditionsTest, TreesAndWrongSettings) {
    file.setMaxLevel(100);
    const std::string yes = R"({"type": "max_level_id", "operator": "GE", "value": 100})";
    const std::string no = R"({"type": "max_level_id", "operator": "LT", "value": 100})";
    // The figure is 100 in each leaf that has one. A limit of 100.9 is cut to 100, so LT fails.
    // The string "101" is not read as 101, or GT would fail. "AND" is no tree, and "lt" is not LT,
    // which would be false at 100.
    const std::pair<std::string, bool> cases[] = {
        {"{}", true},
        {"[]", true},
        {R"({"type": "unknown"})", false},
        {R"({"value": 100})", false},
        {R"({"type": "and"})", true},
        {R"({"type": "or", "conditions": []})", true},
        {R"({"type": "AND", "conditions": []})", false},
        {R"({"type": "and", "conditions": [)" + yes + "," + no + "]}", false},
        {R"({"type": "and", "conditions": [)" + yes + "," + yes + "]}", true},
        {R"({"type": "or", "conditions": [)" + no + "," + yes + "]}", true},
        {R"({"type": "or", "conditions": [)" + no + "," + no + "]}", false},
        {R"({"type": "max_level_id", "operator": "NE", "value": 99})", true},
        {R"({"type": "max_level_id", "operator": "LE", "value": 100.9})", true},
        {R"({"type": "max_level_id", "operator": "LT", "value": 100.9})", false},
        {R"({"type": "max_level_id", "operator": "IN", "value": 100})", false},
        {R"({"type": "max_level_id", "operator": "lt", "value": 100})", true},
        {R"({"type": "max_level_id", "value": 100})", true},
        {R"({"type": "max_level_id", "operator": "GT", "value": "101"})", true},
    };
    for (const auto& [config, expected] : cases) EXPECT_EQ(holds(config), expected) << config;
}
