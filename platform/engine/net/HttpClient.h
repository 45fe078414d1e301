#pragma once

#include <chrono>
#include <memory>

#include "engine/net/HttpRequest.h"
#include "engine/net/HttpResponse.h"

namespace engine {

// Sends requests to web servers, several at the same time, and hands over the answers on the main thread.
class HttpClient {
public:
    static HttpClient* getInstance();

    // Sends the request and returns at once. The request's `completion` is called exactly once, in a later
    // frame on the main thread, and always gets a response. Failed requests are not repeated. When the
    // program ends, requests under way get three more seconds.
    void send(HttpRequest* request);

    // Waits until no request is under way, but no longer than `longest`. Some completions may still have to
    // be called afterwards.
    void finish(std::chrono::seconds longest);

private:
    struct State;

    HttpClient();

    std::unique_ptr<State> state_;
};

}  // namespace engine
