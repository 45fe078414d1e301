#pragma once

#include <filesystem>
#include <string>

// Turns settings, which are lines such as "key = value" below "[section]", into JSON that a schema can judge.
// Each section becomes a group whose values are texts. Each setting stays in the line that it was in.
std::string sectionsAsJson(const std::string& text);

// Checks that the settings name a file of ads for all players, and that every file of ads that the settings
// name is in `folder`. Throws a Mistake otherwise: without the name, the game would have no ad configuration,
// and without the file, it would end with a message. Checks the section [ad_init] and, while the test
// [ab_test] is open, the sections of its groups.
void checkAdFiles(const std::string& text, const std::filesystem::path& folder);
