/*
 * Builds conditions from JSON and checks whether they hold for an event and a player with a known
 * past. read() turns the text into a combined condition, holds() asks it for its result at once,
 * and expectFigure() tests a number from both sides. The conditions draw on the clock, the store,
 * the log of levels and the shared AdWorthEventDataUtils, so a case sets those up before it asks.
 * Asking is not always free of effects: some conditions move or use up waiting worth, which is why
 * the last case asks in a fixed order.
 */
#include "AdSource/AdSourceUtils.h"
#include "sdk/ads/event/AdWorthEvent.h"
#include "sdk/ads/event/AdWorthEventDataUtils.h"
#include "sdk/ads/event/AdWorthEventUtils.h"
#include "sdk/ads/rules/PlayerTest.h"
#include "sdk/ads/shows/AdWorthDataUtils.h"
#include "sdk/ads/worth/AdWorthUtils.h"
#include "sdk/bridge/KestroPlatform.h"
#include "sdk/core/KestroGame.h"
#include "sdk/tracking/GTUser.h"
#include "sdk/tracking/LocalEventLogDB.h"

using namespace ad::event;
using json11::Json;

class ConditionsTest : public PlayerTest {
protected:
    // The set and the counters are shared and outlive a case. Both are emptied because every case
    // takes the event number 900 anew and sets its own keys.
    ConditionsTest() {
        kEventNumSet.clear();
        event = AdWorthEvent::create({}, 900);
        AdWorthEventDataUtils::getInstance()->clearAllKeysWhenRestart();
    }

    // Members come without the outer braces. Text that can't be parsed would give an empty group,
    // and an empty "and" holds, so a slip in a test is reported here instead of passing as true.
    static engine::RefPtr<AWECombinedCondition> read(const std::string& members) {
        std::string problem;
        const Json config = Json::parse("{" + members + "}", problem);
        EXPECT_EQ(problem, "") << members;
        return AWECombinedCondition::create("and", config.object_items());
    }
    bool holds(const std::string& members) const { return read(members)->getResult(*event); }

    // The condition's "value" is compared with this figure.
    void expectFigure(const std::string& type, double figure, const std::string& more = "") const {
        const auto compare = [&](const char* relation, double value) {
            const std::string name = type == "loginInRange" ? "count" : "value";
            // Nine digits are enough to bring a float back exactly, so EQ doesn't fail because of
            // the way through text.
            return holds(engine::format(R"("%s": {"relp": "%s", "%s": %.9g%s})", type.c_str(), relation,
                                        name.c_str(), value, more.c_str()));
        };
        // GT must fail and LT must hold as well, so a condition that gives the same answer to
        // every relation is found out.
        EXPECT_TRUE(compare("EQ", figure)) << type << more;
        EXPECT_FALSE(compare("GT", figure)) << type << more;
        EXPECT_TRUE(compare("LT", figure + 1)) << type << more;
    }

    engine::RefPtr<AdWorthEvent> event;
    AdWorthEventDataUtils& counters = *AdWorthEventDataUtils::getInstance();
};

TEST_F(ConditionsTest, GroupsAreReadByTheirNames) {
    // The event was never sent, so the first one holds; "default" never does.
    const std::string yes = R"("hasBeenSent": {"value": false})", no = R"("default": {})";
    // An empty "and" holds, an empty "or" doesn't. JSON has no use for the same key twice, so a
    // second group is written "and2", and it is really read: with a false member the whole fails.
    // "or1" fails although its member holds, just like an unknown name.
    const std::pair<std::string, bool> cases[] = {
        {"", true},
        {yes, true},
        {no, false},
        {yes + "," + no, false},
        {R"("or": {})", false},
        {R"("or": {)" + no + "," + yes + "}", true},
        {R"("or1": {)" + yes + "}", false},
        {R"("and": {)" + yes + R"(}, "and2": {)" + yes + "}", true},
        {R"("and": {)" + yes + R"(}, "and2": {)" + no + "}", false},
        {R"("unknown": {})", false},
        {R"("maxLevel": {"relp": "gt", "value": -5})", false},  // an unknown relation compares for equality
    };
    for (const auto& [members, expected] : cases) EXPECT_EQ(holds(members), expected) << members;
}

