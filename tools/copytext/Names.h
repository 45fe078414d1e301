#pragma once

#include <rapidjson/document.h>

// Throws a Mistake for the first name in the settings that breaks "among", "once" or "othersBegin" in the
// schema (see Names.cpp), or looks mistyped. `json` is the text from which the settings were parsed in place.
void checkNames(const rapidjson::Value& settings, const rapidjson::Value& schema, const char* json);
