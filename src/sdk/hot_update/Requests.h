#pragma once
// Questions to the update server and what they tell about this installation.

#include <httplib.h>

#include <memory>
#include <string>

#include "json11/json11.hpp"

namespace QXUtils {

struct HttpRequestConfig {
    explicit HttpRequestConfig(const std::string& path) : path(path) {}

    std::string path;
    std::string body;
    httplib::Headers headers = {{"Accept-Encoding", "gzip, deflate"},
                                {"Connection", "keep-alive"},
                                {"Accept", "*/*"},
                                {"User-Agent", "KestroSDK/1.0"}};
    int maxAttempts = 3;
    int retryDelaySeconds = 2;  // after the first attempt, then twice as long each time
    int timeoutSeconds = 15;
};

}  // namespace QXUtils

namespace QXHotUpdate {

class LocalState;

inline constexpr char kRolloutIDKey[] = "hot_update_rollout_id";

// 0 to 99, drawn once for each installation. The server rolls updates out by it.
int getRolloutID();

json11::Json::object getHotUpdateDefaultClientInfo(const LocalState& installed);

// The host with its scheme and port. Null when it is none that can be asked.
std::unique_ptr<httplib::Client> connectTo(const std::string& host);

// Takes until the server has answered with status 200 or has had all its chances; gives the last result.
httplib::Result requestWithRetry(httplib::Client& client, const QXUtils::HttpRequestConfig& request);

}  // namespace QXHotUpdate
