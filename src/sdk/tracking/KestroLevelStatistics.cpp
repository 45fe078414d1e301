#include "sdk/tracking/KestroLevelStatistics.h"

#include <algorithm>
#include <ctime>

#include "AdSource/UnityEventManager.h"
#include "sdk/ads/worth/AdTimeCountUtils.h"
#include "sdk/core/KestroUserData.h"
#include "sdk/core/Parts.h"
#include "sdk/net/KestroNet.h"
#include "sdk/net/ServerReply.h"
#include "sdk/tracking/AdNotices.h"
#include "sdk/tracking/GTUser.h"
#include "storage/UrlEncodeHelper.h"

using json11::Json;

namespace {

constexpr char firstReportKey[] = "UploadReplayFirstTime";

const KestroUserData& player() {
    return *KestroUserData::getInstance();
}

bool areReportsOn() {
    return kept().getLevelStatisticsUserState() > 0;
}

std::string packed(const std::string& text) {
    return text.empty() ? "" : tool().compress(text);
}

void send(NET_ACT act, const std::string& code, const Json& report, const KestroNet::Callback& callback) {
    KestroNet::getInstance()->post(
        act, "act=" + code + "&data=[" + UrlEncodeHelper::url_encode(report.dump()) + "]&test=1", callback, 1,
        5);
}

void raiseMaxLevel(int level) {
    if (player().getMaxLevel() < level) gtuser2::GTUser::getInstance()->setMaxLv(level);
    kept().setMaxLevel(level);
}

// Called when the server has accepted a report on a level. Notes which facts the server knows now, so that
// later reports do not tell them as new.
void onAcknowledged(int levelType, int level, int state) {
    kept().setFirstLevelState(levelType, level, state);
    kept().setLevelAdClickSendFinished(level - 1);
    kept().setLevelAdClick(level - 1, 0);
    kept().setDeviceInfoSendFinish_levelStatistics(true);
}

template <class List>
void setSpare(List& spares, int index, int value) {
    if (index >= 0 && index < std::ssize(spares)) spares[static_cast<size_t>(index)] = value;
}

}  // namespace

KestroLevelStatistics* KestroLevelStatistics::getInstance() {
    static auto* const only = new KestroLevelStatistics;
    return only;
}

void KestroLevelStatistics::levelStart_statistics(int levelType, int level) {
    record({levelType, level, LEVEL_STATE_START, {}, "", {}});
}

void KestroLevelStatistics::levelFinish_statistics(int levelType, int level, int moves, int score, int star,
                                                   int curLevelSkill, int skillLv, std::string text,
                                                   const Properties& properties) {
    record({levelType,
            level,
            LEVEL_STATE_FINISH,
            {moves, score, star, curLevelSkill, skillLv},
            std::move(text),
            properties});
}

void KestroLevelStatistics::levelFail_statistics(int levelType, int level, int curLevelSkill, int skillLv,
                                                 std::string text, const Properties& properties) {
    record(
        {levelType, level, LEVEL_STATE_FAIL, {0, 0, 0, curLevelSkill, skillLv}, std::move(text), properties});
}

void KestroLevelStatistics::levelQuit_statistics(int levelType, int level, int curLevelSkill, int skillLv,
                                                 std::string text, const Properties& properties) {
    record(
        {levelType, level, LEVEL_STATE_QUIT, {0, 0, 0, curLevelSkill, skillLv}, std::move(text), properties});
}

void KestroLevelStatistics::levelReplay_statistics(int levelType, int level, int curLevelSkill, int skillLv,
                                                   std::string text, const Properties& properties) {
    record({levelType,
            level,
            LEVEL_STATE_REPLAY,
            {0, 0, 0, curLevelSkill, skillLv},
            std::move(text),
            properties});
}

void KestroLevelStatistics::statistics_event_with_level(int levelType, int level) {
    _levelInfoEvent({levelType, level, LEVEL_STATE_START, {}, "", {}});
}

void KestroLevelStatistics::record(const Event& event) {
    _levelInfoEvent(event);
    _levelAction_statistics(event.levelType, event.level, event.state);
}

void KestroLevelStatistics::_levelAction_statistics(int levelType, int level, LEVEL_STATE state) {
    LevelActionStatistics::getInstance()->levelActionHandle(levelType, level, state);
}

void KestroLevelStatistics::_levelInfoEvent(const Event& event) {
    countLevel(event);
    KestroUserData::getInstance()->setCurLevel(event.level);
    const int playTime = tellTime(event);
    if (!areReportsOn()) return;
    report(event, playTime);
    UnityEventManager::GetUnityEventManager()->scanUnityEventLogSend();
}

void KestroLevelStatistics::countLevel(const Event& event) {
    gtuser2::GTUser& user = *gtuser2::GTUser::getInstance();
    const int level = event.level;
    switch (event.state) {
        case LEVEL_STATE_START:
            kept().aLSN();
            user.addStartLevel(level);
            AdNotices::current().levelStarted(level);
            break;
        case LEVEL_STATE_FINISH:
            kept().aLFN();
            user.addWinLevel(level, event.values[0], event.properties);
            raiseMaxLevel(level + 1);
            AdNotices::current().levelWon();
            return;
        case LEVEL_STATE_FAIL:
            user.addFailLevel(level, event.properties);
            break;
        case LEVEL_STATE_QUIT:
            user.addQuitLevel(level, event.properties);
            break;
        case LEVEL_STATE_REPLAY:
            user.addReplayLevel(level, event.properties);
            break;
    }
    raiseMaxLevel(level);
}

