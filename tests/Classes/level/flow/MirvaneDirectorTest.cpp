/*
 * Follows which journey and level a player is in while time passes, levels are finished and the
 * game is started again. The fixture writes small level lists into a searched folder and makes the
 * clock read a variable, so a test turns time by changing it. A further director opened on the
 * same store stands for a restart: it can only know what an earlier one has written there. The
 * last test collects the reports and ads that the same events lead to.
 */
#include "Classes/level/flow/MirvaneDirector.h"

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/files/UserStore.h"
#include "json11/parseOrNull.h"
#include "sdk/game/GameAds.h"
#include "support/SearchedFolder.h"
#include "ui/compo/CompoEvent.h"
#include "ui/core/QjLog.h"

using json11::Json;

namespace {

constexpr char storeKey[] = "2023_12_07_MirvaneDirectorData";
constexpr double minute = 60, day = 24 * 60 * minute;

// Three journeys of 3, 10 and 150 levels, and a clock to turn.
class Journeys : public testing::Test {
protected:
    Journeys() {
        engine::UserStore::getInstance()->remove(storeKey);
        engine::Clock::setSource([this] { return now; });
        // The first pair gives the element type for the whole list; the other two are only braces
        // and could not be deduced alone.
        for (const auto& [name, count] : {std::pair("a", 3), {"b", 10}, {"c", 150}}) {
            Json::array levels;
            // The names tell list and level, so an expected b7.json would be level 7 of the second
            // journey.
            for (int i = 1; i <= count; ++i) levels.emplace_back(name + std::to_string(i) + ".json");
            write(name + std::string(".json"),
                  Json::object{{"关卡列表", levels}, {"数据ID", name + std::string("_id")}});
        }
        // No folder "levels" is written: the tests expect the first list to be found as a.json all
        // the same.
        write("themes.json", Json::object{{"关卡主题", Json::array{"levels/a.json", "b.json", "c.json"}}});
    }
    // The clock's source reads a member of this object and must not outlive it.
    ~Journeys() override { engine::Clock::setSource(nullptr); }

    void write(const std::string& name, const Json& content) const { folder.write(name, content.dump()); }
    static std::shared_ptr<MirvaneDirector> open(const std::string& themes = "themes.json") {
        auto director = MirvaneDirector::create();
        director->setThemeFile(themes);
        // This list is only played if the theme file yields none, as a later test shows with a
        // missing one.
        director->setConfigFile("b.json", false);
        director->setGroup(29);
        return director;
    }
    static Json stored() { return json11::parseOrNull(engine::UserStore::getInstance()->getText(storeKey)); }
    // Seconds are dropped, and a journey that has just begun reads 6D 23H 59M, not 7D 0H 0M.
    static std::string left(const LibTime& span) {
        return std::to_string(span.day) + "D " + std::to_string(span.hour) + "H " +
               std::to_string(span.minute) + "M";
    }

    const SearchedFolder folder;
    // In seconds. The source reads it at each call, so a change counts at once.
    double now = 1.7e9;
};

}  // namespace

TEST_F(Journeys, ANewPlayerBeginsTheFirstOne) {
    const auto director = open();
    EXPECT_EQ(director->getNowLevelID(), 1);
    EXPECT_EQ(director->getNowLevelFile(), "a1.json");
    EXPECT_EQ(director->getRootFile(), "a.json");
    EXPECT_EQ(director->getLevelCount(), 3);
    EXPECT_EQ(left(director->getDeltaBy7()), "6D 23H 59M");
    // Asking was enough to store the level and the number of the journey, both counted from 1.
    EXPECT_EQ(stored()["a_id"]["_levelID"], Json(1));
    EXPECT_EQ(stored()["uiData"]["_levelListID"], Json(1));
    EXPECT_TRUE(stored()["_IDToReplay"].is_array());
}

