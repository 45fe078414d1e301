#include "sdk/analytics/UserBehaviorData.h"

#include <algorithm>

#include "_Lib/DayNumbers.h"
#include "_Lib/ValueOf.h"
#include "engine/services/Log.h"
#include "json11/json11.hpp"
#include "sdk/core/KestroGame.h"
#include "sdk/core/KestroUserData.h"
#include "sdk/core/Parts.h"
#include "sdk/net/KestroNet.h"
#include "sdk/net/ServerReply.h"

using json11::Json;

namespace {

constexpr int reportedLevelType = 6;
constexpr int lastReportedLevel = 10;
// The notes about a level have the key `level + play * playStep`, where `play` tells how many times the level
// has been started. So `playStep` must be higher than the number of any level.
constexpr int playStep = 10000;

std::string joined(std::initializer_list<int> numbers) {
    std::string text;
    for (const int number : numbers) text += (text.empty() ? "" : ",") + std::to_string(number);
    return text;
}

void send(NET_ACT act, Json::object report, const KestroNet::Callback& callback = {}) {
    report["uuid"] = kept().getRandomUUID();
    report["packname"] = platform().getPackageName();
    const std::string scrambled = tool().encrypt(Json(report).dump());
    KestroNet::getInstance()->sendHttp(act, scrambled + "&test=1", callback, 1, 5);
}

std::string deviceInfo() {
    const KestroUserData& user = *KestroUserData::getInstance();
    return user.getDeviceName() + "," + user.getDeviceResolution() + "," + user.getAndroidVersion() + "," +
           user.getCurrentLanguageCode() + "," + user.getCountryCode();
}

// Returns 1 if the player came back on the day after the first launch, else 0. The first call after the day
// of the first launch stores the answer, and later calls return the stored answer.
int isSecondDayPlayer(int now) {
    constexpr int undecided = -2;
    const int days = now / secondsADay - kept().getFirstLaunchSec() / secondsADay;
    if (kept().getIs2DayLoginUser() == undecided) {
        if (days <= 0) return 0;
        kept().setIs2DayLoginUser(days == 1 ? 1 : 0);
    }
    return kept().getIs2DayLoginUser();
}

void noteDelivery(const std::string& reply) {
    if (isAccepted(reply)) kept().setDeviceInfoSendFinish(true);
}

}  // namespace

UserBehaviorData* UserBehaviorData::getInstance() {
    static auto* const only = new UserBehaviorData;
    return only;
}

void UserBehaviorData::setStartButtonTimeMsec(int milliseconds) {
    if (startButtonTimeMsec == -1) startButtonTimeMsec = milliseconds;
}

void UserBehaviorData::addClickNumBeforeStartButton() {
    if (startButtonTimeMsec == -1) ++clickNumBeforeStartButton;
}

void UserBehaviorData::setSkipStartAnimPosition(int position) {
    skipStartAnimPosition = position;
    skipStartAnimTimeMsec = tool().getIntervalTimeMsecForStart("ClickSkipAnimTime");
}

void UserBehaviorData::addCurMoveTimeMsecString(int milliseconds) {
    curMoveTimeMsecString += std::to_string(milliseconds) + ",";
}

void UserBehaviorData::resetCurAreaVer2() {
    curAreaMin = {10000, 10000};
    curAreaMax = {};
}

void UserBehaviorData::setCurAreaVec2(const engine::Vec2& point) {
    curAreaMin = {std::min(curAreaMin.x, point.x), std::min(curAreaMin.y, point.y)};
    curAreaMax = {std::max(curAreaMax.x, point.x), std::max(curAreaMax.y, point.y)};
}

void UserBehaviorData::addLevelInfoForShootStep(int level, int play, const std::string& text) {
    levelInfoForShootStep[level + play * playStep] += text;
}

std::string UserBehaviorData::getLevelInfoForShootStep(int level, int play) const {
    return valueOf(levelInfoForShootStep, level + play * playStep) + "@";
}

bool UserBehaviorData::areReportsOn() const {
    return KestroGame::getInstance()->isUserBehaviorData() && gameLevelType == reportedLevelType;
}

void UserBehaviorData::sendUserInfo() {
    if (!areReportsOn()) return;
    const KestroUserData& user = *KestroUserData::getInstance();
    const int now = tool().getCurTimeSec();
    Json::object report = {
        {"createTime", kept().getFirstLaunchSec()},
        {"firstVersion", user.getFirstAppVersion()},
        {"usInfo",
         joined({now, user.getLoginGameNum(), now - kept().getFirstLaunchSec(), user.getGameTotalTimeSec(),
                 user.getLevelTotalTimeSec(), kept().getMaxLevel(), isSecondDayPlayer(now)})},
    };
    if (!kept().isDeviceInfoSendFinished()) report["deviceInfo"] = deviceInfo();
    send(REPORT_USER, report, noteDelivery);
}

void UserBehaviorData::sendGameOutInfo(bool arm) {
    if (!areReportsOn()) return;
    if (arm && kept().getMaxLevel() > lastReportedLevel) return;
    gameOutArmed = gameOutArmed || arm;
    if (!gameOutArmed) return;
    const KestroUserData& user = *KestroUserData::getInstance();
    send(REPORT_GAME_OUT,
         {
             {"createTime", user.getCurLoginGameTimeSec()},
             {"loginId", user.getLoginGameNum()},
             {"loginInfo", joined({startButtonTimeMsec, clickNumBeforeStartButton, skipStartAnimPosition,
                                   skipStartAnimTimeMsec, user.getCurPlayGameTimeSec()})},
         });
}

void UserBehaviorData::sendPlayLevelInfo() {
    const KestroUserData& user = *KestroUserData::getInstance();
    if (!areReportsOn() || user.getCurLevel() > lastReportedLevel || user.getCurEnterLevelTimeSec() == -1) {
        return;
    }
    const int level = user.getCurLevel();
    const int play = user.getPlayNumForLevel(level);
    send(REPORT_PLAY_LEVEL, {
                                {"createTime", user.getCurEnterLevelTimeSec()},
                                {"lvId", level},
                                {"playId", play},
                                {"loginId", user.getLoginGameNum()},
                                {"lvInfo", getLevelInfoForShootStep(level, play) +
                                               joined({curGameState, curPlayLevelTimeSec, curLevelStar,
                                                       curShootBubbleNum, curRemainShootBubbleNum})},
                            });
}
