/*
 * Converts between the UTF-8 of C++ and the UTF-16 of Java by way of whole code points, splitting
 * those from U+10000 up into surrogate pairs and joining such pairs again.
 */
#include "jni/JavaText.h"

#include "engine/labels/Utf8.h"

namespace engine {

static bool isHighSurrogate(char32_t unit) {
    return unit >= 0xd800 && unit < 0xdc00;
}

static bool isLowSurrogate(char32_t unit) {
    return unit >= 0xdc00 && unit < 0xe000;
}

std::u16string utf16FromUtf8(std::string_view text) {
    std::u16string units;
    units.reserve(text.size());
    for (const char32_t letter : decodeUtf8(text)) {
        if (letter < 0x10000) {
            units += static_cast<char16_t>(letter);
        } else {
            // 0xd7c0 is 0xd800 minus 0x40, which takes off the 0x10000 before the split. U+1F600
            // gives 0xd83d and 0xde00.
            units += static_cast<char16_t>(0xd7c0 + (letter >> 10));
            units += static_cast<char16_t>(0xdc00 + (letter & 0x3ff));
        }
    }
    return units;
}

std::string utf8FromUtf16(std::u16string_view text) {
    std::u32string letters;
    letters.reserve(text.size());
    for (size_t i = 0; i < text.size(); ++i) {
        char32_t letter = text[i];
        if (isHighSurrogate(letter) && i + 1 < text.size() && isLowSurrogate(text[i + 1])) {
            // `++i` consumes the second half, so that the loop doesn't read it again as a lone
            // one.
            letter = 0x10000 + ((letter - 0xd800) << 10) + (text[++i] - 0xdc00u);
        } else if (isHighSurrogate(letter) || isLowSurrogate(letter)) {
            letter = replacementSign;
        }
        letters += letter;
    }
    return encodeUtf8(letters);
}

}  // namespace engine