TEST_F(ConditionsTest, FiguresOfThePlayer) {
    counters.interShowNum = 3;
    counters.videoShowNum = 2;
    counters.bannerShowNum = 1;
    counters.adShowInfoTotal = 4;
    counters.interShouldShowCount = 10;
    counters.interNetShouldShowCount = 8;
    counters.interShowCount = 5;
    counters.pre20InterAvgEcpm = 5.5f;
    // 2700 seconds are 45 minutes. They give 45 / 1.5 = 30 with the coef below, 45 / 5 = 9 for
    // each login day, and (2700 - 1500) / 60 = 20 since the time stamp of key 70.
    counters.totalGameSec = 2700;
    counters.updataUnsendWorthUSD(70, 1.5f);
    counters.updateTimeStampSec(70, 1500);
    expectFigure("showInterstitialAd", 3);
    expectFigure("showVideoAd", 2);
    // A type listed twice counts twice and an unknown one adds nothing: 1 + 2 + 2 = 5.
    expectFigure("adShowNum", 5, R"(, "adTypes": ["banner", "video", "video", "x"])");
    expectFigure("showAdInMins", 4);
    expectFigure("connectionRate", 0.8);
    expectFigure("interShowRate", 0.5);
    expectFigure("userLevel", counters.getUserWorthLevel());
    expectFigure("interPre20AvgEcpm", 5.5);
    expectFigure("worthInterval", 1.5, R"(, "key": 70)");
    expectFigure("timeInterval", 20, R"(, "key": 70)");
    expectFigure("playTimeMins", 30, R"(, "coef": 1.5)");
    expectFigure("averageDailyTime", 9);
    expectFigure("firstDayPlayTime", 70);
    expectFigure("todayPlayTime", 0);
    expectFigure("timeLimit", 5 * 1440);
    expectFigure("timeLimit", 5 * 24, R"(, "unit": "hour")");
    expectFigure("totalLoginDay", 5);
    // Day 5 is the sixth day, and the player came on five of them; the missed day lies between 1
    // and 4, so the next line finds 3.
    expectFigure("loginDayRate", 5 / 6.0);
    expectFigure("loginInRange", 3, R"(, "start": 1, "end": 4)");
    for (const float worth : {2.0f, 4.0f, 9.0f}) show(worth);
    // The oldest shows count, not the latest: (2 + 4) / 2 = 3. All three fall on the same day, so
    // its first is the 2.
    expectFigure("avgInterEcpm", 3, R"(, "count": 2)");
    expectFigure("avgDailyFirstInterEcpm", 2, R"(, "day": 3)");

    SQLiteManager::getInstance()->deleteData("DELETE FROM level_action;");
    LevelActionStatistics& levels = *LevelActionStatistics::getInstance();
    // Three starts, two different levels finished, and 50 seconds for each play. Levels 1 to 3
    // take in the two plays of level 3, 100 seconds, and leave out level 4.
    for (const int level : {3, 3, 4}) {
        levels.levelActionHandle(1, level, LEVEL_STATE_START);
        clock.now += 50;
        levels.levelActionHandle(1, level, LEVEL_STATE_FINISH);
    }
    file.setMaxLevel(4);
    expectFigure("maxLevel", file.getMaxLevel() - 1);
    expectFigure("totalOpenLevelNum", 3);
    expectFigure("totalFinishDistinctNum", 2);
    expectFigure("totalLevelPlayTime", 100, R"(, "startLevel": 1, "endLevel": 3)");
    SQLiteManager::getInstance()->deleteData("DELETE FROM event_log;");
    db::LocalEventLogDB().recordEventLog(db::LOG_EVENT_GT_LOGIN);
    expectFigure("gtLoginCount", 0, R"(, "hour": 24)");
    // So many hours are 7.2e12 seconds, far more than an int holds; the span must still take in
    // the login that 24 hours leave out.
    expectFigure("gtLoginCount", 1, R"(, "hour": 2000000000)");
}

