#include "jni/JavaText.h"

#include <cstdint>

namespace engine {
namespace {

constexpr char32_t replacement = 0xfffd;

constexpr bool isHighSurrogate(char32_t unit) {
    return unit >= 0xd800 && unit < 0xdc00;
}
constexpr bool isLowSurrogate(char32_t unit) {
    return unit >= 0xdc00 && unit < 0xe000;
}

struct Letter {
    char32_t code;
    size_t length;
};

// The first letter of a text that is not empty. Over-long forms, surrogates and codes past the last one are
// malformed.
Letter firstLetter(std::string_view text) {
    const auto lead = static_cast<uint8_t>(text[0]);
    if (lead < 0x80) return {lead, 1};

    const size_t length = lead >= 0xf0 ? 4 : lead >= 0xe0 ? 3 : 2;
    if (lead < 0xc2 || lead > 0xf4 || text.size() < length) return {replacement, 1};
    char32_t code = lead & (0xff >> (length + 1));
    for (size_t i = 1; i < length; ++i) {
        const auto byte = static_cast<uint8_t>(text[i]);
        if ((byte & 0xc0) != 0x80) return {replacement, 1};
        code = code << 6 | (byte & 0x3f);
    }
    constexpr char32_t least[] = {0, 0, 0x80, 0x800, 0x10000};
    if (code < least[length] || code > 0x10ffff || isHighSurrogate(code) || isLowSurrogate(code)) {
        return {replacement, 1};
    }
    return {code, length};
}

void appendUtf8(std::string& text, char32_t code) {
    const auto tail = [&](int shift) { text += static_cast<char>(0x80 | (code >> shift & 0x3f)); };
    if (code < 0x80) {
        text += static_cast<char>(code);
    } else if (code < 0x800) {
        text += static_cast<char>(0xc0 | code >> 6);
        tail(0);
    } else if (code < 0x10000) {
        text += static_cast<char>(0xe0 | code >> 12);
        tail(6);
        tail(0);
    } else {
        text += static_cast<char>(0xf0 | code >> 18);
        tail(12);
        tail(6);
        tail(0);
    }
}

}  // namespace

std::u16string utf16FromUtf8(std::string_view text) {
    std::u16string units;
    units.reserve(text.size());
    while (!text.empty()) {
        const Letter letter = firstLetter(text);
        text.remove_prefix(letter.length);
        if (letter.code < 0x10000) {
            units += static_cast<char16_t>(letter.code);
        } else {
            units += static_cast<char16_t>(0xd7c0 + (letter.code >> 10));
            units += static_cast<char16_t>(0xdc00 + (letter.code & 0x3ff));
        }
    }
    return units;
}

std::string utf8FromUtf16(std::u16string_view text) {
    std::string bytes;
    bytes.reserve(text.size());
    for (size_t i = 0; i < text.size(); ++i) {
        char32_t code = text[i];
        if (isHighSurrogate(code) && i + 1 < text.size() && isLowSurrogate(text[i + 1])) {
            code = 0x10000 + ((code - 0xd800) << 10) + (text[++i] - 0xdc00u);
        } else if (isHighSurrogate(code) || isLowSurrogate(code)) {
            code = replacement;
        }
        appendUtf8(bytes, code);
    }
    return bytes;
}

}  // namespace engine
