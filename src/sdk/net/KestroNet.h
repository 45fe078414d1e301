#pragma once
// Sends reports to the company's servers and loads files.

#include <map>
#include <string>

#include "engine/base/Handler.h"
#include "engine/net/Downloader.h"
#include "sdk/net/NetAct.h"

// On the main thread. A report is sent again after `delay` seconds while `retries` remain; the callback then
// gets the answer or "NETWORK_FAIL", once.
class KestroNet {
public:
    using Callback = engine::Handler<void(const std::string&)>;

    static KestroNet* getInstance();

    // The query or body is sent as it is: who makes it escapes it.
    void sendHttp(NET_ACT act, const std::string& query, Callback callback, int retries, int delay);
    void post(NET_ACT act, const std::string& body, Callback callback, int retries, int delay);
    void sendHttpDyTime(NET_ACT act, const std::string& query, Callback callback, int retries, int delay);
    void postDelayTime(NET_ACT act, const std::string& body, Callback callback, int retries, int delay);

    std::string getUrl(NET_ACT act) const;  // empty for what is not sent from here
    bool checkResponeDataStatus(NET_ACT act, const std::string& reply) const;

    // The callback gets "DOWNLOAD_PROGRESS50.00" and the like, at the end "DOWNLOAD_SCUESS" or
    // "DOWNLOAD_FAIL". False while the same address is being loaded.
    bool downloadFile(const std::string& url, const std::string& path, Callback callback,
                      const std::string& unused);

private:
    KestroNet() = default;

    engine::Downloader downloader;
    std::map<std::string, Callback> downloadCallbacks;  // by task
    std::map<std::string, int> downloadUrls;            // under way
};
