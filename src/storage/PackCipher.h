#pragma once
// The cipher of the resource pack, which also the tool that makes packs uses.

#include <cstddef>
#include <cstdint>
#include <string_view>

// Enciphers and deciphers in place, from the first byte of a file on. An empty key changes nothing.
void applyPackCipher(std::string_view key, uint8_t* bytes, size_t size);