TEST_F(Journeys, ProgressIsThereAtTheNextStart) {
    auto director = open();
    director->onEvent_blockFinish(1, 0, 0);
    // Each call adds a try and returns the new sum, while getReplayCount only reads it.
    EXPECT_EQ(director->triggerReplayCount(2), 1);
    EXPECT_EQ(director->triggerReplayCount(2), 2);
    director->_clickEnterListTask = true;
    director->setConfigFile("b.json", false);  // the player was in the classic game
    CompoEvent::applicationDidEnterBackground();

    director = open();
    EXPECT_EQ(director->getNowLevelFile(), "a2.json");
    EXPECT_EQ(director->getReplayCount(2), 2);
    EXPECT_TRUE(director->_clickEnterListTask);
    EXPECT_FALSE(director->_clickSetTask);
    EXPECT_FALSE(director->isFirstFinish());

    director->onEvent_blockFinish(2, 0, 0);
    EXPECT_FALSE(director->isAllFinish());
    director->onEvent_blockFinish(3, 0, 0);
    director = open();
    EXPECT_TRUE(director->isAllFinish() && director->isFirstFinish());
    // One past the last level means that all are finished: 4 of 3. The file stays that of level 3,
    // so there is still something to play.
    EXPECT_EQ(director->getNowLevelID(), 4);
    EXPECT_EQ(director->getNowLevelFile(), "a3.json") << "the last one again";
    EXPECT_EQ(director->triggerReplayCount(4), 1);
    // The first finish stays true over restarts until this call. No trip to the background
    // follows, so the call has to store it by itself.
    director->setFirstFinish();
    EXPECT_FALSE(open()->isFirstFinish());
}

TEST_F(Journeys, EverySevenDaysBringTheNextOne) {
    const auto director = open();
    director->onEvent_blockFinish(1, 0, 0);
    director->triggerReplayCount(2);
    // Two minutes are left, which read as 1M in the same way as seven full days read 6D 23H 59M.
    now += 7 * day - 2 * minute;
    EXPECT_EQ(director->getNowLevelFile(), "a2.json");
    EXPECT_EQ(left(director->getDeltaBy7()), "0D 0H 1M");

    // A level on the board when the time is up still counts for its journey.
    director->onEvent_blockStart(2);
    now += 2 * minute;
    EXPECT_EQ(director->getNowLevelID(), 1);
    EXPECT_EQ(director->getRootFile(), "b.json");
    EXPECT_EQ(director->getReplayCount(2), 0);
    EXPECT_EQ(left(director->getDeltaBy7()), "6D 23H 59M");
    EXPECT_EQ(director->triggerReplayCount(2), 0);
    // This level was started in a.json, so its finish moves that journey to level 3 and leaves
    // b.json at level 1.
    director->onEvent_blockFinish(2, 0, 0);
    EXPECT_EQ(director->getNowLevelID(), 1);

    // One day into b.json, which began on day 7. The restart must not begin its seven days again.
    now += day;
    const auto restarted = open();
    EXPECT_EQ(restarted->getRootFile(), "b.json");
    EXPECT_EQ(left(restarted->getDeltaBy7()), "5D 23H 59M");

    std::string lists;
    for (int period = 0; period < 3; ++period) {
        now += 7 * day;
        director->getNowLevelID();
        lists += director->getRootFile() + " ";
    }
    EXPECT_EQ(lists, "c.json a.json b.json ");
    // Two weeks without a look at the director move it on by one journey only, from b.json to
    // c.json. Its seven days count from that look, so a.json begins exactly a week later.
    now += 14 * day;
    EXPECT_EQ(director->getNowLevelID(), 1);
    EXPECT_EQ(director->getLevelCount(), 100) << "longer lists are cut";
    now += 7 * day;
    EXPECT_EQ(director->getNowLevelID(), 3) << "goes on where the player was";
    EXPECT_EQ(left(director->getDeltaBy7()), "6D 23H 59M");
    EXPECT_EQ(open()->getRootFile(), "a.json");
}

