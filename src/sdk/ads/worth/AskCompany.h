#pragma once

#include <functional>
#include <string>

#include "AdSource/AskService.h"

namespace ad {

// Asks one of the company's servers. `answered` runs later, on the main thread, and only after a good answer
// (status 200).
inline void askCompany(const std::string& host, const std::string& path,
                       std::function<void(const std::string& body)> answered) {
    constexpr int ok = 200;
    askService(engine::HttpRequest::Method::Get, host, path,
               [answered = std::move(answered)](int statusCode, const std::string& body) {
                   if (statusCode == ok) answered(body);
               });
}

}  // namespace ad
