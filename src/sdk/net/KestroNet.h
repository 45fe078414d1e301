#pragma once

#include <string>

#include "engine/base/Handler.h"
#include "sdk/net/FileLoads.h"
#include "sdk/net/NetAct.h"

// Sends reports to the company's servers and loads files. If a report fails, it is sent again after `delay`
// seconds, at most `retries` times. Its callback is called once, with the answer or with "NETWORK_FAIL". Main
// thread only.
class KestroNet {
public:
    using Callback = engine::Handler<void(const std::string&)>;

    static KestroNet* getInstance();

    // ---- Reports. A query or body is sent as it is; the caller must escape it.

    void sendHttp(NET_ACT act, const std::string& query, Callback callback, int retries, int delay);
    void post(NET_ACT act, const std::string& body, Callback callback, int retries, int delay);
    // Like `sendHttp`, but waits `delay` seconds before the first attempt, too.
    void sendHttpDyTime(NET_ACT act, const std::string& query, Callback callback, int retries, int delay);
    // Like `post`, but waits `delay` seconds before the first attempt, too.
    void postDelayTime(NET_ACT act, const std::string& body, Callback callback, int retries, int delay);

    // Returns the report's address. Empty if the server has no host, or if `GameToolNet` sends the report.
    std::string getUrl(NET_ACT act) const;
    bool checkResponeDataStatus(NET_ACT act, const std::string& reply) const;

    // Loads `url` into the file `path`. The callback gets texts such as "DOWNLOAD_PROGRESS50.00", and at the
    // end "DOWNLOAD_SCUESS" or "DOWNLOAD_FAIL". Returns false if the same address is being loaded already.
    bool downloadFile(const std::string& url, const std::string& path, Callback callback,
                      const std::string& unused);

private:
    KestroNet() = default;

    FileLoads loads;
};
