#include "sdk/core/PlayTime.h"

#include <algorithm>

#include "sdk/core/KestroFile.h"
#include "sdk/core/KestroTool.h"
#include "sdk/core/KestroUserData.h"

namespace {
constexpr char stopwatch[] = "GameTotalTime";

// The most seconds of play that are counted at once. A longer time means that the device slept while the game
// was open, or that the clock was changed.
constexpr int longestPlay = 36000;

int sinceStart() {
    return std::min(KestroTool::getInstance()->getIntervalTimeForStart(stopwatch), longestPlay);
}
}  // namespace

void startPlayTime() {
    KestroTool::getInstance()->setStartTime(stopwatch);
}

void addPlayTime() {
    const int seconds = sinceStart();
    startPlayTime();
    KestroFile::getInstance()->addGameTotalTimeSec(seconds);
    KestroUserData::getInstance()->addCurPlayGameTimeSec(seconds);
}

int getPlayTime() {
    return KestroFile::getInstance()->getGameTotalTimeSec() + sinceStart();
}
