#pragma once

#include <string>

// Settings such as "key = value" below "[section]" as JSON, for a schema: a group for each section, whose
// values are texts. Each line stays in its place.
std::string sectionsAsJson(const std::string& text);
