#pragma once

#include <string>

#include "engine/net/HttpRequest.h"

namespace engine {

// What a web server has answered to a request. It is valid only while the request's completion runs.
class HttpResponse {
public:
    HttpResponse(HttpRequest* request, int statusCode, std::string data, std::string errorText)
        : request_(request),
          statusCode_(statusCode),
          data_(std::move(data)),
          errorText_(std::move(errorText)) {}

    bool succeeded() const { return statusCode_ >= 200 && statusCode_ <= 299; }
    int statusCode() const { return statusCode_; }  // the HTTP status; -1 when no complete answer came
    // Returns the body of the answer as the server has sent it, never unpacked. An error such as 404 may have
    // a body, too.
    const std::string& data() const { return data_; }
    // Returns what went wrong: the status, such as "HTTP 404", or why there is no answer. Empty on success.
    const std::string& errorText() const { return errorText_; }
    HttpRequest* request() const { return request_; }

private:
    RefPtr<HttpRequest> request_;
    int statusCode_;
    std::string data_;
    std::string errorText_;
};

}  // namespace engine