TEST_F(ConditionsTest, FactsAboutThePlayer) {
    adsource::AdSourceUtils::getInstance()->debugSetAdSource(
        {.channel = "Some Network", .subChannelFrom = "net_MIG"});
    ad::AdWorthUtils::getInstance()->_country = "DE";
    ad::AdWorthDataUtils::getInstance()->addUserTotalAdWorthForAdType("x", 811);
    store.setBool("switch", true);
    store.setInt("sent event", 2);
    // The 30 is the user group that the userGroup rows ask for.
    KestroGame::getInstance()->init(nullptr, 30, 0);
    // The player has 70 minutes on day 0 and 20 on day 1, so "many" fails by a single minute.
    counters.addSpecificDayMinPlayMinutesConfigs("few", {{0, 70}, {1, 20}});
    counters.addSpecificDayMinPlayMinutesConfigs("many", {{0, 70}, {1, 21}});
    counters.addPlayTimeRatioOfDay1Configs("half", {{2, 0.5f}, {4, 0.5f}});
    // Every listed day has to reach its ratio: day 2 does, but day 4 falls short of 1.
    counters.addPlayTimeRatioOfDay1Configs("all", {{2, 0.5f}, {4, 1}});
    // Rows in pairs show where a condition tips over. Day 5 by UTC is already day 6 by local time.
    // Patterns must fit the whole name, and a broken one fits nothing. Missing lists of countries
    // or types hold for nobody. A range that runs backwards has no days, which is enough for a
    // count of 0, and one that ends at the largest int must still come to an answer.
    const std::pair<std::string, bool> cases[] = {
        {R"("firstDayPlayTimeOver20": {})", true},
        {R"("userGroup": {"value": 30})", true},
        {R"("userGroup": {"value": 29})", false},
        {R"("custom": {"key": "switch"})", true},
        {R"("custom": {"key": ""})", false},
        {R"("countrys": {"include": ["US", "DE"]})", true},
        {R"("countrys": {})", false},
        {R"("appType": {"types": ["iaa"]})", true},
        {R"("appType": {})", false},
        {R"("channelName": {"regex": "Some .*"})", true},
        {R"("channelName": {"regex": "Some"})", false},
        {R"("channelName": {"regex": "("})", false},
        {R"("subChannelName": {"regex": ".*_[MR]IG"})", true},
        {R"("costRecovery": {})", true},  // a player from Germany costs 0.81 dollars
        {R"("onlyOnceADay": {})", true},
        {R"("todayInRange": {"start": 5, "end": 5})", true},
        {R"("todayInRange": {"start": 5, "end": 5, "isUTC": false})", false},
        {R"("todayInRange": {"start": 6, "end": 7, "timeType": "LOCAL"})", true},
        {R"("todayInRange": {"start": 6, "end": 5})", false},
        {R"("hasBeenSent": {"name": "sent event", "value": true})", true},
        {R"("hasBeenSent": {"idx": 500, "value": true})", false},
        {R"("otherEvent": {"value": [500]})", false},
        {R"("otherEvent": {})", false},
        {R"("anyDayPlayTime": {"relp": "GE", "start": 0, "end": 5, "value": 20, "count": 3})", true},
        {R"("anyDayPlayTime": {"relp": "GE", "start": 0, "end": 5, "value": 21, "count": 3})", false},
        {R"("anyDayPlayTime": {"relp": "GE", "start": 3, "end": 1, "value": 0, "count": 0})", true},
        {R"("anyDayPlayTime": {"relp": "LT", "start": 0, "end": 2147483647, "value": 1, "count": 99})", true},
        {R"("anyDayGTUseCount": {"relp": "GE", "start": 0, "end": 9, "value": 100, "day_count": 1})", false},
        {R"("loginAndPlayOnce": {"start": 300, "end": 301})", false},
        {R"("specificDayMinPlayMinutes": {"usedConfig": "few"})", true},
        {R"("specificDayMinPlayMinutes": {"usedConfig": "many"})", false},
        {R"("playTimeRatioOfDay1": {"usedConfig": "half"})", true},
        {R"("playTimeRatioOfDay1": {"usedConfig": "all"})", false},
        {R"("eventTotalWorthRange": {"key": 71, "lower": 1, "upper": 2})", true},
    };
    for (const auto& [members, expected] : cases) EXPECT_EQ(holds(members), expected) << members;
}

TEST_F(ConditionsTest, OnceADayAlsoAfterAClockThatWasAhead) {
    // Sent a day ago, the event may go again; sent today, it may not. A send three days ahead
    // comes from a clock that was wrong and must not block the event until then.
    for (const auto& [days, expected] : {std::pair(-1, true), {0, false}, {3, true}}) {
        const int sent = static_cast<int>(clock.now) + days * secondsADay;
        const int number = 910 + days;
        // The stored time is in place before the event is created, and each row has a number of
        // its own because the key ends in it.
        KestroPlatform::getInstance()->setIntForKey("qx_awe_lastsendtime_" + std::to_string(number), sent);
        event = AdWorthEvent::create({}, number);
        EXPECT_EQ(holds(R"("onlyOnceADay": {})"), expected) << days;
    }
}

TEST_F(ConditionsTest, NoPatternFitsAVeryLongName) {
    // A repeat around nested choices can cost a matcher a level of recursion for each letter, and
    // 200,000 of them can use up the stack. Such a name counts as no match; 500 letters still fit.
    for (const size_t length : {500, 200'000}) {
        adsource::AdSourceUtils::getInstance()->debugSetAdSource({.channel = std::string(length, 'a')});
        EXPECT_EQ(holds(R"("channelName": {"regex": "((a|b)|c)*"})"), length == 500);
    }
}

TEST_F(ConditionsTest, WorthThatWaitsMovesWhenItIsMet) {
    ad::AdWorthUtils::getInstance()->_country = "DE";
    counters.createWorthRightType("half", {{"0", 0.5}});
    // The condition is read first because it names key 72, which initNamedKeys then sets up to
    // receive new prices.
    const auto weighted =
        read(R"("weightWorth": {"relp": "GE", "value": 1, "key": 72, "type": {"half": "loginDayMax"}})");
    AdWorthEventUtils::initNamedKeys();
    counters.updataWorthClear(72);
    // Weighted by half, 1.9 dollars are 0.95 and miss the limit of 1; another 0.2 bring them to
    // 1.05.
    counters.addUserOldTotalIAPPrice(1.9f);
    EXPECT_FALSE(weighted->getResult(*event));
    counters.addUserOldTotalIAPPrice(0.2f);
    EXPECT_TRUE(weighted->getResult(*event));

    counters.worthLevels = {1, 5, 10, 50};
    counters.setV3SendedWorthLevel(73, 0);
    const auto levels = read(R"("worthLevel": {"key": 73, "base": {"DE": 5}})");
    // Read the dollars as cents: 4 stay below Germany's base of 5, 6 reach level 5, 20 reach 10
    // and 60 reach 50. A level is reported once, so 5 cents afterwards bring nothing, nor do 9
    // dollars after the highest level.
    for (const auto& [dollars, expected, level] : {std::tuple(0.04f, false, 0.0f),
                                                   {0.06f, true, 5.0f},
                                                   {0.05f, false, 5.0f},
                                                   {0.2f, true, 10.0f},
                                                   {0.6f, true, 50.0f},
                                                   {9.0f, false, 50.0f}}) {
        counters.updataUnsendWorthUSD(73, dollars);
        EXPECT_EQ(levels->getResult(*event), expected) << dollars;
        EXPECT_EQ(counters.getV3SendedWorthLevel(73), level) << dollars;
    }

    // Three ads on the first days and two since then.
    for (const int day : {0, 1, 1, 3, 4}) {
        clock.now = noon + day * secondsADay + 10;
        show(1);
    }
    clock.now = noon + 5 * secondsADay;
    // Key 74 keeps its worth in reserve under 74000. If both parts c1 and c2 are met, the reserve
    // moves over and 1 + 2 = 3 wait. The condition itself holds either way, since 1 is enough for
    // it.
    const auto special = [&](const std::string& ratio, int lastDay) {
        const auto condition = read(engine::format(
            R"("special0": {"relp": "GE", "value": 1, "key": 74, "c1": {"s": 0, "e": 1, "relp": "GE", "v": 3},
                            "c2": {"s": 2, "e": %d, "v": %s}})",
            lastDay, ratio.c_str()));
        counters.updataUnsendWorthUSD(74, 1);
        counters.updataUnsendWorthUSD(74000, 2);
        EXPECT_TRUE(condition->getResult(*event));
        return counters.getUnsendWorthUSD(74);
    };
    EXPECT_EQ(special("1.5", 5), 3);
    EXPECT_EQ(counters.getUnsendWorthUSD(74000), 0);
    // The early ads stand to the later ones as 3 to 2, which is 1.5 and not 1.6. In the next line
    // the range of c2 ends on day 4, but today is day 5. Both times the reserve stays where it is.
    EXPECT_EQ(special("1.6", 5), 1);
    EXPECT_EQ(special("1.5", 4), 1);

    counters.updataUnsendWorthUSD(75, 1);
    counters.updataUnsendWorthUSD(75000, 5);
    // While "active" doesn't hold, the dollar waiting under 75 is taken from the reserve, 5 - 1 =
    // 4. Once it holds, the reserve is emptied and key 75 ends up with 4.
    EXPECT_TRUE(holds(R"("replenishWorth": {"key": 75, "condition": {}, "active": {"default": {}}})"));
    EXPECT_EQ(counters.getUnsendWorthUSD(75000), 4);
    EXPECT_TRUE(holds(R"("replenishWorth": {"key": 75, "condition": {}, "active": {}})"));
    EXPECT_EQ(counters.getUnsendWorthUSD(75), 4);
    EXPECT_EQ(counters.getUnsendWorthUSD(75000), 0);
}
