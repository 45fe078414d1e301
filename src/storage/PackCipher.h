#pragma once
// The cipher of the resource pack. The tool that makes packs uses it, too.

#include <cstddef>
#include <cstdint>
#include <string_view>

// Enciphers or deciphers bytes in place. `bytes` must begin with the first byte of a file. An empty key
// changes nothing.
void applyPackCipher(std::string_view key, uint8_t* bytes, size_t size);
