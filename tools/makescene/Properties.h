#pragma once
// Looks up the properties of a class in the tables of the scene reader.

#include <string>

#include "lumora/reader/PropertyTable.h"

namespace scenes {

using LumoraInfo::PropertyType;

// Returns the property with this name, or null. If the table has several types for the name, returns the
// first.
const lumora::PropertyRow* findRow(const lumora::PropertyTable& table, const std::string& name);

// Returns the property with this name if timelines can animate it, otherwise null.
const lumora::PropertyRow* findAnimatedRow(const lumora::PropertyTable& table, const std::string& name);

// Returns the name in the table that is most like `name`.
std::string nearestName(const lumora::PropertyTable& table, const std::string& name);

// Returns the number by which the properties of a node are sorted when they are written, lowest first. Fonts,
// pictures and files must come before the sizes, texts and blending that change them, the prefix of frames
// before the frame's number, and the emission rate before the first burst.
int getOrder(PropertyType type, const std::string& name);

}  // namespace scenes