// Tells other parts of the SDK that a level starts or ends. At the end, returns the seconds played, or 0 if
// they are not known. At the start, returns 0.
int KestroLevelStatistics::tellTime(const Event& event) {
    const int now = tool().getCurTimeSec();
    if (event.state == LEVEL_STATE_START) {
        setCurEnterLevelTimeSec(now);
        levelStart(event.level);
        ad::AdTimeCountUtils::getInstance()->setLevelStartTime();
        return 0;
    }

    const int start = getCurEnterLevelTimeSec();
    const int playTime = start == -1 ? 0 : std::max(0, now - start);
    ad::AdTimeCountUtils::getInstance()->countLevelStartTime();
    if (event.state == LEVEL_STATE_FINISH) levelEnd(event.level, 1);
    if (event.state == LEVEL_STATE_FAIL) levelEnd(event.level, 2);
    if (event.state == LEVEL_STATE_QUIT) levelEnd(event.level, 3);
    setCurEnterLevelTimeSec(-1);
    AdNotices::current().levelEnded();
    if (event.state == LEVEL_STATE_FAIL) kept().addLevelFailNum(event.level);
    if (event.state == LEVEL_STATE_QUIT) kept().addLevelQuitNum(event.level);
    return playTime;
}

void KestroLevelStatistics::report(const Event& event, int playTime) const {
    Json::object values = {{"p", platform().getPackageName()},
                           {"f", levelValues(event, playTime)},
                           {"g", playerValues(event)},
                           {"rl", event.level}};
    if (!kept().isDeviceInfoSendFinished_levelStatistics()) {
        values["h"] = Json::array{player().getAndroidVersion(), player().getDeviceName(),
                                  player().getDeviceResolution(), player().getCurrentLanguageCode(),
                                  player().getCountryCode()};
    }
    const std::string text = kept().isSendScreenRecordFinished(event.level) ? "" : packed(event.text);
    if (!text.empty()) values["r"] = text;
    send(REPORT_LEVEL, "203", values,
         [levelType = event.levelType, level = event.level, state = event.state](const std::string& reply) {
             if (isAccepted(reply)) onAcknowledged(levelType, level, state);
         });
}

// Returns what a report tells about the level. The server knows each value by its position in the list.
Json::array KestroLevelStatistics::levelValues(const Event& event, int playTime) const {
    const int before = event.level - 1;
    const int clicks = kept().getLevelAdClick(before);
    const bool hasNewClicks = clicks > 0 && kept().getLevelAdClickSend(before) == 0;
    Json::array values = {event.level,
                          player().getAppVersion(),
                          event.levelType,
                          event.state,
                          int{kept().getFirstLevelState(event.levelType, event.level, event.state)},
                          playTime,
                          tool().getIntervalSecForFirstLaunch()};
    values.insert(values.end(), event.values.begin(), event.values.end());
    for (const int value : {std::min(kept().getLevelFailNum(before), 1), clicks, int{hasNewClicks}, 0,
                            std::min(kept().getLevelQuitNum(before), 1), 0, 0, 0}) {
        values.push_back(value);
    }
    values.insert(values.end(), levelGameSpareList.begin(), levelGameSpareList.end());
    return values;
}

Json::array KestroLevelStatistics::playerValues(const Event& event) const {
    Json::array values = {player().getRandomUUID(),
                          kept().getMaxLevel(),
                          kept().getTotalAdShowNum(),
                          kept().getTotalInterstitialAdClickNum(),
                          event.values[4],
                          player().getAppVersion(),
                          tool().getIntervalSecForFirstLaunch(),
                          0,
                          kept().getTotalBannerAdClickNum(),
                          kept().getTotalInterstitialAdValidClickNum(),
                          kept().getTotalInterstitialAdValidClickNum_admob(),
                          kept().getTotalInterstitialAdValidClickNum_facebook(),
                          kept().getTotalInterstitialAdClickNum_admob()};
    values.insert(values.end(), playerGameSpareList.begin(), playerGameSpareList.end());
    for (const int value : {getUpladReplayFirstTime(), event.levelType, player().getFirstAppVersion(),
                            kept().getTotalInterstitialAdClickNum_facebook(), 0}) {
        values.push_back(value);
    }
    return values;
}

void KestroLevelStatistics::statistics_uploadReplay(int levelType, int level, REPLAY_STATE state,
                                                    const std::string& text,
                                                    const std::array<int, 8>& values) {
    if (!areReportsOn()) return;
    Json::array info = {getUpladReplayFirstTime(),
                        player().getRandomUUID(),
                        player().getAppVersion(),
                        levelType,
                        level,
                        state,
                        values[1],
                        values[0]};  // the server expects `values[1]` before `values[0]`
    info.insert(info.end(), values.begin() + 2, values.end());
    const Json report = Json::object{{"p", platform().getPackageName()}, {"p_i", info}, {"r", packed(text)}};
    send(REPORT_REPLAY, "301", report, nullptr);
}

int KestroLevelStatistics::getUpladReplayFirstTime() const {
    const int known = platform().getLongForKey(firstReportKey, 0);
    if (known != 0) return known;
    const std::time_t now = tool().getCurTimeSec();
    std::tm date{};
    localtime_r(&now, &date);
    date.tm_hour = date.tm_min = date.tm_sec = 0;
    date.tm_isdst = -1;
    const int midnight = static_cast<int>(std::mktime(&date));
    platform().setLongForKey(firstReportKey, midnight);
    return midnight;
}

void KestroLevelStatistics::setLevelGameSpareForIndex(int index, int value) {
    setSpare(levelGameSpareList, index, value);
}

void KestroLevelStatistics::setPlayerGameSpareForIndex(int index, int value) {
    setSpare(playerGameSpareList, index, value);
}
