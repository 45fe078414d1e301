#pragma once

#include <string>

#include "json11/json11.hpp"

namespace json11 {

// For texts that need no word about what is wrong with them: null when one is no JSON.
inline Json parseOrNull(const std::string& text) {
    std::string problem;
    return Json::parse(text, problem);
}

}  // namespace json11
