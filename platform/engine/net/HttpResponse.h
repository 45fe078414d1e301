#pragma once
// What came back for a request. Valid while its completion runs.

#include <string>

#include "engine/net/HttpRequest.h"

namespace engine {

class HttpResponse {
public:
    HttpResponse(HttpRequest* request, int statusCode, std::string data, std::string errorText)
        : request_(request),
          statusCode_(statusCode),
          data_(std::move(data)),
          errorText_(std::move(errorText)) {}

    bool succeeded() const { return statusCode_ >= 200 && statusCode_ <= 299; }
    int statusCode() const { return statusCode_; }  // -1 when no complete answer came
    // the body as it was sent, never unpacked; also that of a 404
    const std::string& data() const { return data_; }
    // "HTTP 404", or why there is no answer; empty on success
    const std::string& errorText() const { return errorText_; }
    HttpRequest* request() const { return request_; }

private:
    RefPtr<HttpRequest> request_;
    int statusCode_;
    std::string data_;
    std::string errorText_;
};

}  // namespace engine
