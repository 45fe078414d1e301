#pragma once

#include <filesystem>
#include <string>

// Turns settings such as "key = value" below "[section]" into JSON that a schema can judge: a group for each
// section, whose values are texts. Each line keeps its number.
std::string sectionsAsJson(const std::string& text);

// Throws when settings name no file of ads for some players, or one that is not in `folder`: the game would
// end with a message. Checks [ad_init] and, while the test [ab_test] is open, the sections of its groups.
void checkAdFiles(const std::string& text, const std::filesystem::path& folder);
