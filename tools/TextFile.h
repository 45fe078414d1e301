#pragma once

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <optional>
#include <string>

// Reads a text that people write. Some editors save a byte order mark before the first line and a carriage
// return at the end of each line: both are left out. Returns nothing when the file cannot be read.
inline std::optional<std::string> readText(const std::filesystem::path& file) {
    std::ifstream stream(file, std::ios::binary);
    if (!stream || !std::filesystem::is_regular_file(file)) return std::nullopt;
    std::string text(std::istreambuf_iterator<char>(stream), {});
    if (text.starts_with("\xef\xbb\xbf")) text.erase(0, 3);
    std::erase(text, '\r');
    return text;
}

// Returns the number of the line, from 1 on, that holds the byte at `offset`.
inline auto lineAt(const std::string& text, size_t offset) {
    return 1 + std::count(text.begin(), text.begin() + std::min(offset, text.size()), '\n');
}
