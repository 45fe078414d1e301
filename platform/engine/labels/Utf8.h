#pragma once
// Converts texts between UTF-8 and UTF-32.

#include <string>
#include <string_view>

namespace engine {

inline constexpr char32_t replacementSign = 0xFFFD;

// Returns the characters of a UTF-8 text. Every malformed byte becomes one replacement sign.
std::u32string decodeUtf8(std::string_view text);
std::string encodeUtf8(std::u32string_view text);

}  // namespace engine
