// What is remembered of the player, from one start to the next.

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "Classes/classic/player/CDataCenter.h"
#include "Classes/classic/player/CPlayerStat.h"
#include "Classes/classic/player/GameAppController.h"
#include "engine/base/Clock.h"
#include "engine/files/UserStore.h"
#include "json11/parseOrNull.h"
#include "platform/jni/JavaTest.h"
#include "ui/qj/http.h"

using engine::Clock;
using engine::UserStore;
using json11::Json;

namespace {

// The store and the clock are shared by the whole program. Both records are therefore removed
// before each test, and the clock's replaced source is dropped after it, so that nothing saved or
// faked reaches the next test.
class Player : public JavaTest {
protected:
    Player() {
        for (const char* key : {settings, statistics}) UserStore::getInstance()->remove(key);
    }
    ~Player() override { Clock::setSource(nullptr); }

    static Json stored(const char* key) {
        return json11::parseOrNull(UserStore::getInstance()->getText(key));
    }
    // The value is written as JSON text, so a string lands in the store with its quotes. The
    // zipped statistics need that form, being one JSON string around the archive.
    static void store(const char* key, const Json& value) {
        UserStore::getInstance()->setText(key, value.dump());
    }

    // These must be the keys that CDataCenter and CPlayerStat use themselves, because the tests
    // read and write the records behind their backs.
    static constexpr char settings[] = "block_gameCfg", statistics[] = "block_statCfg";
};

}  // namespace

// With an empty store the player stands at level 1. Once the guide levels are switched off, the
// same untouched record counts as level 4 in every mode.
TEST_F(Player, BeginsWithTheGuideLevelsOrBehindThem) {
    CDataCenter data;
    data.init();
    EXPECT_EQ(data.getLevel(), 1);
    data._playGuideLevels = false;
    for (const ModeCfg& mode : data._modeCfgs) EXPECT_EQ(data.getLevel(&mode), 4);
    EXPECT_EQ(data.getLevelKey(&data._modeCfgs[1]), "level_othr8_normal");
}

// No test step calls saveData here: setLevel and the two switches have to write by themselves.
TEST_F(Player, SettingsAreStoredWithEveryChange) {
    CDataCenter data;
    data.init();
    data.setLevel(5);
    // The whole object is compared, so a field added to or dropped from the record fails here too.
    // The mode that was not played is listed with level 1, and the factors _js and _ss are stored
    // as whole percents, 100 for 1.0.
    const Json::object expected = {
        {"_clickHomeTask", false},
        {"_coins", 10},
        {"_googlePrivacy", true},
        {"_js", 100},
        {"_lvlsPlaying", Json::object{{"level_othl8_normal", 5}, {"level_othr8_normal", 1}}},
        {"_openModeIdxDic", Json::object{{"0", 1}}},
        {"_playModeIdx", 0},
        {"_ss", 100},
        {"colorStyle", 0},
        {"ver", "1.1"}};
    EXPECT_EQ(stored(settings), Json(expected));

    data.changeGooglePrivacy();
    data.enableClickHomeTask();
    // A second object knows only what the store holds. The privacy flag began as true, so the one
    // change leaves it false.
    CDataCenter next;
    next.init();
    EXPECT_EQ(next.getLevel(), 5);
    EXPECT_FALSE(next.isGooglePrivacyEnable());
    EXPECT_TRUE(next.isClickHomeTask());
}

