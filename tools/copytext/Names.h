#pragma once

#include <rapidjson/document.h>

// Checks names in the settings that a JSON Schema cannot judge. Throws the first mistake with its place in
// `json`, the text that the settings were parsed from in place (`ParseInsitu`). Our schemas have three
// keywords of their own for this:
// - "among" lists groups of the settings. The text must be a name in one of these. If several groups
//   are called so, the one nearest to the text counts.
// - "once" means that the text must differ from all other texts with "once".
// - "othersBegin" is how all names must begin that the schema does not list.
// A name that the schema does not list may be an operator's own, but not when it looks like a mistyped known
// one.
void checkNames(const rapidjson::Value& settings, const rapidjson::Value& schema, const char* json);
