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
    int statusCode() const { return statusCode_; }               // -1 without a complete answer
    const std::string& data() const { return data_; }            // as sent: never unpacked, also with a 404
    const std::string& errorText() const { return errorText_; }  // "HTTP 404", or why there is no answer
    HttpRequest* request() const { return request_; }

private:
    RefPtr<HttpRequest> request_;
    int statusCode_;
    std::string data_;
    std::string errorText_;
};

}  // namespace engine
