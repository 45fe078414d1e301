#pragma once
// Makes MD5 digests, converts bytes to Base64 and back, and compresses and unpacks
// bytes.

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/files/Data.h"

namespace engine {

std::array<uint8_t, 16> md5(std::string_view bytes);
std::string md5Hex(std::string_view bytes);  // returns the MD5 digest as 32 lower-case hex digits

std::string base64Encode(std::string_view bytes);

// Decodes a Base64 text. Blanks and line ends are skipped. Returns null data when the text has a wrong length
// or holds any other character outside the Base64 alphabet.
Data base64Decode(std::string_view text);

// Compresses bytes to the zlib format. This is fast, but the result is not as small as it could be.
std::string deflate(std::string_view bytes);

// Unpacks data in zlib or gzip form. Returns null data when it is damaged or cut off, or unpacks to more than
// 256 MiB.
Data inflate(std::string_view bytes);

}  // namespace engine
