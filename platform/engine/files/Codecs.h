#pragma once
// Digests, Base64 and packing of bytes in memory.

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/files/Data.h"

namespace engine {

std::array<uint8_t, 16> md5(std::string_view bytes);
std::string md5Hex(std::string_view bytes);  // 32 lower-case digits

std::string base64Encode(std::string_view bytes);

// Skips blanks and line ends. Null for any other foreign character or a wrong length.
Data base64Decode(std::string_view text);

std::string deflate(std::string_view bytes);  // zlib, quickly rather than small

// zlib or gzip, told apart by the header. Null for damaged or cut data and above 256 MiB.
Data inflate(std::string_view bytes);

}  // namespace engine
