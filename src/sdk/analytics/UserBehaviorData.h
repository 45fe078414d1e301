#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "engine/base/Vec2.h"

// Counts what the player does after the launch and in a level, and reports it to the company's server. Sends
// reports only while `KestroGame::isUserBehaviorData` is on and the level type is 6. Main thread only.
class UserBehaviorData {
public:
    static UserBehaviorData* getInstance();

    // ---- The first steps after the launch.

    // Notes when the start button was pressed; only the first call counts.
    void setStartButtonTimeMsec(int milliseconds);
    int getSrartButtonTimeMsec() const { return startButtonTimeMsec; }
    void addClickNumBeforeStartButton();  // counts a click, if the start button was not pressed yet
    int getClickNumBeforeStartButton() const { return clickNumBeforeStartButton; }
    void setSkipStartAnimPosition(int position);  // notes where the start animation was skipped, and when
    int getSkipStartAnimPosition() const { return skipStartAnimPosition; }
    void setSkipStartAnimTimeMsec(int milliseconds) { skipStartAnimTimeMsec = milliseconds; }
    int getSkipStartAnimTimeMsec() const { return skipStartAnimTimeMsec; }

    // ---- The level that is being played.

    void setGameLevelType(int type) { gameLevelType = type; }
    int getGameLevelType() const { return gameLevelType; }
    void resetCurGameState() { curGameState = 0; }
    // The state of the level: 0 running, 1 finished, 2 failed, 3 left.
    void setCurGameState(int state) { curGameState = state; }
    int getCurGameState() const { return curGameState; }
    void setCurPlayLevelTimeSec(int seconds) { curPlayLevelTimeSec = seconds; }
    int getCurPlayLevelTimeSec() const { return curPlayLevelTimeSec; }
    void setCurLevelStar(int stars) { curLevelStar = stars; }
    int getCurLevelStar() const { return curLevelStar; }
    void setCurShootBubbleNum(int count) { curShootBubbleNum = count; }
    int getCurShootBubbleNum() const { return curShootBubbleNum; }
    void setCurRemainShootBubbleNum(int count) { curRemainShootBubbleNum = count; }
    int getCurRemainShootBubbleNum() const { return curRemainShootBubbleNum; }
    void resetCurShootStepNum() { curShootStepNum = 0; }
    void addCurShootStepNum() { ++curShootStepNum; }
    int getCurShootStepNum() const { return curShootStepNum; }

    // ---- The current shot.

    void resetCurClickSwapNum() { curClickSwapNum = 0; }
    void addCurClickSwapNum() { ++curClickSwapNum; }
    int getCurClickSwapNum() const { return curClickSwapNum; }
    void resetCurShootCollisionNum() { curShootCollisionNum = 0; }
    void setCurShootCollisionNum(int count) { curShootCollisionNum = count; }
    int getCurShootCollisionNum() const { return curShootCollisionNum; }
    void resetCurShootExplodeNum() { curShootExplodeNum = 0; }
    void setCurShootExplodeNum(int count) { curShootExplodeNum = count; }
    int getCurShootExplodeNum() const { return curShootExplodeNum; }
    void resetCurShootDropNum() { curShootDropNum = 0; }
    void setCurShootDropNum(int count) { curShootDropNum = count; }
    int getCurShootDropNum() const { return curShootDropNum; }
    void resetCurContinueShootNum() { curContinueShootNum = 0; }
    void setCurContinueShootNum(int count) { curContinueShootNum = count; }
    int getCurContinueShootNum() const { return curContinueShootNum; }
    void resetCurShootScoreNum() { curShootScoreNum = 0; }
    void setCurShootScoreNum(int score) { curShootScoreNum = score; }
    int getCurShootScoreNum() const { return curShootScoreNum; }
    void resetCurMoveTimeMsecString() { curMoveTimeMsecString.clear(); }
    void addCurMoveTimeMsecString(int milliseconds);
    // Returns the times that were added for this shot, as in "120,340,".
    std::string getCurMoveTimeMsecString() const { return curMoveTimeMsecString; }

    // ---- The area that was touched during the shot.

    void resetCurAreaVer2();
    void setCurAreaVec2(const engine::Vec2& point);
    engine::Vec2 getCurAreaMinVec2() const { return curAreaMin; }
    engine::Vec2 getCurAreaMaxVec2() const { return curAreaMax; }

    // ---- Notes about the shots of a level, and reports.

    // Adds `text` to the notes about the shots of a level. `play` tells how many times the level has been
    // started.
    void addLevelInfoForShootStep(int level, int play, const std::string& text);
    // Returns the notes about the shots of a level, with "@" at the end.
    std::string getLevelInfoForShootStep(int level, int play) const;

    void sendUserInfo();
    // Reports the player's first steps after the launch. Calls without `arm` do nothing until a call with
    // `arm` has sent a report. For players past level 10, calls with `arm` do nothing.
    void sendGameOutInfo(bool arm);
    void sendPlayLevelInfo();

private:
    UserBehaviorData() = default;

    bool areReportsOn() const;

    bool gameOutArmed = false;
    int startButtonTimeMsec = -1;
    int clickNumBeforeStartButton = 0;
    int skipStartAnimPosition = 0;
    int skipStartAnimTimeMsec = 0;
    int curShootStepNum = 0;
    int curClickSwapNum = 0;
    int curShootCollisionNum = 0;
    int curShootExplodeNum = 0;
    int curShootDropNum = 0;
    int curContinueShootNum = 0;
    int curShootScoreNum = 0;
    int curGameState = 0;
    int curPlayLevelTimeSec = 0;
    int curLevelStar = 0;
    int curShootBubbleNum = 0;
    int curRemainShootBubbleNum = 0;
    int gameLevelType = 6;
    std::string curMoveTimeMsecString;
    engine::Vec2 curAreaMin;
    engine::Vec2 curAreaMax;
    std::map<int, std::string> levelInfoForShootStep;
};
