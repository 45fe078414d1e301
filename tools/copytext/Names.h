#pragma once

#include <rapidjson/document.h>

// Checks names in the settings that a JSON Schema cannot judge. Throws the first mistake, with its place in
// `json`. Three members that rules of our schemas have besides the usual ones tell what to check:
// - "among" lists groups of the settings. The text must be a name in one of these groups; the nearest group
//   around the text counts.
// - "once": the text must differ from all other texts whose rule has "once".
// - "othersBegin": names that the schema does not list must begin with this text.
// A name that the schema does not list may be an operator's own, but not when it looks like a mistyped known
// one.
void checkNames(const rapidjson::Value& settings, const rapidjson::Value& schema, const std::string& json);
