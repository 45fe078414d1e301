#include "storage/PackCipher.h"

#include <numeric>
#include <utility>

// The cipher is RC4 with two differences: the second index is not set back to 0 after the key set-up, and the
// first index is 0 for the first byte, not 1.
void applyPackCipher(std::string_view key, uint8_t* bytes, size_t size) {
    if (key.empty()) return;
    uint8_t state[256];
    std::iota(state, state + 256, uint8_t{0});
    uint8_t other = 0;
    for (size_t i = 0; i < 256; ++i) {
        other += state[i] + static_cast<uint8_t>(key[i % key.size()]);
        std::swap(state[i], state[other]);
    }
    for (size_t n = 0; n < size; ++n) {
        uint8_t& current = state[n % 256];
        other += current;
        std::swap(current, state[other]);
        bytes[n] ^= state[static_cast<uint8_t>(current + state[other])];
    }
}
