#pragma once
// Sends requests side by side and answers on the main thread.

#include <memory>

#include "engine/net/HttpRequest.h"
#include "engine/net/HttpResponse.h"

namespace engine {

class HttpClient {
public:
    static HttpClient* getInstance();

    // Returns at once. The completion runs exactly once, in a later turn of the main thread, always with a
    // response. Nothing is retried. What is under way when the program ends gets three more seconds.
    void send(HttpRequest* request);

private:
    struct State;

    HttpClient();

    std::unique_ptr<State> state_;
};

}  // namespace engine
