#include "AdSource/AskService.h"

#include "engine/net/HttpClient.h"
#include "engine/scene/scheduler.h"
#include "sdk/core/Servers.h"

void askService(engine::HttpRequest::Method method, const std::string& host, const std::string& path,
                std::function<void(int statusCode, const std::string& body)> answered) {
    if (host.empty()) {
        return engine::scheduler().runOnMainThread([answered] { answered(-1, ""); });
    }
    engine::HttpRequest* const request = engine::HttpRequest::create();
    request->method = method;
    request->url = addressOn(host, path);
    request->completion = [answered](engine::HttpClient*, engine::HttpResponse* response) {
        answered(response->statusCode(), response->data());
    };
    engine::HttpClient::getInstance()->send(request);
    request->release();
}
