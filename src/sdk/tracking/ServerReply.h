#pragma once
// What the company's servers answer.

#include <string>

#include "json11/json11.hpp"

// Null when the reply is damaged or none has come.
inline json11::Json parseReply(const std::string& reply) {
    std::string problem;
    return json11::Json::parse(reply, problem);
}

inline bool isAccepted(const std::string& reply) {
    return parseReply(reply)["status"] == json11::Json(1);
}
