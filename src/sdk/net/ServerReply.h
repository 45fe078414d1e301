#pragma once
// Reads the answers of the company's servers.

#include <string>

#include "json11/parseOrNull.h"

inline bool isAccepted(const std::string& reply) {
    return json11::parseOrNull(reply)["status"] == json11::Json(1);
}
