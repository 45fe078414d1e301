#pragma once
// What the reader's tables say of the properties of a class.

#include <string>

#include "lumora/reader/PropertyTable.h"

namespace scenes {

using LumoraInfo::PropertyType;

// Null for an unknown name. Where the table has several types for one, the first will do.
const lumora::PropertyRow* findRow(const lumora::PropertyTable& table, const std::string& name);

// The same for a property that timelines animate.
const lumora::PropertyRow* findAnimatedRow(const lumora::PropertyTable& table, const std::string& name);

// The name in the table that is most like this one.
std::string nearestName(const lumora::PropertyTable& table, const std::string& name);

// Fonts, pictures and files come first in a node: sizes, texts and blending are set on what they bring.
bool isLoadedFirst(PropertyType type);

}  // namespace scenes
