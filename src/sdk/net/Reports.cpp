#include "sdk/net/Reports.h"

#include "engine/files/Codecs.h"
#include "engine/net/HttpClient.h"
#include "engine/scene/scheduler.h"
#include "sdk/core/Parts.h"
#include "sdk/net/ServerReply.h"

using engine::HttpRequest;
using engine::HttpResponse;

namespace {

constexpr int httpOk = 200;

// Returns the answer as a text. A packed answer is unpacked, and cut at its first zero byte.
std::string textOf(const HttpResponse& response, bool isPacked) {
    return isPacked ? engine::inflate(response.data).takeText().c_str() : response.data;
}

void retry(const Report& report) {
    if (report.retries < 1) return report.callback("NETWORK_FAIL");
    Report next = report;
    --next.retries;
    sendReportLater(next);
}

}  // namespace

void sendReport(const Report& report) {
    const NetEndpoint endpoint = netEndpoint(report.client, report.act);
    // A report without an address counts as a failed attempt. If it were sent, its query would be taken for
    // the name of a server.
    if (endpoint.url.empty()) return engine::scheduler().runOnMainThread([report] { retry(report); });

    HttpRequest request{.url = endpoint.url + report.query};
    if (report.body) {
        request.method = HttpRequest::Method::Post;
        request.body = report.body->c_str();  // the body is cut at its first zero byte
    }
    const auto takeAnswer = [report, isPacked = endpoint.isPacked](const HttpResponse& response) {
        if (response.statusCode != httpOk) return retry(report);
        const std::string answer = textOf(response, isPacked);
        if (!isAnswerAccepted(report.client, report.act, answer)) return retry(report);
        report.callback(answer);
    };
    engine::HttpClient::getInstance()->send(request, takeAnswer);
}

void sendReportLater(const Report& report) {
    static const char target = 0;  // its address marks the timers of reports
    const std::string key = std::to_string(report.act) + "_" + tool().randomString(5);
    engine::scheduler().scheduleOnce([report](float) { sendReport(report); }, &target,
                                     static_cast<float>(report.delay), key);
}

bool isAnswerAccepted(NetClient client, NET_ACT act, const std::string& answer) {
    return !netEndpoint(client, act).checksStatus || isAccepted(answer);
}
