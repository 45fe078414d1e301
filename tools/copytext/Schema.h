#pragma once
// Checks settings against a JSON Schema, and tells operators in a sentence what is wrong.

#include <filesystem>
#include <string>

// Throws the first mistake in the settings `json`.
void checkBySchema(const std::string& json, const std::filesystem::path& schema);
