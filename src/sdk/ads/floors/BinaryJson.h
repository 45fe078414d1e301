#pragma once
// The binary JSON that newer versions of the model library write by default.

#include <string_view>

#include "json11/json11.hpp"

namespace ad {

// Reads a value in binary JSON. Returns null when the text is damaged.
json11::Json readBinaryJson(std::string_view text);

}  // namespace ad
