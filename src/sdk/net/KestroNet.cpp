/*
 * Turns each call into a `Report` marked with `NetClient::KestroNet` and leaves sending, checking
 * and repeating to the functions of Reports.h. A report carries either a query or a body.
 */
#include "sdk/net/KestroNet.h"

#include "sdk/net/Reports.h"

KestroNet* KestroNet::getInstance() {
    static auto* const only = new KestroNet;
    return only;
}

void KestroNet::sendHttp(NET_ACT act, const std::string& query, Callback callback, int retries, int delay) {
    sendReport({NetClient::KestroNet, act, query, {}, callback, retries, delay});
}

void KestroNet::post(NET_ACT act, const std::string& body, Callback callback, int retries, int delay) {
    // A body that is set makes the request a POST, even if its text is empty. The empty query
    // leaves the address as the table gives it.
    sendReport({NetClient::KestroNet, act, "", body, callback, retries, delay});
}

void KestroNet::sendHttpDyTime(NET_ACT act, const std::string& query, Callback callback, int retries,
                               int delay) {
    sendReportLater({NetClient::KestroNet, act, query, {}, callback, retries, delay});
}

void KestroNet::postDelayTime(NET_ACT act, const std::string& body, Callback callback, int retries,
                              int delay) {
    sendReportLater({NetClient::KestroNet, act, "", body, callback, retries, delay});
}

std::string KestroNet::getUrl(NET_ACT act) const {
    return netEndpoint(NetClient::KestroNet, act).url;
}

bool KestroNet::checkResponeDataStatus(NET_ACT act, const std::string& reply) const {
    return isAnswerAccepted(NetClient::KestroNet, act, reply);
}

bool KestroNet::downloadFile(const std::string& url, const std::string& path, Callback callback,
                             const std::string& /*unused*/) {
    // Asks for progress texts, unlike `GameToolNet::downloadFile`, and passes on whether the load
    // was started.
    return loads.start(url, path, std::move(callback), true);
}
