/*
 * Sends one HTTP request and hands the status code and body of the response to the caller's
 * function.
 */
#include "AdSource/AskService.h"

#include "engine/scene/scheduler.h"
#include "sdk/core/Servers.h"

void askService(engine::HttpRequest::Method method, const std::string& host, const std::string& path,
                std::function<void(int statusCode, const std::string& body)> answered) {
    if (host.empty()) {
        // No request goes out without a host; the caller gets the same -1 as for a missing answer.
        return engine::scheduler().runOnMainThread([answered] { answered(-1, ""); });
    }
    engine::HttpClient::getInstance()->send(
        {.method = method, .url = addressOn(host, path)},
        [answered](const engine::HttpResponse& response) { answered(response.statusCode, response.data); });
}
