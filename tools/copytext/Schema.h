#pragma once

#include <filesystem>
#include <string>

// Checks the settings in `json` by the JSON Schema in the file `schema`. Throws a Mistake for the first
// fault, which tells operators in a sentence what is wrong.
void checkBySchema(const std::string& json, const std::filesystem::path& schema);
