#pragma once
// Sends requests side by side and answers on the main thread.

#include <chrono>
#include <memory>

#include "engine/net/HttpRequest.h"
#include "engine/net/HttpResponse.h"

namespace engine {

class HttpClient {
public:
    static HttpClient* getInstance();

    // Sends the request and returns at once. Its `completion` is called exactly once, in a later frame on the
    // main thread, and always gets a response. Failed requests are not repeated. Those under way when the
    // program ends get three more seconds.
    void send(HttpRequest* request);

    // Waits until no request is under way, but not longer than this. Some completions may still have to be
    // called.
    void finish(std::chrono::seconds longest);

private:
    struct State;

    HttpClient();

    std::unique_ptr<State> state_;
};

}  // namespace engine
