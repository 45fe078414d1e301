#pragma once

#include <functional>
#include <string>

#include "engine/net/HttpClient.h"

constexpr int httpOk = 200;

// Sends a request to a web service, mostly of another company. `answered` runs later on the main thread. Its
// status code is -1 when no answer came, or when the host is empty (see `Servers`).
void askService(engine::HttpRequest::Method method, const std::string& host, const std::string& path,
                std::function<void(int statusCode, const std::string& body)> answered);
