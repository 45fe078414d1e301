/*
 * Plays levels by the clock and compares the rows that LevelActionStatistics leaves in the
 * level_action table. The fixture drops the table first, so a test can put an old one in place
 * before it makes its statistics object. Making one takes over old rows as well as plays that wait
 * in the user store because the table refused them. A new object therefore stands for the next run
 * of the game.
 */
#include "sdk/tracking/LevelActionStatistics.h"

#include "engine/services/Log.h"
#include "sdk/tracking/TrackingTest.h"

class LevelActionStatisticsTest : public TrackingTest {
protected:
    LevelActionStatisticsTest() {
        db.deleteTable("DROP TABLE IF EXISTS level_action;", "");
        store.remove(waitingKey);
    }
    ~LevelActionStatisticsTest() override { LevelActionStatistics().testRecreateTable(); }

    void play(LevelActionStatistics& statistics, int level, int seconds, int state) {
        statistics.levelActionHandle(3, level, LEVEL_STATE_START);
        clock.now += seconds;
        statistics.levelActionHandle(3, level, state);
        // Gives the next play a later start_time, by which plays() sorts.
        clock.now += 1;
    }

    // As in "12:2:95", oldest first: level, state and seconds.
    std::string plays() {
        std::string list;
        // Runs once for each row; returning 0 lets the query go on to the next.
        const auto add = [](void* text, int, char** values, char**) {
            *static_cast<std::string*>(text) +=
                std::string(values[3]) + ":" + values[4] + ":" + values[5] + " ";
            return 0;
        };
        db.getDataInfo("SELECT * FROM level_action ORDER BY start_time;", add, &list);
        return list;
    }

    static constexpr char waitingKey[] = "LevelActionStatistics_Temp_LevelAction_Data";
    SQLiteManager& db = *SQLiteManager::getInstance();
};

TEST_F(LevelActionStatisticsTest, KeepsPlaysOfLevels) {
    LevelActionStatistics statistics;
    EXPECT_EQ(statistics.getTotalLevelPlayTime(), 0);
    statistics.levelActionHandle(3, 12, LEVEL_STATE_FINISH);  // not started
    play(statistics, 0, 30, LEVEL_STATE_FINISH);
    play(statistics, 12, 95, LEVEL_STATE_FINISH);
    play(statistics, 12, 20, LEVEL_STATE_FAIL);
    play(statistics, 13, 40, LEVEL_STATE_QUIT);
    // Not ended before the next level starts, so its row stays at state 1 with 0 seconds.
    statistics.levelActionHandle(3, 14, LEVEL_STATE_START);
    clock.now += secondsADay;
    play(statistics, 12, 60, LEVEL_STATE_FINISH);
    statistics.levelActionHandle(3, 15, LEVEL_STATE_START);
    clock.now -= 10;  // set back
    // The end goes to level 15, which is running, although 16 is named. Ten seconds backwards
    // count as 0.
    statistics.levelActionHandle(3, 16, LEVEL_STATE_REPLAY);
    EXPECT_EQ(plays(), "12:2:95 12:3:20 13:4:40 14:1:0 12:2:60 15:5:0 ");

    // Newest first. 15:5:0 and 14:1:0 are passed over, which leaves 12 with its 60 seconds and
    // then 13.
    const std::vector<LevelAction> last = statistics.getLastLevelAction(2);
    ASSERT_EQ(last.size(), 2u);
    EXPECT_EQ(last[0].play_time, 60);
    EXPECT_EQ(last[0].level_type, 3);
    EXPECT_EQ(last[1].level_id, 13);
    // 95 + 20 + 60 seconds; the 40 of level 13 make the total 215.
    EXPECT_EQ(statistics.getTotalLevelPlayTime(12, 12), 175);
    EXPECT_EQ(statistics.getTotalLevelPlayTime(), 215);
    EXPECT_EQ(statistics.getLevelCountInDay(), 1);
    EXPECT_EQ(statistics.getLevelFinishedDays(), 2);
    // Up to then 12 was opened twice and 13 and 14 once each; the last two openings come later.
    // The bounds below are int64_t because twice noon, 3400099200, does not fit an int.
    EXPECT_EQ(statistics.getTotalLevelOpenNum(0, noon + secondsADay), 4);
    EXPECT_EQ(statistics.getTotalLevelFinishNum(0, 2 * int64_t{noon}), 2);
    EXPECT_EQ(statistics.getTotalLevelFinishDistinctNum(0, 2 * int64_t{noon}), 1);
}

TEST_F(LevelActionStatisticsTest, TakesOverTheLatestPlaysOfAnOldTable) {
    db.createTable(
        "CREATE TABLE level_action (start_time INTEGER PRIMARY KEY, end_time INTEGER, level_id TEXT, "
        "end_state INTEGER, play_time INTEGER);",
        "");
    for (int i = 1; i <= 12; ++i) {
        // Old rows hold type and level in one text, as in "3_7". Row 11 gets state 0 and is
        // dropped. Of the other eleven the latest ten are kept, so row 1 goes too.
        db.insertData(
            engine::format("INSERT INTO level_action VALUES (%d, 99, '3_%d', %d, 40);", i, i, i % 11));
    }
    LevelActionStatistics statistics;
    EXPECT_EQ(plays(), "2:2:40 3:3:40 4:4:40 5:5:40 6:6:40 7:7:40 8:8:40 9:9:40 10:10:40 12:1:40 ");
    EXPECT_EQ(statistics.getLastLevelAction(1)[0].level_type, 3);
}

// The process may be killed behind a pause, and the database may be full.
TEST_F(LevelActionStatisticsTest, KeepsPlaysForTheNextRunWhenTheyCannotBeStored) {
    const char* const refuse =
        "CREATE TRIGGER refuse BEFORE INSERT ON level_action BEGIN SELECT RAISE(ABORT, 'full'); END;";
    {
        LevelActionStatistics statistics;
        statistics.levelActionHandle(3, 11, LEVEL_STATE_START);
        statistics.onPause();
        clock.now += 1;
        statistics.levelActionHandle(3, 12, LEVEL_STATE_START);
        // Level 12 was written at its start, before inserts began to fail, so its row stays at
        // 12:1:0 until its end can be stored.
        db.updateData(refuse);
        clock.now += 50;
        statistics.levelActionHandle(3, 12, LEVEL_STATE_FINISH);
        clock.now += 1;
        play(statistics, 13, 20, LEVEL_STATE_FAIL);
    }
    {
        // A run that cannot store the waiting plays either must not lose them; the one after it
        // stores them and empties the list.
        LevelActionStatistics stillFull;
        EXPECT_EQ(plays(), "11:1:0 12:1:0 ");
    }
    db.updateData("DROP TRIGGER refuse;");
    LevelActionStatistics next;
    EXPECT_EQ(plays(), "11:1:0 12:2:50 13:3:20 ");
    EXPECT_EQ(store.getText(waitingKey), "[]");

    // Waiting plays may also have type and level in one text. The start_time of 5 puts this one
    // first.
    store.setText(waitingKey, R"([{"start_time": 5, "level_id": "3_25", "end_state": 2, "play_time": 40}])");
    LevelActionStatistics withOldForm;
    EXPECT_EQ(plays(), "25:2:40 11:1:0 12:2:50 13:3:20 ");
}
