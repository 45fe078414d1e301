#pragma once
// Requests to the update server, and what they tell about this installation.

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
    // The pause between the first two attempts. Each later pause is twice as long as the one before.
    int retryDelaySeconds = firstRetryDelay;
    int timeoutSeconds = 15;

    static inline int firstRetryDelay = 2;  // seconds; tests set this to 0
};

}  // namespace QXUtils

namespace QXHotUpdate {

class LocalState;

inline constexpr char kRolloutIDKey[] = "hot_update_rollout_id";

// Returns a number from 0 to 99, chosen at random once for each installation. By this number the server
// decides who gets an update first.
int getRolloutID();

// Returns all that a request to the update server tells about this installation. Main thread only.
json11::Json::object getHotUpdateDefaultClientInfo(const LocalState& installed);

// Returns the installed patches and settings as members of the request to the update server. From any thread.
json11::Json::object installedUpdates(const LocalState& installed);

// Sends a request until the server answers with status 200, until all attempts are used up, or until the game
// ends. Returns the result of the last attempt.
httplib::Result requestWithRetry(httplib::Client& client, const QXUtils::HttpRequestConfig& request);

}  // namespace QXHotUpdate
