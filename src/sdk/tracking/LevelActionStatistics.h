#pragma once

#include <cstdint>
#include <string>
#include <vector>

// What happens to a level. Reports and the database contain these numbers. In the database, 0 stands for a
// play that was saved when the game was paused.
enum LEVEL_STATE : int {
    LEVEL_STATE_START = 1,
    LEVEL_STATE_FINISH = 2,
    LEVEL_STATE_FAIL = 3,
    LEVEL_STATE_QUIT = 4,
    LEVEL_STATE_REPLAY = 5,
};

// One play of a level. Times are seconds since 1970 by the device's clock.
struct LevelAction {
    int level_id = 0;
    int level_type = 0;
    int start_time = 0;  // when the play began; also identifies the play
    int end_time = 0;    // 0 while the level runs
    int end_state = 0;   // a `LEVEL_STATE`, or 0 if the play was saved in a pause
    int play_time = 0;   // seconds; 0 while the level runs
};

// Stores every play of a level in the database. If that fails, keeps the play in the player's store for the
// next run. Main thread only.
class LevelActionStatistics {
public:
    static LevelActionStatistics* getInstance();

    // Brings an old table up to date, and stores the plays that earlier runs could not store.
    LevelActionStatistics();
    LevelActionStatistics(const LevelActionStatistics&) = delete;

    void levelActionHandle(int levelType, int level, int state);
    void onPause();  // saves the running play, because the app may be killed

    // ---- Questions to the database. Ranges include both ends.

    // Returns the latest plays, at most `count`, the latest first. Leaves out plays of 20 seconds or less,
    // plays that were saved in a pause, and levels from number 10000 on.
    std::vector<LevelAction> getLastLevelAction(int count) const;
    int getTotalLevelPlayTime(int from, int to) const;  // seconds played in the levels from `from` to `to`
    int getTotalLevelPlayTime() const;
    int getLevelCountInDay() const;    // plays that started today (UTC) and were finished or failed
    int getLevelFinishedDays() const;  // number of days (UTC) with plays that were finished or failed
    int getSessionLevelCount() const;  // plays that started in this session and were finished or failed
    int getTotalLevelOpenNum(int64_t from, int64_t to) const;
    // Returns how many plays were finished, of those that started between `from` and `to`.
    int getTotalLevelFinishNum(int64_t from, int64_t to) const;
    // Returns how many different levels were finished, in plays that started between `from` and `to`.
    int getTotalLevelFinishDistinctNum(int64_t from, int64_t to) const;

    void testRecreateTable();

private:
    void _changeTableToNewStucture();
    void _saveLastGameNoSaveData();
    void _levelStartHandle(int levelType, int level);
    void _levelEndHandle(int level, int state);
    void _insertRecord(const LevelAction& play);

    // The latest play; it still runs while `end_state` is `LEVEL_STATE_START`.
    LevelAction current{.end_state = -1};
};
