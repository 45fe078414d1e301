#pragma once
// Texts between C++ (UTF-8) and Java (UTF-16). JNI's own "UTF" functions change emoji and the zero byte.

#include <string>
#include <string_view>

namespace engine {

// Whatever is malformed becomes U+FFFD: in UTF-8 every single bad byte, in UTF-16 a surrogate without its
// mate.
std::u16string utf16FromUtf8(std::string_view text);
std::string utf8FromUtf16(std::u16string_view text);

}  // namespace engine
