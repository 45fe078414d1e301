#include "sdk/ads/units/AsyncPost.h"

#include "sdk/ads/units/ThreadPool.h"

namespace ad {

namespace {

constexpr int priority = 1;

// Seconds.
constexpr int connectTimeout = 30;
constexpr int transferTimeout = 10;

httplib::Result post(const std::string& host, const std::string& path, const std::string& body) {
    const size_t scheme = host.find("://");
    const bool isPlain = scheme == std::string::npos || host.substr(0, scheme) == "http";
    if (host.empty() || !isPlain) return {nullptr, httplib::Error::Connection};
    httplib::Client client(host);
    client.set_connection_timeout(connectTimeout);
    client.set_read_timeout(transferTimeout);
    client.set_write_timeout(transferTimeout);
    return client.Post(path, {{"Accept-Encoding", "deflate, gzip"}}, body, "application/json");
}

}  // namespace

void asyncPost(const std::string& host, const std::string& path, const std::string& body,
               std::function<void(const httplib::Result&)> callback) {
    KestroSDK::ThreadPool::shared().submit(
        priority, [host, path, body, callback = std::move(callback)] { callback(post(host, path, body)); });
}

}  // namespace ad
