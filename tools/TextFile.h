#pragma once
// Texts that people write. Some programs save a mark before the first line, and a carriage return behind
// each: neither is part of what is read.

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <optional>
#include <string>

inline std::optional<std::string> readText(const std::filesystem::path& file) {
    std::ifstream stream(file, std::ios::binary);
    if (!stream || !std::filesystem::is_regular_file(file)) return std::nullopt;
    std::string text(std::istreambuf_iterator<char>(stream), {});
    if (text.starts_with("\xef\xbb\xbf")) text.erase(0, 3);
    std::erase(text, '\r');
    return text;
}

// The number of the line that holds this byte.
inline auto lineAt(const std::string& text, size_t offset) {
    return 1 + std::count(text.begin(), text.begin() + std::min(offset, text.size()), '\n');
}
