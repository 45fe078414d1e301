// The part of KestroLevelStatistics that notes the player's behaviour and times, from the start of a level to
// its end.

#include "engine/services/Log.h"
#include "sdk/analytics/UserBehaviorData.h"
#include "sdk/core/KestroUserData.h"
#include "sdk/core/Parts.h"
#include "sdk/core/PlayTime.h"
#include "sdk/tracking/AdNotices.h"
#include "sdk/tracking/KestroLevelStatistics.h"

namespace {

// Names of stopwatches.
constexpr char levelTime[] = "LevelTotalTime";
// Measured in milliseconds, while `levelTime` is read in seconds. Started by `levelShootStart` and
// read by `shotText`.
constexpr char shotTime[] = "CurShootTime";

UserBehaviorData& behavior() {
    return *UserBehaviorData::getInstance();
}

// Returns the values of the latest shot as a text, which becomes an entry in the list of all shots of the
// level.
std::string shotText() {
    const UserBehaviorData& shot = behavior();
    std::string moves = shot.getCurMoveTimeMsecString();
    // Calling `pop_back` on an empty string is undefined, hence the check for a shot without
    // moves.
    if (!moves.empty()) moves.pop_back();
    const engine::Vec2 min = shot.getCurAreaMinVec2(), max = shot.getCurAreaMaxVec2();
    // Each entry but the first begins with a comma, so entries can simply be joined. Shot 2 after
    // 640 ms, with moves M and an area from (10, 30) to (50, 70), begins with
    // ",2,640,M@10,30,50,70", followed by the five counters.
    return engine::format("%s%d,%d,%s@%d,%d,%d,%d,%d,%d,%d,%d,%d", shot.getCurShootStepNum() == 1 ? "" : ",",
                          shot.getCurShootStepNum(), tool().getIntervalTimeMsecForStart(shotTime),
                          moves.c_str(), static_cast<int>(min.x), static_cast<int>(min.y),
                          static_cast<int>(max.x), static_cast<int>(max.y), shot.getCurClickSwapNum(),
                          shot.getCurShootCollisionNum(), shot.getCurShootExplodeNum(),
                          shot.getCurShootDropNum(), shot.getCurContinueShootNum());
}

}  // namespace

void KestroLevelStatistics::levelStart(int level) {
    tool().setStartTime(levelTime);
    kept().addPlayNumForLevel(level);
    days().onLeverStartOrEnd();
    // `levelShootStart` raises the number before the shot, so the first shot gets 1, on which the
    // comma in `shotText` depends.
    behavior().resetCurShootStepNum();
    behavior().setCurLevelStar(0);
    behavior().setCurGameState(0);
    behavior().resetCurAreaVer2();
    behavior().sendPlayLevelInfo();
}

void KestroLevelStatistics::levelEnd(int level, int gameState) {
    AdNotices::current().levelEnds(level);
    // Read once, so that the total and the time of this level grow by the same value. Needs the
    // stopwatch started in `levelStart`.
    const int seconds = tool().getIntervalTimeForStart(levelTime);
    kept().addLevelTotalTimeSec(seconds);
    behavior().setCurPlayLevelTimeSec(seconds);
    behavior().setCurGameState(gameState);
    behavior().sendPlayLevelInfo();
    addPlayTime();
    behavior().sendUserInfo();
    behavior().sendGameOutInfo(false);
    days().onLeverStartOrEnd();
}

// Clears the counters of the shot before, so that `shotText` describes one shot only. The area is
// not cleared here but in `levelStart` and `levelShootEnd`.
void KestroLevelStatistics::levelShootStart() {
    behavior().addCurShootStepNum();
    tool().setStartTimeMsec(shotTime);
    behavior().setCurPlayLevelTimeSec(tool().getIntervalTimeForStart(levelTime));
    behavior().resetCurMoveTimeMsecString();
    behavior().resetCurClickSwapNum();
    behavior().resetCurShootCollisionNum();
    behavior().resetCurShootExplodeNum();
    behavior().resetCurShootDropNum();
    behavior().resetCurContinueShootNum();
    behavior().resetCurShootScoreNum();
    days().onLeverStartOrEnd();
}

void KestroLevelStatistics::levelShootEnd() {
    const int level = KestroUserData::getInstance()->getCurLevel();
    const int play = KestroUserData::getInstance()->getPlayNumForLevel(level);
    behavior().addLevelInfoForShootStep(level, play, shotText());
    days().onLeverStartOrEnd();
    // Must follow `shotText`, which still reads the area of this shot.
    behavior().resetCurAreaVer2();
}
