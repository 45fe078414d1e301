#pragma once

#include <rapidjson/document.h>

// Checks names in the settings, as far as a JSON Schema cannot judge them. Throws a Mistake for the first
// wrong name. `json` is the text from which the settings were parsed in place (`ParseInsitu`); the offset of
// the Mistake is a position in this text. Our schemas have three keywords of their own for these checks:
// - "among" lists the names of groups in the settings. The text must be a name in one of these groups. If
//   several groups have the same name, the one nearest to the text counts.
// - "once": the text must differ from all other texts whose rule has "once".
// - "othersBegin": the names that the schema does not list must begin with this text.
// Operators may add names that the schema does not list. But such a name is a mistake if it looks like a
// mistyped name from the schema.
void checkNames(const rapidjson::Value& settings, const rapidjson::Value& schema, const char* json);
