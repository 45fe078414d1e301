#pragma once
// What happens in levels: tells the SDK's other parts and reports it to the company.

#include <array>
#include <string>

#include "json11/json11.hpp"
#include "sdk/tracking/LevelActionStatistics.h"

enum REPLAY_STATE : int {};  // carried unchanged

// On the main thread. Texts are the game's records of a level, mostly empty. Times are seconds.
class KestroLevelStatistics {
public:
    using Properties = json11::Json::object;  // more for the analytics event

    static KestroLevelStatistics* getInstance();

    void levelStart_statistics(int levelType, int level);
    void levelFinish_statistics(int levelType, int level, int moves, int score, int star, int value4,
                                int value5, std::string text, const Properties& properties);
    void levelFail_statistics(int levelType, int level, int value4, int value5, std::string text,
                              const Properties& properties);
    void levelQuit_statistics(int levelType, int level, int value4, int value5, std::string text,
                              const Properties& properties);
    void levelReplay_statistics(int levelType, int level, int value4, int value5, std::string text,
                                const Properties& properties);
    void statistics_event_with_level(int levelType, int level);  // a start that is not kept as a play

    void statistics_uploadReplay(int levelType, int level, REPLAY_STATE state, const std::string& text,
                                 const std::array<int, 8>& values);
    int getUpladReplayFirstTime() const;  // midnight of the first report, since 1970

    int getCurEnterLevelTimeSec() const { return curEnterLevelTimeSec; }  // since 1970; -1 between levels

    // Numbers of the game's own that go with each report. Other places are ignored.
    void setLevelGameSpareForIndex(int index, int value);
    void setPlayerGameSpareForIndex(int index, int value);

private:
    struct Event;

    KestroLevelStatistics() = default;

    void _levelInfoEvent(const Event& event);
    void report(const Event& event, int playTime) const;
    json11::Json levelValues(const Event& event, int playTime) const;
    json11::Json playerValues(const Event& event) const;

    std::array<int, 10> levelGameSpareList{};
    std::array<int, 6> playerGameSpareList{};
    int curEnterLevelTimeSec = -1;
};
