#pragma once

#include <string_view>

#include "json11/json11.hpp"

namespace ad {

// Reads a value in binary JSON, the form in which newer versions of XGBoost write models by default. Returns
// null when the text is damaged.
json11::Json readBinaryJson(std::string_view text);

}  // namespace ad
