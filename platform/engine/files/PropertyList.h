#pragma once

#include <string>
#include <string_view>

#include "engine/base/Value.h"

namespace engine {

// Reads an XML property list, which may hold a sprite sheet, settings of particles, constants or texts.
// Returns the dictionary at its root. If the text is broken or has no dictionary there, returns an empty one
// and logs a line that shows `name`.
ValueMap parsePropertyList(std::string_view xml, const std::string& name);

}  // namespace engine