TEST_F(Player, SettingsOfOtherVersionsAndDamagedOnes) {
    struct Case {
        Json::object stored;
        int coins, mode, style;
        bool privacy;
        float js, ss;
    };
    // A record of another version is ignored as a whole, so its 99 coins become 10. In one of
    // version 1.1 each bad field falls back alone: coins given as text become 10 while colorStyle
    // 1 beside them is kept. Modes 2 and -1 become 0, a _ss of 50 becomes 1, but 53 and 120 are
    // read as 0.53 and 1.2. A missing privacy flag reads as false here, though a new player starts
    // with true.
    const Case cases[] = {
        {{{"ver", "1.0"}, {"_coins", 99}, {"_js", 50}}, 10, 0, 0, true, 1, 1},
        {{{"ver", "1.1"}, {"_coins", 99}, {"_playModeIdx", 1}, {"_googlePrivacy", true}},
         99,
         1,
         0,
         true,
         1,
         1},
        {{{"ver", "1.1"}, {"_coins", "99"}, {"colorStyle", 1}, {"_ss", 50}}, 10, 0, 1, false, 1, 1},
        {{{"ver", "1.1"}, {"_js", 53}, {"_ss", 120}}, 10, 0, 0, false, 0.53f, 1.2f},
        {{{"ver", "1.1"}, {"_playModeIdx", 2}, {"colorStyle", -1}}, 10, 0, 0, false, 1, 1},
        {{{"ver", "1.1"}, {"_playModeIdx", -1}, {"_lvlsPlaying", "none"}}, 10, 0, 0, false, 1, 1},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(Json(one.stored).dump());
        store(settings, one.stored);
        CDataCenter data;
        data.init();
        EXPECT_EQ(data._coins, one.coins);
        EXPECT_EQ(data.getCurModeCfg(), &data._modeCfgs[static_cast<size_t>(one.mode)]);
        EXPECT_EQ(data.getColorStyle(), one.style);
        EXPECT_EQ(data.isGooglePrivacyEnable(), one.privacy);
        EXPECT_EQ(data.getLevel(), 1);
        // The factors are floats stored as whole percents. 0.53f lies a little below 0.53, so
        // cutting off 100 times its value would store 52, and every further round could lose
        // another percent.
        for (int i = 0; i < 3; ++i) {  // no value creeps away
            data.saveData();
            data.loadData();
        }
        EXPECT_FLOAT_EQ(data._js, one.js);
        EXPECT_FLOAT_EQ(data._ss, one.ss);
    }
}

TEST_F(Player, TheInstallationAndEveryGameAreKept) {
    answer("NativeUtils.getInstallationUUID", "id");
    answer("NativeUtils.getCurVersion", "1.2");
    // The installation time is kept in whole seconds, so 1000.5 is expected as 1000 below.
    Clock::setSource([] { return 1000.5; });
    CPlayerStat first;
    // Finishing a level also saves the record, which is why the next object can read it without a
    // call of saveData. Fields not named here are 0.
    first.finishOneLvl({.l = 4, .s = 120, .e6 = 1, .tu = 33});

    Clock::setSource([] { return 2000.0; });
    // The device now gives another id, version and time. The stored ones have to win, since they
    // belong to the first start.
    answer("NativeUtils.getInstallationUUID", "other");
    answer("NativeUtils.getCurVersion", "1.3");
    const CPlayerStat next;
    EXPECT_EQ(next.uuid, "id");
    EXPECT_EQ(next.installVer, "1.2");
    EXPECT_EQ(next.installTime, 1000);
    ASSERT_EQ(next.lvlstats.size(), 1u);
    EXPECT_EQ(next.lvlstats[0].toMap(), (std::map<std::string, int>{{"l", 4},
                                                                    {"d", 0},
                                                                    {"s", 120},
                                                                    {"n", 0},
                                                                    {"e1", 0},
                                                                    {"e2", 0},
                                                                    {"e3", 0},
                                                                    {"e4", 0},
                                                                    {"e5", 0},
                                                                    {"e6", 1},
                                                                    {"pi", 0},
                                                                    {"ei", 0},
                                                                    {"tu", 33}}));
}

