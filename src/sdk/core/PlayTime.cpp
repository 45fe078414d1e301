#include "sdk/core/PlayTime.h"

#include <algorithm>

#include "sdk/core/KestroUserData.h"
#include "sdk/core/Parts.h"

namespace {
constexpr char stopwatch[] = "GameTotalTime";

// The most seconds of play that are counted at once. A longer time means that the device slept while the game
// was open, or that the clock was changed.
constexpr int longestPlay = 36000;

int sinceStart() {
    return std::min(tool().getIntervalTimeForStart(stopwatch), longestPlay);
}
}  // namespace

void startPlayTime() {
    tool().setStartTime(stopwatch);
}

void addPlayTime() {
    const int seconds = sinceStart();
    startPlayTime();
    kept().addGameTotalTimeSec(seconds);
    KestroUserData::getInstance()->addCurPlayGameTimeSec(seconds);
}

int getPlayTime() {
    return kept().getGameTotalTimeSec() + sinceStart();
}
