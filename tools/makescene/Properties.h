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

// Lower ones come first in a node, wherever they stand in the source. Sizes, texts and blending are set on
// what fonts, pictures and files bring, a frame's number behind its prefix, and a first burst needs the rate.
int getOrder(PropertyType type, const std::string& name);

}  // namespace scenes
