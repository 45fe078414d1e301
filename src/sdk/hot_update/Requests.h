#pragma once
// Questions to the update server and what they tell about this installation.

#include <httplib.h>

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
    int retryDelaySeconds = firstRetryDelay;  // after the first attempt, then twice as long each time
    int timeoutSeconds = 15;

    static inline int firstRetryDelay = 2;  // tests do not wait
};

}  // namespace QXUtils

namespace QXHotUpdate {

class LocalState;

inline constexpr char kRolloutIDKey[] = "hot_update_rollout_id";

// 0 to 99, drawn once for each installation. The server rolls updates out by it.
int getRolloutID();

// On the main thread.
json11::Json::object getHotUpdateDefaultClientInfo(const LocalState& installed);

// Its part about patches and settings, from any thread.
json11::Json::object installedUpdates(const LocalState& installed);

// Takes until the server has answered with status 200 or has had all its chances, or until the game ends;
// gives the last result.
httplib::Result requestWithRetry(httplib::Client& client, const QXUtils::HttpRequestConfig& request);

}  // namespace QXHotUpdate
