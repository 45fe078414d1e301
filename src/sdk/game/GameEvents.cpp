#include "sdk/game/GameEvents.h"

#include "_Lib/CGConst.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/bridge/ActivityBridge.h"
#include "sdk/core/Servers.h"
#include "sdk/tracking/GTUser.h"
#include "sdk/tracking/KestroLevelStatistics.h"
#include "ui/core/QjLog.h"
#include "ui/qj/http.h"

zubAnalytics::ZubGoogleAnalytics* g_rga = nullptr;
gtuser2::GTUser* g_gt2 = nullptr;

namespace {

constexpr char channel[] = "GT";

KestroLevelStatistics& levels() {
    return *KestroLevelStatistics::getInstance();
}

void logLevel(const char* event, int type, int level, QjLog::Fields fields = {}) {
    fields["type"] = std::to_string(type);
    fields["level"] = std::to_string(level);
    g_log.visualLog(channel, event, fields);
}

void logCounter(const char* event, int index, int value, const std::string& note) {
    g_log.visualLog(channel, event,
                    QjLog::Fields{{std::to_string(index), std::to_string(value)}, {"备注", note}});
}

}  // namespace

void onEvent_eventLevel(int type, int level) {
    if (g_gt2) levels().statistics_event_with_level(type, level);
    logLevel("onEvent_eventLevel", type, level);
}

void onEvent_startLevel(const int& type, const int& level, const std::string& /*unused*/) {
    if (g_gt2) levels().levelStart_statistics(type, level);
    logLevel("onEvent_startLevel", type, level);
}

void onEvent_failLevel(const int& type, const int& level, const std::string& /*unused*/,
                       const std::string& info) {
    if (g_gt2) levels().levelFail_statistics(type, level, 0, 0, info, {});
    logLevel("onEvent_failLevel", type, level);
}

void onEvent_finishLevel(const int& type, const int& level, const std::string& /*unused*/, std::string info,
                         int moves, int score, int star, int curLevelSkill, int skillLv) {
    if (g_gt2)
        levels().levelFinish_statistics(type, level, moves, score, star, curLevelSkill, skillLv,
                                        std::move(info), {});
    logLevel("onEvent_finishLevel", type, level,
             {{"moves", std::to_string(moves)},
              {"score", std::to_string(score)},
              {"star", std::to_string(star)},
              {"curLevelSkill", std::to_string(curLevelSkill)},
              {"skillLv", std::to_string(skillLv)}});
}

void onEvent_replayLevel(const int& type, const int& level, const std::string& info) {
    if (g_gt2) levels().levelReplay_statistics(type, level, 0, 0, info, {});
    logLevel("onEvent_replayLevel", type, level);
}

void onEvent_quitLevel(const int& type, const int& level, const std::string& info) {
    if (g_gt2) levels().levelQuit_statistics(type, level, 0, 0, info, {});
    logLevel("onEvent_quitLevel", type, level);
}

void uploadReplay(int type, int level, const std::string& log, int step, int score) {
    if (g_gt2) levels().statistics_uploadReplay(type, level, REPLAY_STATE{}, log, {step, 0, 0, score});
}

int getPlayerDay() {
    return g_gt2 ? g_gt2->getTodayIndex() : 0;
}

void onEvent_customInt(std::string note, int index, int value) {
    if (g_gt2) g_gt2->updateCustomIntDic(index, value);
    logCounter("CustomInt", index, value, note);
}

void onEvent_customInt3(std::string note, int value) {
    if (g_gt2) g_gt2->setCustomInt3(value);
    logCounter("CustomInt3", 3, value, note);
}

void onEvent_customInt4(std::string note, int value) {
    if (g_gt2) g_gt2->setCustomInt4(value);
    logCounter("CustomInt4", 4, value, note);
}

void onEvent_customInt5(std::string note, int value) {
    if (g_gt2) g_gt2->setCustomInt5(value);
    logCounter("CustomInt5", 5, value, note);
}

void onEvent_customInt6_25(std::string note, int index, int value) {
    if (g_gt2) g_gt2->customInt(index, value);
    logCounter("CustomInt6_25", index, value, note);
}

void onEvent_appendDbgInfo(const std::string& info) {
    if (g_gt2) g_gt2->appendDbgInfo(info);
    g_log.visualLog(channel, "appendDbgInfo", info);
}

void onEvent_firebase(const std::string& name, const std::map<std::string, std::string>& parameters) {
    if (g_rga) g_rga->onZubANACustomEvent(name, parameters);
    g_log.visualLog("Firebase", name, parameters);
}

void gVexaLevelScoreRport(int first, int second, const std::string& text) {
    const json11::Json::array report = {first, second, "", text};
    qj::http::getStrFromServer(addressOn(g_const.rankServerBase, g_const.rankLevelPath), report, -1, nullptr,
                               nullptr);
}

std::string getAppInfo(bool withId) {
    return getAppName() + "_" + (withId ? getAppIdOrPackageName() : "") + "_" + getCurVersion();
}
