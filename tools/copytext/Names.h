#pragma once

#include <rapidjson/document.h>

// Names that a schema cannot judge. One that it does not know may be an operator's own, but not when it is a
// known one with a slip. One with "among" must also be a name in such a group of the settings: the nearest
// around it counts. Texts with "once" differ from each other wherever they stand. Where there is "othersBegin",
// names that the schema does not list begin so. Throws the first mistake; its place is found in `json`.
void checkNames(const rapidjson::Value& settings, const rapidjson::Value& schema, const std::string& json);
