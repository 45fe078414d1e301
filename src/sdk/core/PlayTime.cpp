#include "sdk/core/PlayTime.h"

#include <algorithm>

#include "sdk/core/KestroFile.h"
#include "sdk/core/KestroTool.h"
#include "sdk/core/KestroUserData.h"

namespace {
constexpr char stopwatch[] = "GameTotalTime";
constexpr int longestPlay = 36000;  // more is a device that slept with the game in front
}  // namespace

void startPlayTime() {
    KestroTool::getInstance()->setStartTime(stopwatch);
}

void addPlayTime() {
    const int seconds = std::min(KestroTool::getInstance()->getIntervalTimeForStart(stopwatch), longestPlay);
    KestroFile::getInstance()->addGameTotalTimeSec(seconds);
    KestroUserData::getInstance()->addCurPlayGameTimeSec(seconds);
}
