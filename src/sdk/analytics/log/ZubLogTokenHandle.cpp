#include "sdk/analytics/log/ZubLogTokenHandle.h"

#include <algorithm>
#include <cstdint>

#include "engine/base/Clock.h"
#include "engine/files/Codecs.h"
#include "engine/files/FileUtils.h"
#include "engine/net/HttpClient.h"
#include "engine/services/Log.h"
#include "json11/json11.hpp"
#include "json11/parseOrNull.h"
#include "sdk/analytics/log/LogSettings.h"
#include "sdk/analytics/log/RsaText.h"
#include "sdk/analytics/log/ZubEventLogger.h"
#include "sdk/bridge/QXASSERT.h"
#include "sdk/core/Parts.h"
#include "sdk/core/Servers.h"
#include "sdk/core/TextCodecs.h"

using json11::Json;

namespace zublog {

namespace {

// The token for uploads, and when it must be renewed. Times are seconds since 1970 by the server's clock.
struct Token {
    std::string text;  // the token itself; empty if there is none
    int64_t renewal = 0;
    int64_t expiry = 0;
};

Token& token() {
    static auto& only = *new Token;
    return only;
}

bool isRequesting = false;
int64_t serverAhead = 0;  // seconds by which the server's clock is ahead of the device's

int64_t deviceTime() {
    return static_cast<int64_t>(engine::Clock::seconds());
}

int64_t now() {
    return deviceTime() + serverAhead;
}

// Returns the request for a token. The request contains a digest of user and time, which the server checks.
std::string makePostData() {
    const std::string user = kept().getRandomUUID();
    const std::string time = std::to_string(now());
    const std::string validation = signUserAndTime(user, time, logSetting("token_marks"));
    return Json(Json::object{{"timestamp", time}, {"user_id", user}, {"validation", validation}}).dump();
}

int64_t wholeSeconds(const Json& value) {
    return static_cast<int64_t>(std::clamp(value.number_value(), 0.0, 1e12));
}

void logFailure(const std::string& reason) {
    engine::log("No token for the remote event log: %s", reason.c_str());
}

void takeReply(const std::string& reply) {
    const std::string key = engine::FileUtils::getInstance()->readText(logSetting("token_key_file"));
    const Json data = json11::parseOrNull(rsaDecrypt(engine::base64Decode(reply).view(), key));
    const bool isWhole = data["access_token"].is_string() && data["timestamp_expire"].is_number() &&
                         data["timestamp_get"].is_number() && data["expires_in"].is_number();
    if (!isWhole) return logFailure("the answer cannot be read with \"token_key_file\"");
    const bool isFirst = token().text.empty();
    token() = {data["access_token"].string_value(), wholeSeconds(data["timestamp_expire"]),
               wholeSeconds(data["timestamp_get"]) + wholeSeconds(data["expires_in"])};
    serverAhead = wholeSeconds(data["timestamp_get"]) - deviceTime();
    if (isFirst) ZubEventLogger::getInstance()->forcedFlush();
}

// Asks the server for a token. Does nothing without a network, or while an earlier request has no answer yet.
void sendRequest() {
    const std::string url = appConfig().getLoggingTokenUrl();
    if (isRequesting || url.empty() || !platform().isNetworkAvailable()) return;
    isRequesting = true;
    engine::HttpClient::getInstance()->send({.method = engine::HttpRequest::Method::Post,
                                             .url = withProtocol(url),
                                             .headers = {"Content-Type: text/plain"},
                                             .body = makePostData(),
                                             .tag = "zublogtoken"},
                                            [](const engine::HttpResponse& response) {
                                                if (response.statusCode == 200) {
                                                    takeReply(response.data);
                                                } else {
                                                    logFailure(response.errorText);
                                                }
                                                isRequesting = false;
                                            });
}

}  // namespace

void ZubLogTokenHandle::initInSingleThread() {
    const std::string url = appConfig().getLoggingTokenUrl();
    QXASSERT(!url.empty(), "url不可以为空! 请检查app.txt");
    QXASSERT(url.find('#') == std::string::npos, "url有误,注释和代码不可以写在同一行");
    updateToken();
}

void ZubLogTokenHandle::updateToken() {
    const bool isExpired = token().expiry < now();
    if (isExpired) token().text.clear();
    if (isExpired || now() >= token().renewal) sendRequest();
}

// Asks for a new token, and keeps the refused token until the new one comes. If the refused token were
// removed, the new one would count as the first token, which sends all events at once. With a service that
// refuses every token, this would go on without a pause.
void ZubLogTokenHandle::replaceToken() {
    token().renewal = 0;
    updateToken();
}

std::string ZubLogTokenHandle::getToken() {
    updateToken();
    return token().text;
}

}  // namespace zublog
