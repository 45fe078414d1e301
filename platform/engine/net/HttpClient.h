#pragma once

#include <chrono>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Handler.h"

namespace engine {

struct HttpRequest {
    enum class Method { Get, Post };

    Method method = Method::Get;
    std::string url = {};
    std::vector<std::string> headers = {};  // whole lines, such as "Accept: text/plain"
    std::string body = {};
    std::string tag = {};  // names the request for whoever debugs; not sent
};

struct HttpResponse {
    int statusCode = -1;  // the HTTP status; -1 when no complete answer came
    // The body of the answer as the server has sent it, never unpacked. An error such as 404 may have a body,
    // too.
    std::string data = {};
    // What went wrong: the status, such as "HTTP 404", or why there is no answer. Empty on success.
    std::string errorText = {};

    bool succeeded() const { return statusCode >= 200 && statusCode <= 299; }
};

// Sends requests to web servers, several at the same time, and hands over the answers on the main thread.
class HttpClient {
public:
    using Completion = Handler<void(const HttpResponse&)>;

    static HttpClient* getInstance();

    // Sends the request and returns at once. `completion`, if there is one, is called exactly once, in a
    // later frame on the main thread. Failed requests are not repeated. When the program ends, requests under
    // way get three more seconds.
    void send(const HttpRequest& request, Completion completion = {});

    // Waits until no request is under way, but no longer than `longest`. Some completions may still have to
    // be called afterwards.
    void finish(std::chrono::seconds longest);

private:
    struct State;

    HttpClient();

    std::unique_ptr<State> state_;
};

}  // namespace engine