TEST_F(Journeys, WhoHasFinishedOneHearsWhenThereAreLevelsAgain) {
    // Level 4 of 3 means that a.json is finished. In b.json level 10 is still to be played, so the
    // wait is 6 days and 23 hours, or 167 hours; with 11 it is finished too and a further week of
    // 168 is added. The third list is cut to 100 levels, so 101 leaves nothing to wait for.
    const struct {
        int levelOfB, levelOfC;
        std::optional<int> hours;
    } cases[] = {{0, 0, 167}, {10, 0, 167}, {11, 0, 167 + 168}, {11, 101, {}}};
    for (const auto& [levelOfB, levelOfC, hours] : cases) {
        const Json progress = Json::object{{"a_id", Json::object{{"_levelID", 4}}},
                                           {"b_id", Json::object{{"_levelID", levelOfB}}},
                                           {"c_id", Json::object{{"_levelID", levelOfC}}}};
        engine::UserStore::getInstance()->setText(storeKey, progress.dump());
        EXPECT_EQ(open()->getHoursToNextLevels(), hours) << levelOfB << " " << levelOfC;
    }
}

TEST_F(Journeys, AClockThatWasAheadKeepsNoJourneyForLonger) {
    const auto director = open();
    // The journey now begins 300 days in the future. Its start is moved to the present, so the
    // next one is due after 7 days and not after 307.
    now -= 300 * day;
    EXPECT_EQ(left(director->getDeltaBy7()), "6D 23H 59M");
    now += 7 * day;
    director->getNowLevelID();
    EXPECT_EQ(director->getRootFile(), "b.json");
}

TEST_F(Journeys, AClockThatWasAheadTakesNoneAway) {
    open()->onEvent_blockFinish(1, 0, 0);
    for (const char* const next : {"b.json", "c.json"}) {
        // b.json begins on day 9 and c.json on day 18, each when it is first asked for. Finishing
        // level 4 takes b.json straight to level 5.
        now += 9 * day;
        const auto director = open();
        director->getNowLevelID();
        EXPECT_EQ(director->getRootFile(), next);
        director->onEvent_blockFinish(4, 0, 0);
    }
    // Back on day 1. a.json began on day 0, so it is current again with six days left and its own
    // level 2.
    now -= 17 * day;
    const auto director = open();
    EXPECT_EQ(director->getNowLevelID(), 2);
    EXPECT_EQ(director->getRootFile(), "a.json");
    EXPECT_EQ(left(director->getDeltaBy7()), "5D 23H 59M");

    // What was played too early is there when its time has come.
    now += 6 * day;
    EXPECT_EQ(director->getNowLevelID(), 5);
    EXPECT_EQ(director->getRootFile(), "b.json");
    EXPECT_EQ(left(director->getDeltaBy7()), "6D 23H 59M");
    // b.json has only just begun, so the clock is now six hours before its start. So small a step
    // must not bring a.json back.
    now -= day / 4;  // further west
    EXPECT_EQ(director->getNowLevelID(), 5);
}

TEST_F(Journeys, AClockThatIsBehindEndsNone) {
    open();
    now += 38 * day;
    auto director = open();
    director->getNowLevelID();
    now -= 30 * day;  // it was ahead
    director->getNowLevelID();
    CompoEvent::applicationDidEnterBackground();
    // b.json was moved to day 8 when the clock was set back. On day 9 six days of it are left.
    const double right = now + day;
    // So early a time shows a full week, but going to the background now must not overwrite the
    // start on day 8.
    now = day;  // the battery was empty
    director = open();
    EXPECT_EQ(left(director->getDeltaBy7()), "6D 23H 59M");
    CompoEvent::applicationDidEnterBackground();
    now = right;
    EXPECT_EQ(left(open()->getDeltaBy7()), "5D 23H 59M");
    EXPECT_EQ(open()->getRootFile(), "b.json");
}

