#pragma once
// Every play of a level, in the database.

#include <cstdint>
#include <string>
#include <vector>

// How a level event is told to reports and stored. Stored plays also use 0: saved in a pause.
enum LEVEL_STATE : int {
    LEVEL_STATE_START = 1,
    LEVEL_STATE_FINISH = 2,
    LEVEL_STATE_FAIL = 3,
    LEVEL_STATE_QUIT = 4,
    LEVEL_STATE_REPLAY = 5,
};

// Times are seconds since 1970 of the device's clock.
struct LevelAction {
    int level_id = 0;
    int level_type = 0;
    int start_time = 0;  // names the play
    int end_time = 0;    // this and the play time are 0 while the level runs
    int end_state = 0;   // a `LEVEL_STATE`
    int play_time = 0;   // seconds
};

// On the main thread. Plays that the database did not take wait in the player's store for the next run.
class LevelActionStatistics {
public:
    static LevelActionStatistics* getInstance();

    // An object begins as the next run does: it brings an old table up to date and takes in what waits.
    LevelActionStatistics();
    LevelActionStatistics(const LevelActionStatistics&) = delete;

    void levelActionHandle(int levelType, int level, int state);
    void onPause();  // the app may be killed: keeps the play so far

    // Levels and times are given with both ends. A play counts as ended when it was finished or failed.
    std::vector<LevelAction> getLastLevelAction(int count) const;  // above 20 seconds, latest first
    int getTotalLevelPlayTime(int from, int to) const;             // levels
    int getTotalLevelPlayTime() const;
    int getLevelCountInDay() const;    // ended, and started on this day of UTC
    int getLevelFinishedDays() const;  // days of UTC on which such levels started
    int getSessionLevelCount() const;  // ended, and started in this session
    int getTotalLevelOpenNum(int64_t from, int64_t to) const;
    int getTotalLevelFinishNum(int64_t from, int64_t to) const;  // only finished ones
    int getTotalLevelFinishDistinctNum(int64_t from, int64_t to) const;

    void testRecreateTable();

private:
    void _changeTableToNewStucture();
    void _saveLastGameNoSaveData();
    void _levelStartHandle(int levelType, int level);
    void _levelEndHandle(int level, int state);
    void _insertRecord(const LevelAction& play);

    LevelAction current{.end_state = -1};  // runs while its state is `LEVEL_STATE_START`
};
