#include "sdk/ads/units/AsyncPost.h"

#include "sdk/ads/units/ThreadPool.h"
#include "sdk/core/Servers.h"

namespace ad {

namespace {

constexpr int priority = 1;

// Seconds.
constexpr int connectTimeout = 30;
constexpr int transferTimeout = 10;

httplib::Result post(const std::string& host, const std::string& path, const std::string& body) {
    if (host.empty()) return {nullptr, httplib::Error::Connection};  // the library would ask this device
    try {
        httplib::Client client(addressOn(host, ""));
        // An impossible port, for which older versions throw.
        if (!client.is_valid()) return {nullptr, httplib::Error::Connection};
        client.set_connection_timeout(connectTimeout);
        client.set_read_timeout(transferTimeout);
        client.set_write_timeout(transferTimeout);
        return client.Post(path, {{"Accept-Encoding", "deflate, gzip"}}, body, "application/json");
    } catch (const std::exception&) {  // an unknown scheme
        return {nullptr, httplib::Error::Connection};
    }
}

}  // namespace

void asyncPost(const std::string& host, const std::string& path, const std::string& body,
               std::function<void(const httplib::Result&)> callback) {
    KestroSDK::ThreadPool::shared().submit(
        priority, [host, path, body, callback = std::move(callback)] { callback(post(host, path, body)); });
}

}  // namespace ad
