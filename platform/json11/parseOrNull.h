#pragma once

#include <string>

#include "json11/json11.hpp"

namespace json11 {

// Reads a JSON text. Returns a null value if it is damaged, and does not tell why.
inline Json parseOrNull(const std::string& text) {
    std::string problem;
    return Json::parse(text, problem);
}

}  // namespace json11
