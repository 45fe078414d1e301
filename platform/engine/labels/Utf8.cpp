/*
 * Decodes and encodes UTF-8 by hand. Decoding accepts any bytes: `readSequence` checks one
 * character at a time, and a failed check costs one byte and yields a replacement sign.
 */
#include "engine/labels/Utf8.h"

#include <cstdint>

namespace engine {

namespace {

// Reads the first character of a text. Returns its length in bytes, or 0 when the text begins with malformed
// bytes.
size_t readSequence(std::string_view text, char32_t& character) {
    // The text must not be empty here; `decodeUtf8` sees to that.
    const auto lead = static_cast<uint8_t>(text[0]);
    if (lead < 0x80) {
        character = lead;
        return 1;
    }
    const size_t length = lead >= 0xF0 ? 4 : lead >= 0xE0 ? 3 : 2;
    // Below 0xC2 are continuation bytes and leads that could only start overlong forms; above 0xF4
    // the character would exceed 0x10FFFF.
    if (lead < 0xC2 || lead > 0xF4 || text.size() < length) return 0;
    character = lead & (0xFF >> (length + 1));
    for (size_t i = 1; i < length; ++i) {
        const auto next = static_cast<uint8_t>(text[i]);
        if ((next & 0xC0) != 0x80) return 0;
        character = character << 6 | (next & 0x3F);
    }
    const bool overlong = (length == 3 && character < 0x800) || (length == 4 && character < 0x10000);
    const bool surrogate = character >= 0xD800 && character < 0xE000;
    return overlong || surrogate || character > 0x10FFFF ? 0 : length;
}

}  // namespace

std::u32string decodeUtf8(std::string_view text) {
    std::u32string result;
    result.reserve(text.size());
    while (!text.empty()) {
        char32_t character = replacementSign;
        const size_t length = readSequence(text, character);
        result += length ? character : replacementSign;
        // Only one byte is skipped after an error, so that a valid character right behind it is
        // still found.
        text.remove_prefix(length ? length : 1);
    }
    return result;
}

std::string encodeUtf8(std::u32string_view text) {
    std::string result;
    for (const char32_t c : text) {
        if (c < 0x80) {
            result += static_cast<char>(c);
            continue;
        }
        const int more = c < 0x800 ? 1 : c < 0x10000 ? 2 : 3;
        // The lead byte has one high bit set for each byte of the sequence. For U+20AC `more` is
        // 2, which gives 0xE0 | 0x2 = 0xE2, followed by 0x82 and 0xAC.
        result += static_cast<char>((0xFF << (7 - more) & 0xFF) | c >> (6 * more));
        for (int i = more - 1; i >= 0; --i) result += static_cast<char>(0x80 | (c >> (6 * i) & 0x3F));
    }
    return result;
}

}  // namespace engine
