// The part of GTUser that tells the statistics server about the player.

#include <algorithm>
#include <utility>

#include "AdSource/AdSourceUtils.h"
#include "sdk/ads/shows/AdWorthStatistic.h"
#include "sdk/ads/worth/AdWorthUtils.h"
#include "sdk/core/DeviceIdUtils.h"
#include "sdk/core/Parts.h"
#include "sdk/core/ServerSendController.h"
#include "sdk/core/TextFunctions.h"
#include "sdk/core/Thousandths.h"
#include "sdk/net/GameToolNet.h"
#include "sdk/net/ServerReply.h"
#include "sdk/tracking/AdNotices.h"
#include "sdk/tracking/GTUser.h"
#include "sdk/tracking/KestroRetained.h"

using adsource::AdSourceUtils;
using json11::Json;

namespace gtuser2 {

namespace {

constexpr int uploadVersion = 203;
constexpr int shortestGap = 120;  // the least seconds between two uploads; ignored on the first day
// The first uploads of a day, up to this number, also contain earlier days. Later uploads contain only today.
constexpr int fullUploads = 6;
// A day that the server has confirmed more than this many times is not sent again.
constexpr int mostSubmits = 2;

// The most characters of an upload before it is packed into a web address. Servers take addresses of 8 KB at
// most. Most characters are digits, which are packed to three quarters of their length.
constexpr size_t longestUpload = 10500;
constexpr size_t longestNotes = 6000;  // the most characters of notes in an upload, so that days still fit
constexpr size_t aroundDay = 12;       // characters that an upload needs for each day besides the day's text

// Returns the game's notes. If they are too long for an upload, returns as many whole notes as fit, from the
// first one on. Each note begins with "|".
std::string firstNotes(const std::string& notes) {
    if (notes.size() <= longestNotes) return notes;
    return notes.substr(0, std::min(longestNotes, notes.rfind('|', longestNotes)));
}

}  // namespace

void GTUser::packToServer() {
    _checkUserTimeAndCount();
    _saveToFile();
    if (!_loadCurrentDayIndex()) return;
    if (!ServerSendController::getInstance()->isSendCheckOk(ServerSendController::Tracking)) return;
    saveSummary();
    AdSourceUtils::getInstance()->requestAllSource();
    KestroRetained::getInstance()->resetSendDay();
    KestroRetained::getInstance()->handSendRequest();
    _sendDataToServer();
}

bool GTUser::_isGTStatisticsUser() const {
    return kept().getGTStatisticsUserState() > 0;
}

void GTUser::_sendDataToServer() {
    if (!_isGTStatisticsUser()) return;
    if (todayIndex > 0 && timeFrom(lastSendSuccessTime) < shortestGap) return;
    GameToolNet& net = *GameToolNet::getInstance();
    if (net.getUrl(REPORT_TRACKER).empty()) return;
    std::vector<int> days = _takeSendDayIndex();
    const std::string text = makeUpload(days);
    if (text == lastSentText) return;
    const auto onReply = [this, text, day = todayIndex, days](const std::string& reply) {
        if (isAccepted(reply)) onUploadAccepted(text, day, days);
    };
    net.sendHttp(REPORT_TRACKER, net.encrypt(text), onReply, 0, 5);
}

void GTUser::saveSummary() const {
    store().setInt("gtu2128919_r_1", userData.totalUseCount);
    store().setInt("gtu2128919_r_2", getUserTotalUseDays());
    store().setFloat("gtu2128919_r_3", static_cast<float>(thousandths(userData.totalPay)) / 1000);
    store().setInt("gtu2128919_r_4", userData.totalPayCount);
    store().setInt("gtu2128919_r_5", userData.totalCostGem);
    store().setInt("gtu2128919_r_6", getUserTotalGotGems());
}

// Returns the days to send: today, and in the first uploads of a day also earlier days that still need a
// confirmation. Days with the fewest confirmations come first. Days that do not fit into this upload go with
// a later one.
std::vector<int> GTUser::_takeSendDayIndex() const {
    std::vector<int> days = {todayIndex};
    if (todaySendCount >= fullUploads) return days;
    const auto submits = [this](int day) { return userData.submitCounts[static_cast<size_t>(day)]; };
    for (const auto& [day, data] : userData.days) {
        if (day < todayIndex && data.isUsed && submits(day) <= mostSubmits) days.push_back(day);
    }
    std::stable_sort(days.begin() + 1, days.end(),
                     [&](int one, int other) { return submits(one) < submits(other); });
    return days;
}

// Returns the texts of the days that fit into one upload. Today comes first and is always sent. A day that is
// too long is skipped, so that shorter ones still get in.
Json GTUser::_makeSendDaysData(std::vector<int>& days, size_t room) const {
    Json::object texts;
    std::vector<int> sent;
    size_t length = 0;
    for (const int day : days) {
        const GTDataDay* const data = findDay(day);
        const std::string text = data ? data->toJsonString() : "";
        const size_t longer = length + text.size() + aroundDay;
        if (!sent.empty() && longer > room) continue;
        length = longer;
        sent.push_back(day);
        if (!text.empty()) texts[std::to_string(day)] = text;
    }
    days = std::move(sent);
    return texts;
}

std::string GTUser::makeUpload(std::vector<int>& days) {
    const AdSourceUtils& source = *AdSourceUtils::getInstance();
    Json::object upload = {
        {"pps", userData.getPropsString()},
        {"dcl", userData.getCustomIntsString()},
        {"flt", userData.firstLoginTime},
        {"llt", getTime()},
        {"di", DeviceIdUtils::getDeviceId()},
        {"ruid", userData.randomUUID},
        {"lg", userData.language},
        {"cnt", ad::AdWorthUtils::getInstance()->knownCountry()},
        {"lv", userData.maxLevel},
        {"up", userData.group},
        {"pck", userData.packageName},
        {"fst", userData.firstVersion},
        {"lst", userData.currentVersion},
        {"device", userData.deviceName},
        {"screen", userData.deviceResolution},
        {"osVersion", userData.androidVersion},
        {"channel", source.getCurrentChannel()},
        {"sc", source.getCurrentSubChannelFrom()},
        {"md", todayIndex},
        {"tm", userData.totalMin / 60.0},
        {"tuc", userData.totalUseCount},
        {"tas", userData.totalAdShow},
        {"v", uploadVersion},
        {"tp", userData.totalPay},
        {"tpc", userData.totalPayCount},
        {"fpl", userData.firstPayLv},
        {"gc", userData.gemCount},
        {"tcg", userData.totalCostGem},
        {"dbg", firstNotes(userData.dbg)},
    };
    for (int number = 3; number <= customIntCount; ++number) {
        upload["ci" + std::to_string(number)] = getCustomInt(number);
    }
    upload["ci1"] = thousandths(AdNotices::current().getSumOfTheDailyValue());
    upload["ci2"] = thousandths(ad::AdWorthStatistic::getInstance()->adWorth_All());
    const size_t length = Json(upload).dump().size();
    upload["days"] = _makeSendDaysData(days, longestUpload - std::min(length, longestUpload));
    return Json(upload).dump();
}

void GTUser::onUploadAccepted(const std::string& sent, int day, const std::vector<int>& days) {
    _addSubmitCount(day, days);
    lastSentText = sent;
    lastSendSuccessTime = getTime();
    _saveToFile();
    ServerSendController::getInstance()->onSendSuccess(ServerSendController::Tracking);
}

// Called when the server has confirmed an upload. Counts a confirmation for each earlier day in `days`; after
// today's first upload, only for days that had none. Does nothing if the reply comes after midnight.
void GTUser::_addSubmitCount(int day, const std::vector<int>& days) {
    if (day != todayIndex) return;
    for (const int sent : days) {
        int& submits = userData.submitCounts[static_cast<size_t>(sent)];
        if (sent != day && (todaySendCount == 0 || submits == 0)) ++submits;
    }
    ++todaySendCount;
    _saveTodaySendCount();
}

void GTUser::neworkIsOk(engine::Handler<void(const std::string&)> callback) const {
    GameToolNet::getInstance()->sendHttp(REPORT_REACH, "", std::move(callback), 3, 5);
}

}  // namespace gtuser2
