#pragma once
// The XML form of dictionaries that sheets, particles, constants and texts come in.

#include <string>
#include <string_view>

#include "engine/base/Value.h"

namespace engine {

// Empty, after one log line that shows `name`, when the text is broken or its root is no dictionary.
ValueMap parsePropertyList(std::string_view xml, const std::string& name);

}  // namespace engine
