#pragma once

#include <array>
#include <string>

#include "json11/json11.hpp"
#include "sdk/core/KestroUserData.h"
#include "sdk/tracking/LevelActionStatistics.h"

enum REPLAY_STATE : int {};  // a value of the game, reported unchanged

// Tells the SDK's other parts what happens in levels, and reports it to the company. In all functions `text`
// is the game's record of the level, which is usually empty, and `properties` go with the analytics event.
// Times are seconds since 1970. Main thread only.
class KestroLevelStatistics {
public:
    using Properties = json11::Json::object;

    static KestroLevelStatistics* getInstance();

    void levelStart_statistics(int levelType, int level);
    void levelFinish_statistics(int levelType, int level, int moves, int score, int star, int curLevelSkill,
                                int skillLv, std::string text, const Properties& properties);
    void levelFail_statistics(int levelType, int level, int curLevelSkill, int skillLv, std::string text,
                              const Properties& properties);
    void levelQuit_statistics(int levelType, int level, int curLevelSkill, int skillLv, std::string text,
                              const Properties& properties);
    void levelReplay_statistics(int levelType, int level, int curLevelSkill, int skillLv, std::string text,
                                const Properties& properties);
    // Reports the start of a level, but does not store a play in the database.
    void statistics_event_with_level(int levelType, int level);
    // Stores the start or the end of a level in the database, without a report.
    void _levelAction_statistics(int levelType, int level, LEVEL_STATE state);

    // ---- The player's behaviour and times. The functions that report a level call `levelStart` and
    // `levelEnd` themselves.

    void levelStart(int level);
    void levelEnd(int level, int gameState);  // `gameState`: 1 finished, 2 failed, 3 given up
    void levelShootStart();
    void levelShootEnd();

    // ---- Logs of whole games.

    // Reports the log of a whole game. Only the game knows the meaning of `values`.
    void statistics_uploadReplay(int levelType, int level, REPLAY_STATE state, const std::string& text,
                                 const std::array<int, 8>& values);
    // Returns the start of the day on which the game first reported a level, in seconds since 1970.
    int getUpladReplayFirstTime() const;

    // Returns when the running level began; -1 between levels.
    int getCurEnterLevelTimeSec() const { return KestroUserData::getInstance()->getCurEnterLevelTimeSec(); }
    void setCurEnterLevelTimeSec(int seconds) {
        KestroUserData::getInstance()->setCurEnterLevelTimeSec(seconds);
    }

    // Sets a number that the game may use as it likes. Reports send it with the values of the level. `index`
    // is 0 to 9; any other is ignored.
    void setLevelGameSpareForIndex(int index, int value);
    // Sets a number that the game may use as it likes. Reports send it with the values of the player. `index`
    // is 0 to 5; any other is ignored.
    void setPlayerGameSpareForIndex(int index, int value);
    const int* getLevelGameSpareList() const { return levelGameSpareList.data(); }
    const int* getPlayerGameSpareList() const { return playerGameSpareList.data(); }

private:
    struct Event {
        int levelType;
        int level;
        LEVEL_STATE state;
        std::array<int, 5> values;
        std::string text;
        const Properties& properties;
    };

    KestroLevelStatistics() = default;

    void record(const Event& event);
    void _levelInfoEvent(const Event& event);
    void countLevel(const Event& event);
    int tellTime(const Event& event);
    void report(const Event& event, int playTime) const;
    json11::Json::array levelValues(const Event& event, int playTime) const;
    json11::Json::array playerValues(const Event& event) const;

    std::array<int, 10> levelGameSpareList{};
    std::array<int, 6> playerGameSpareList{};
};