TEST_F(Player, OlderAndDamagedStatisticsAreRead) {
    // This record lacks most fields. Those it has are taken over, and a missing one such as tu
    // reads as 0.
    store(statistics, qj::http::zipContentBase64(R"({"uuid": "old", "lvlstats": [{"l": 3, "s": 50}]})"));
    CPlayerStat old;
    EXPECT_EQ(old.uuid, "old");
    ASSERT_EQ(old.lvlstats.size(), 1u);
    EXPECT_EQ(old.lvlstats[0].s, 50);
    EXPECT_EQ(old.lvlstats[0].tu, 0);

    // Together with the game already stored this makes 2000. The scores jump about, for example
    // game 3 gives 23757 % 20011 = 3746, so a lost or swapped entry shows in the comparison and
    // the archive has varied content to carry.
    for (int game = 1; game < 2000; ++game) old.finishOneLvl({.l = game, .s = game * 7919 % 20011});
    old.guideInterval = 60;
    old.saveData();
    const CPlayerStat later;
    EXPECT_EQ(later.uuid, "old");
    EXPECT_EQ(later.guideInterval, 60);
    ASSERT_EQ(later.lvlstats.size(), 2000u);
    for (size_t game = 0; game < 2000; ++game)
        ASSERT_EQ(later.lvlstats[game].toMap(), old.lvlstats[game].toMap()) << game;

    answer("NativeUtils.getInstallationUUID", "new");
    Clock::setSource([] { return 3000.0; });
    // Three depths of damage: text that is no archive, a value that is not even a string, and a
    // proper archive whose content is no JSON object.
    for (const Json& damaged : {Json("no archive"), Json(7), Json(qj::http::zipContentBase64("no object"))}) {
        store(statistics, damaged);
        // The second object is made after the first has met the damage, so it shows that the
        // player also looks new at the following start.
        for (const CPlayerStat& next : {CPlayerStat(), CPlayerStat()}) {
            EXPECT_TRUE(next.lvlstats.empty()) << damaged.dump();
            EXPECT_EQ(next.uuid, "new") << "as at the first start";
            EXPECT_EQ(next.installTime, 3000);
        }
    }
}

TEST_F(Player, ComesBackWithLuck) {
    // Whether midnight has passed counts for the luck, so the time zone must be fixed or the rows
    // would depend on the machine.
    setenv("TZ", "UTC", 1);
    tzset();
    auto* const controller = GAC::GameAppController::getInstance();
    GAC::GameAppData* const data = controller->getData();
    // Noon of day 20000, leaving twelve hours to midnight on either side.
    constexpr double hour = 3600, noon = 20000 * 24 * hour + 12 * hour;
    struct Case {
        double away;  // hours
        int before;
        bool taken;
        int expected;
    };
    // Away for 11 hours is still the same day and brings 4, while 13 hours end on the next day and
    // bring 6. After 72 hours it is 6, after 73 it is 10. Luck not yet taken is raised but never
    // lowered: 6 stays 6 after two hours. A clock set back by five hours brings nothing.
    const Case cases[] = {{0.5, 6, false, 6}, {0.5, 6, true, 0}, {2, 0, true, 4},     {2, 6, false, 6},
                          {11, 0, true, 4},   {13, 0, true, 6},  {72, 4, false, 6},   {73, 6, false, 10},
                          {-5, 0, true, 0},   {1, 10, true, 0},  {1000, 10, true, 10}};
    for (const Case& one : cases) {
        SCOPED_TRACE(one.away);
        // The data is shared by all rows, so what the last one left is taken away first.
        data->takeLucky();
        data->setLucky(one.before);
        if (one.taken) data->takeLucky();
        Clock::setSource([=] { return noon; });
        // The pause notes the time, and the return measures the absence from it, so the clock has
        // to be moved between the two calls.
        controller->applicationDidEnterBackground();
        Clock::setSource([=] { return noon + one.away * hour; });
        controller->applicationWillEnterForeground();
        EXPECT_EQ(data->takeLucky(), one.expected);
    }

    // The luck of the last pause is there after a new start.
    Clock::setSource([=] { return noon; });
    data->setLucky(6);
    controller->applicationDidEnterBackground();
    GAC::GameAppData next;
    // The new object finds the saved luck only under the key that the controller's own data is
    // stored with.
    next.setMainDataKey("20240626_gameappdata", false);
    next.readData();
    EXPECT_EQ(next.getTime(), noon);
    EXPECT_EQ(next.takeLucky(), 6);
}
