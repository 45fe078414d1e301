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
    // Below 0 when the clock was set back.
    const int seconds =
        std::clamp(KestroTool::getInstance()->getIntervalTimeForStart(stopwatch), 0, longestPlay);
    KestroFile::getInstance()->addGameTotalTimeSec(seconds);
    KestroUserData::getInstance()->addCurPlayGameTimeSec(seconds);
}
