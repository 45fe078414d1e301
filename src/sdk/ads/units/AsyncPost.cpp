#include "sdk/ads/units/AsyncPost.h"

#include "sdk/ads/units/ThreadPool.h"
#include "sdk/core/Servers.h"

namespace ad {

namespace {

constexpr int priority = 1;

constexpr int connectTimeout = 30;   // seconds that connecting may take
constexpr int transferTimeout = 10;  // seconds without progress after which sending or receiving fails

httplib::Result post(const std::string& host, const std::string& path, const std::string& body) {
    // An empty host is refused here, because the library would send the request to this device.
    if (host.empty()) return {nullptr, httplib::Error::Connection};
    try {
        httplib::Client client(addressOn(host, ""));
        // The client is not valid when the port's number is impossible. Older versions of the library throw
        // an exception instead.
        if (!client.is_valid()) return {nullptr, httplib::Error::Connection};
        client.set_connection_timeout(connectTimeout);
        client.set_read_timeout(transferTimeout);
        client.set_write_timeout(transferTimeout);
        return client.Post(path, {{"Accept-Encoding", "deflate, gzip"}}, body, "application/json");
    } catch (const std::exception&) {  // the host begins with an unknown scheme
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
