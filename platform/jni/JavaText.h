#pragma once
// Converts texts between C++ (UTF-8) and Java (UTF-16). JNI's own "UTF" functions would change emoji and the
// zero byte.

#include <string>
#include <string_view>

namespace engine {

// Converts a text from UTF-8 to UTF-16. Every malformed byte becomes U+FFFD.
std::u16string utf16FromUtf8(std::string_view text);
// Converts a text from UTF-16 to UTF-8. Half a surrogate pair becomes U+FFFD.
std::string utf8FromUtf16(std::u16string_view text);

}  // namespace engine
