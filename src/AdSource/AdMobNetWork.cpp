/*
 * Sends a conversion report in two or three HTTP requests, each started from the answer to the one
 * before. `SendAdMobEvent` packs its arguments into a `Conversion`, `GetUnixTimeAndIP` fetches the
 * time, `PaseTimeSeverData` reads it, and `SendS2SRequest` posts the query that `queryOf` builds.
 * The `Conversion` is copied into the handlers of the answers, so that reports under way at the
 * same time do not mix. If no time can be had, the chain ends early and the caller's callback gets
 * an error.
 */
#include "AdSource/AdMobNetWork.h"

#include "AdSource/AskService.h"
#include "engine/services/Log.h"
#include "json11/json11.hpp"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/core/Servers.h"
#include "storage/UrlEncodeHelper.h"

using engine::HttpRequest;
using json11::Json;

namespace {

// The callback gets a pointer to this function's own copy of the answer, so the pointer is valid
// only during the call. An empty callback is skipped.
void deliver(AdMobResponseEvent answer, AdMobResponseCallback callback) {
    if (callback) callback(&answer);
}

void failWithoutTime(AdMobResponseCallback callback) {
    AdMobResponseEvent failure;
    failure.errorMsg = "[err 5]: ip time";
    deliver(failure, callback);
}

}  // namespace

AdMobNetWork* AdMobNetWork::getInstance(const std::string& developerToken, const std::string& linkId) {
    // The object is never deleted, so the `this` that waiting handlers hold stays valid.
    static auto* const only = new AdMobNetWork(developerToken, linkId);
    return only;
}

void AdMobNetWork::SendAdMobEvent(const AdMobRequestEvent& event, const std::string& appVersion,
                                  const std::string& osVersion, const std::string& rdid,
                                  AdMobResponseCallback callback) {
    GetUnixTimeAndIP({event, appVersion, osVersion, rdid, callback});
}

// Asks a public service for the time and the player's network address. If the service fails, asks the
// company's own server. Then sends the report.
void AdMobNetWork::GetUnixTimeAndIP(const Conversion& conversion) const {
    const auto takeOwnAnswer = [this, conversion](int statusCode, const std::string& body) {
        if (statusCode == httpOk) return PaseTimeSeverData(body, true, conversion);
        failWithoutTime(conversion.callback);
    };
    // This handler holds copies of the conversion and of `takeOwnAnswer`, because it may run after
    // the method has returned. Only a status other than `httpOk` leads to the second server; a
    // good status with invalid JSON ends the report.
    const auto takeAnswer = [this, conversion, takeOwnAnswer](int statusCode, const std::string& body) {
        if (statusCode == httpOk) return PaseTimeSeverData(body, false, conversion);
        askService(HttpRequest::Method::Get, Servers::current().adTracking, "/adtrack/www/wwwroot/getip.php",
                   takeOwnAnswer);
    };
    askService(HttpRequest::Method::Get, Servers::current().timeAndAddress, "/api/ip", takeAnswer);
}

// The two services name their fields differently, and `isOwnServer` selects the names. Only
// invalid JSON counts as a failure here: json11 reads a missing field as an empty text or 0.
void AdMobNetWork::PaseTimeSeverData(const std::string& body, bool isOwnServer,
                                     const Conversion& conversion) const {
    std::string problem;
    const Json answer = Json::parse(body, problem);
    if (!problem.empty()) return failWithoutTime(conversion.callback);
    const std::string address = answer[isOwnServer ? "ip" : "client_ip"].string_value();
    const int time = answer[isOwnServer ? "time" : "unixtime"].int_value();
    zubAnalytics::ZubGoogleAnalytics::getInstance()->onGotIPAndServerTime(address, time);
    SendS2SRequest(queryOf(conversion, time), conversion.callback);
}

// Returns the query of the report. Custom events have "&&" before their type, other events "&": the server
// has always received them in this form.
std::string AdMobNetWork::queryOf(const Conversion& conversion, int time) const {
    const AdMobRequestEvent& event = conversion.event;
    const auto encoded = UrlEncodeHelper::url_encode;
    const char* const app = conversion.appVersion.c_str();
    const std::string kind =
        event.eventType == CUSTOME_TYPE ? "&app_event_type=custom&app_event_name=" : "app_event_type=";
    // Only purchases carry an amount, with four decimals: 4.99 becomes
    // "&value=4.9900&currency_code=USD".
    const std::string value = event.eventType == IN_APP_PURCHASE
                                  ? engine::format("&value=%0.4f&currency_code=USD", event.eventParam1Float)
                                  : "";
    // The time is in whole seconds and gets a fixed fraction, so 1700000000 is sent as
    // "1700000000.123456". The app's version fills both `app_version` and `sdk_version`.
    return "dev_token=" + encoded(devToken) + "&link_id=" + encoded(linkId) + "&" + kind +
           encoded(event.eventName) +
           engine::format(
               "&rdid=%s&id_type=advertisingid&lat=0&app_version=%s&os_version=%s&sdk_version=%s"
               "&timestamp=%d.123456",
               encoded(conversion.rdid).c_str(), app, conversion.osVersion.c_str(), app, time) +
           value;
}

// All data of the report stand in the query of the address. `readConversionAnswer` gets the status
// along with the body, so failed requests reach the callback too.
void AdMobNetWork::SendS2SRequest(const std::string& query, AdMobResponseCallback callback) const {
    askService(HttpRequest::Method::Post, Servers::current().googleConversions,
               "/pagead/conversion/app/1.0?" + query, [callback](int statusCode, const std::string& body) {
                   deliver(readConversionAnswer(statusCode, body), callback);
               });
}
