#pragma once

#include <filesystem>
#include <string>

// Settings such as "key = value" below "[section]" as JSON, for a schema: a group for each section, whose
// values are texts. Each line stays in its place.
std::string sectionsAsJson(const std::string& text);

// Throws when the players of a section, or of a group in a test that is open, would have no file of ads
// beside the settings: the game tells them so, and ends.
void checkAdFiles(const std::string& text, const std::filesystem::path& folder);
