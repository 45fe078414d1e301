#include "sdk/core/PlayTime.h"

#include <algorithm>

#include "sdk/core/KestroFile.h"
#include "sdk/core/KestroTool.h"
#include "sdk/core/KestroUserData.h"

namespace {
constexpr char stopwatch[] = "GameTotalTime";

// More is a device that slept with the game in front, or a clock put right.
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