TEST_F(Journeys, WithoutThemesTheGivenListIsPlayed) {
    const auto director = open("missing.json");
    EXPECT_EQ(director->getNowLevelFile(), "b1.json");
    // Without themes there is no next journey, so the week passes and nothing changes.
    now += 8 * day;
    EXPECT_EQ(director->getNowLevelID(), 1);
    EXPECT_EQ(director->getNowLevelFile(), "b1.json");

    director->setConfigFile("missing.json", true);
    EXPECT_EQ(director->getNowLevelFile(), "");
    EXPECT_EQ(director->triggerReplayCount(1), 1) << "from the longer list";
}

TEST_F(Journeys, LevelMakersPlayAFileOfTheList) {
    const auto director = open();
    // Only the file name is looked up in the current list: b1.json is not in a.json, and the level
    // stays as it was. x/a3.json is found as level 3 and keeps its folder for loading.
    EXPECT_FALSE(director->setLevelFileForEditor("x/b1.json"));
    EXPECT_EQ(director->getNowLevelFileForEditor(), "a1.json");
    EXPECT_TRUE(director->setLevelFileForEditor("x/a3.json"));
    EXPECT_EQ(director->getNowLevelID(), 3);
    EXPECT_EQ(director->getNowLevelFile(), "x/a3.json");
    EXPECT_EQ(director->getNowLevelFileForEditor(), "a3.json");

    director->setThemeFile("");
    director->setConfigFile(folder.path + "b.json", true);
    EXPECT_EQ(director->getRootFile(), "b.json");
    EXPECT_EQ(director->getLevelCount(), 10);
}

TEST_F(Journeys, LevelsAreReportedAndBringAds) {
    std::string told;
    g_log.setEnable(true);
    g_log.fieldsSink = [&](const std::string&, const std::string& event, const QjLog::Fields& fields) {
        told += event + " " + fields.at("type") + " " + fields.at("level") + "\n";
    };
    const auto showInterstitial = PageAds::current().showInterstitial;
    PageAds::current().showInterstitial = [&](const std::string& page, const auto& ended) {
        told += page + "\n";
        // Answers at once, so that no test step has to wait for an ad to close.
        ended(false);
    };

    const auto director = open();
    director->onEvent_blockStart(1);
    now += 7 * day;
    director->getNowLevelID();  // begins the next journey, to which the level on the board does not belong
    director->onEvent_blockQuit(2);
    director->onEvent_blockReplay(2);
    director->onEvent_blockFail(3);
    director->onAD_blockFail();
    director->onEvent_blockStart(1);
    director->onEvent_blockFinish(1, 0, 0);
    director->onAD_blockSuccess();
    for (int i = 0; i < 4; ++i, director->getNowLevelID()) now += 7 * day;
    director->onEvent_blockStart(7);
    // The levels follow -20000 + 100 * (journey - 1) + level: level 1 of the second journey gives
    // -19899, level 7 of the third -19793. As lists are cut to 100 levels, no two share a number.
    // Quit, replay and fail still carry the first journey, until a level is started in the second.
    EXPECT_EQ(told,
              "onEvent_startLevel 29 -19999\n"
              "onEvent_quitLevel 29 -19998\n"
              "onEvent_replayLevel 29 -19998\n"
              "onEvent_failLevel 29 -19997\n"
              "Block3dLevelFail\n"
              "onEvent_startLevel 29 -19899\n"
              "onEvent_finishLevel 29 -19899\n"
              "Block3dLevelSuccess\n"
              "onEvent_startLevel 29 -19793\n");

    // Hook and sink refer to the local text and have to go before it does. A failed EXPECT does
    // not end the test, so this is reached.
    PageAds::current().showInterstitial = showInterstitial;
    g_log.setEnable(false);
    g_log.fieldsSink = nullptr;
}
