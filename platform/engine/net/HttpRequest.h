#pragma once

#include <string>
#include <vector>

#include "engine/base/Handler.h"
#include "engine/base/Ref.h"

namespace engine {

class HttpClient;
class HttpResponse;

// A request for HttpClient: fill it in, send it, release it. It must not be changed after it was sent.
class HttpRequest : public Ref {
public:
    enum class Method { Get, Post };
    using Completion = Handler<void(HttpClient*, HttpResponse*)>;

    // Returns a request with one reference, which the caller releases after sending. The client keeps a
    // reference of its own until the request is done.
    static HttpRequest* create() { return new HttpRequest; }

    Method method = Method::Get;
    std::string url;
    std::vector<std::string> headers;  // whole lines, such as "Accept: text/plain"
    std::string body;
    std::string tag;
    void* userData = nullptr;
    Completion completion;  // called once, on the main thread; may be empty
};

}  // namespace engine
