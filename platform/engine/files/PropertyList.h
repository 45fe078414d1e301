#pragma once
// Reads XML property lists, the files that hold sprite sheets, settings of particles, constants and texts.

#include <string>
#include <string_view>

#include "engine/base/Value.h"

namespace engine {

// Returns the dictionary at the root of the text. If the text is broken or has no dictionary there, returns
// an empty one and logs a line that shows `name`.
ValueMap parsePropertyList(std::string_view xml, const std::string& name);

}  // namespace engine
