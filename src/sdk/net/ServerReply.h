#pragma once

#include <string>

#include "json11/parseOrNull.h"

// Returns whether one of the company's servers has accepted a request. Its answer then has the status 1.
inline bool isAccepted(const std::string& reply) {
    return json11::parseOrNull(reply)["status"] == json11::Json(1);
}
