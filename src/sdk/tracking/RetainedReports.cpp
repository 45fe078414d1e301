// The part of KestroRetained that sends the reports.

#include "AdSource/AdSourceUtils.h"
#include "_Lib/DayNumbers.h"
#include "json11/parseOrNull.h"
#include "sdk/ads/worth/AdWorthUtils.h"
#include "sdk/core/Parts.h"
#include "sdk/core/ServerSendController.h"
#include "sdk/core/TextFunctions.h"
#include "sdk/core/Thousandths.h"
#include "sdk/net/KestroNet.h"
#include "sdk/net/ServerReply.h"
#include "sdk/tracking/AdFigures.h"
#include "sdk/tracking/GTUser.h"
#include "sdk/tracking/KestroRetained.h"
#include "storage/UrlEncodeHelper.h"

using json11::Json;

namespace {

constexpr int reservedValues = 11;

Json report(const Json::array& values) {
    return Json::object{{"p", platform().getPackageName()}, {"i", values}};
}

Json::array deviceInfo() {
    const std::string country = platform().getCountryCode();
    return {platform().getDeviceName(), platform().getDeviceResolution(), tool().getCurrentLanguageCode(),
            country.empty() ? platform().getDeviceCountryCode() : country, platform().getAndroidVersion()};
}

}  // namespace

void KestroRetained::sendRequest(bool marksDay) {
    if (!ServerSendController::getInstance()->isSendCheckOk(ServerSendController::Retained)) return;
    if (getServerLoginDate() == 0) return saveTimeForServer();
    if (marksDay) createReturnArray();

    const std::string deviceId = isSendGoogleIdFinished() ? "" : kept().getDeviceId();
    const std::string text = UrlEncodeHelper::url_encode(report(returnValues(deviceId)).dump());
    const auto onReply = [this, marksDay, hasId = !deviceId.empty()](const std::string& reply) {
        if (!isAccepted(reply)) return;
        setSendDeviceInfoFinished();
        if (hasId) setSendGoogleIdFinished();
        if (marksDay) setSendDay();
        ServerSendController::getInstance()->onSendSuccess(ServerSendController::Retained);
    };
    KestroNet::getInstance()->post(REPORT_RETURN, "act=304&data=[" + text + "]&test=1", onReply, 3, 5);
}

// Returns the 76 values of the report about the player's return. The server knows each value by its position
// in the list.
Json::array KestroRetained::returnValues(const std::string& deviceId) const {
    const adsource::AdSourceUtils& source = *adsource::AdSourceUtils::getInstance();
    const gtuser2::GTUser& user = *gtuser2::GTUser::getInstance();
    Json::array values = {kept().getRandomUUID(), getServerLoginDate()};
    const auto add = [&](const auto& more) { values.insert(values.end(), more.begin(), more.end()); };

    for (const uint32_t word : returnArray) values.push_back(static_cast<int>(word));
    add(Json::array{firstVersionCode, platform().getAppVersion()});
    add(isSendDeviceInfoFinished() ? Json::array(5, "") : deviceInfo());
    add(Json::array{source.getCurrentChannel(), deviceId, source.getCurrentSubChannelFrom(),
                    source.getCurrentSubChannelCreative(), source.getCurrentCountry(),
                    source.getCurrentPrice(), ad::AdWorthUtils::getInstance()->knownCountry()});
    add(Json::array(reservedValues, 0));
    add(adFigures());
    add(Json::array{user.getUserTotalUseCount(), user.getUserTotalUseDays(),
                    thousandths(user.getUserTotalPaySum()), user.getUserTotalPayCount(),
                    user.getUserTotalCostGems(), user.getUserTotalGotGems()});
    add(Json::array{kept().gLSN(), kept().gLFN(), kept().gASSN(), kept().getTotalInterstitialAdClickNum(),
                    platform().getTotalMemory(), kept().getGameTotalTimeSec(), kept().getMaxLevel(),
                    kept().getTotalAdShowNum(), group1_10});
    return values;
}

// Asks the server for its time, which all reports need, and then sends the report that has waited for it.
void KestroRetained::saveTimeForServer() {
    if (isRequestingServerTime) return;
    isRequestingServerTime = true;
    const auto onReply = [this](const std::string& reply) {
        const int date = json11::parseOrNull(reply)["data"].int_value();
        if (date != 0) putServerLoginDate(date);
        sendRequest(true);
        isRequestingServerTime = false;
    };
    KestroNet::getInstance()->sendHttp(REPORT_SERVER_TIME, "", onReply, 1, 3);
}

// Reports how often and how long the player used the game on the day `getLastLoginDay`. Once the server has
// confirmed this, the next report will be about today. Does nothing while an earlier report has no answer
// yet: the report does not name the player, so the server would count the day twice.
void KestroRetained::sendEverydayRequest() {
    if (getServerLoginDate() == 0 || isReportingDay) return;
    isReportingDay = true;
    const int today = getTime() / secondsADay;
    const int day = getLastLoginDay();
    const double serverTime = getServerLoginDate() + double{secondsADay} * getIntervalLoginDayForDay(day);
    const Json text = report({today, serverTime, getUseSecForDay(day), getLoginNumForDay(day), group1_10});
    const auto onReply = [this, today](const std::string& reply) {
        isReportingDay = false;
        if (isAccepted(reply)) setLastLoginDay(today);
        // If the player came back on a later day before this answer, no report was sent then.
        if (getTime() / secondsADay > today) sendEverydayRequest();
    };
    KestroNet::getInstance()->sendHttp(REPORT_LOGIN_DAY, text.dump() + "]&test=1", onReply, 1, 5);
}
