#pragma once

#include <cstddef>
#include <cstdint>
#include <string_view>

// Enciphers or deciphers bytes of the resource pack in place. `bytes` must begin with the first byte of a
// file. An empty key changes nothing.
void applyPackCipher(std::string_view key, uint8_t* bytes, size_t size);
