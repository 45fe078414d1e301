/*
 * Checks a player's score record by playing games on chosen dates and then creating the record
 * again under the same key, which shows what was stored and what lived in memory alone. Placements
 * and level ends feed the data object, and the clock decides the day they count for. Later tests
 * read and change the same record as named texts, and check a separate list of values per wave.
 */
#include "Classes/dealing/DataForSolution2.h"

#include <gtest/gtest.h>

#include <ctime>

#include "Classes/dealing/BSSDataCtrl.h"
#include "Classes/dealing/DataForSolution.h"
#include "engine/base/Clock.h"
#include "engine/files/UserStore.h"

namespace {

const std::string key = "player_test";

// Noon of a day in March 2024.
void playOn(int day) {
    // tm_year counts from 1900 and tm_mon from 0, so 124 and 2 give March 2024; -1 leaves daylight
    // saving to mktime.
    std::tm date{};
    date.tm_year = 124;
    date.tm_mon = 2;
    date.tm_mday = day;
    date.tm_hour = 12;
    date.tm_isdst = -1;
    const auto seconds = static_cast<double>(std::mktime(&date));
    engine::Clock::setSource([seconds] { return seconds; });
}

class Player : public testing::Test {
protected:
    Player() {
        // The store outlives a test, so the old record must go before create() can read it.
        engine::UserStore::getInstance()->remove(key);
        data = DataForSolution2::create(key);
    }
    // Without this, later tests in the process would still be on the last date played.
    ~Player() override { engine::Clock::setSource({}); }

    void score(int points) {
        sGameInfo info;
        info.score = points;
        data->dealPutShape(info);
    }
    void play(int points) {
        score(points);
        data->onLevelEnd();
    }
    const sStatInfo& stats() const { return data->getStatInfo(); }

    std::unique_ptr<DataForSolution2> data;
};

}  // namespace

TEST_F(Player, SevenDatesAndTheBestOfThemAreKept) {
    for (int day = 1; day <= 8; ++day) {
        playOn(day);
        play(day == 1 ? 900 : 10 * day);
        // This game stays unfinished: 5 is below the day's best, and without onLevelEnd the
        // session count stays at 1.
        score(5);
    }
    EXPECT_EQ(stats().todayID, 20240308);
    EXPECT_EQ(stats().todaySessions, 1);
    EXPECT_EQ(stats().bestScoreToday, 80);
    EXPECT_EQ(stats().weekBestScores.size(), 7);
    EXPECT_EQ(stats().weekBestScores.begin()->first, 20240302);
    // Day 1 has dropped out of the seven dates, yet its 900 stays the week's best until the record
    // is read again, when the best of the kept dates, 80, takes over.
    EXPECT_EQ(stats().weekBest, 900);

    data = DataForSolution2::create(key);
    EXPECT_EQ(stats().todayID, 20240308);
    EXPECT_EQ(stats().todaySessions, 1);
    EXPECT_EQ(stats().bestScoreToday, 80);
    EXPECT_EQ(stats().weekBestScores.size(), 7);
    EXPECT_EQ(stats().weekBest, 80);

    playOn(9);
    score(0);  // stored although it is no best score
    data = DataForSolution2::create(key);
    EXPECT_EQ(stats().todayID, 20240309);
    EXPECT_EQ(stats().todaySessions, 0);
}

TEST_F(Player, TheLastScoresAreKept) {
    EXPECT_EQ(data->get10ScoreAverage(), 0);
    for (int game = 1; game <= 11; ++game) play(game);
    EXPECT_EQ(stats().historyScoresStack, std::vector({2, 3, 4, 5, 6, 7, 8, 9, 10, 11}));
    EXPECT_EQ(stats().recentScores, std::vector({11, 10, 9, 8, 7}));
    // 2 to 11 add up to 65, and the average of 6.5 is cut to 6.
    EXPECT_EQ(data->get10ScoreAverage(), 6);
    data->setFront5Score(15);

    data = DataForSolution2::create(key);
    EXPECT_EQ(stats().historyScoresStack.size(), 10);
    // The five newest scores are not restored, unlike the ten of the history.
    EXPECT_TRUE(stats().recentScores.empty());
    EXPECT_EQ(data->getFront5Score(), 15);
}

TEST_F(Player, APlacementEmptiesItsSlotAndKeepsTheBoardBefore) {
    sGameInfo info;
    info.board = {{1}};
    info.slotShapeIds = {7, 8, 9};
    data->onLevelBegin(info);
    info.board = {{2}};
    info.placedSlot = 1;
    data->dealPutShape(info);
    EXPECT_EQ(data->getGameStrategyInfo().lastBoard, BoardGrid{{1}});
    // Slots count from 0, so 3 names none of the three and empties nothing; the -1 below comes
    // from the placement in slot 1.
    info.placedSlot = 3;
    data->dealPutShape(info);
    EXPECT_EQ(data->getGameStrategyInfo().dealtShapeIds, std::vector({7, -1, 9}));
}

// ---- The same record as texts

TEST_F(Player, TreesReadTheRecordAsTexts) {
    playOn(1);
    play(300);
    data->setFront5Score(15);
    const auto texts = DataForSolution::create(key);
    const auto text = [&](const std::string& name) { return texts->getZintraVar()->at("P-" + name); };
    EXPECT_EQ(text("今天局数"), "1");
    EXPECT_EQ(text("今天最高分"), "300");
    EXPECT_EQ(text("分数"), "0");
    EXPECT_EQ(text(""), "20240301");
    EXPECT_NE(texts->dumpStr().find("前5关总分\t = 15\n"), std::string::npos);

    for (int i = 0; i < 3; ++i) texts->trigger(ZintraVarType::GamesOfRun, 0);
    EXPECT_EQ(text("本次局数"), "3");
    texts->trigger(ZintraVarType::BestToday, 200);
    EXPECT_EQ(text("今天最高分"), "300");
    texts->trigger(ZintraVarType::BestToday, 400);
    EXPECT_EQ(text("7天最高分"), "400");
    for (const int score : {10, 20}) texts->trigger(ZintraVarType::LastScore, score);
    EXPECT_EQ(text("本次上1局分数"), "20");
    // The rollback takes 20 out of the texts, while the stored history keeps it, as the end of
    // this test shows.
    texts->rollbackLastScore();
    EXPECT_EQ(text("本次上1局分数"), "10");
    EXPECT_EQ(text("本次上2局分数"), "0");

    playOn(2);
    texts->trigger(ZintraVarType::Today, 0);
    EXPECT_EQ(text("今天最高分"), "0");
    data = DataForSolution2::create(key);
    EXPECT_EQ(stats().todayID, 20240302);
    EXPECT_EQ(stats().historyScoresStack, std::vector({300, 10, 20}));
    EXPECT_EQ(data->getFront5Score(), 15);
}

TEST(BSSDataCtrl, KeepsTheChaosOfEachWaveOfOneGame) {
    BSSDataCtrl& waves = *BSSDataCtrl::getInstance();
    waves.lastWave = 7;
    waves.chaosPerWave = {1};
    // Wave 0 discards the {1} left from before, and the repeated wave 2 adds no second entry.
    for (const int wave : {0, 1, 2, 2, 3}) waves.updateEveryWave({{"波数", wave}, {"混乱度", 70 + wave}});
    const std::vector expected{70, 71, 72, 73};
    EXPECT_EQ(waves.chaosPerWave, expected);
    waves.toBackground();
    waves.chaosPerWave = {1};
    waves.readData();
    EXPECT_EQ(waves.chaosPerWave, expected);
    EXPECT_EQ(waves.lastWave, 3);
}
