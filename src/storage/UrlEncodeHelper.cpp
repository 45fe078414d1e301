/*
 * Turns a text byte by byte into its encoded form and back, with `ToHex` and `FromHex` each
 * converting one half of a byte.
 */
#include "storage/UrlEncodeHelper.h"

#include <string_view>

std::string UrlEncodeHelper::url_encode(const std::string& text) {
    std::string encoded;
    // Unsigned, so that a byte above 127 does not turn negative in the shift below.
    for (const unsigned char byte : text) {
        const bool plain = (byte >= '0' && byte <= '9') || (byte >= 'A' && byte <= 'Z') ||
                           (byte >= 'a' && byte <= 'z') ||
                           std::string_view("-_.~").find(byte) != std::string_view::npos;
        if (plain) {
            encoded += static_cast<char>(byte);
        } else if (byte == ' ') {
            encoded += '+';
        } else {
            // The upper four bits come first: "/" is 47 = 2 * 16 + 15 and becomes "%2F".
            encoded += {'%', ToHex(byte >> 4), ToHex(byte & 15)};
        }
    }
    return encoded;
}

std::string UrlEncodeHelper::url_decode(const std::string& text) {
    std::string decoded;
    for (size_t i = 0; i < text.size(); ++i) {
        // A real "+" arrives as "%2B", because `url_encode` writes "+" for a blank only.
        if (text[i] == '+') {
            decoded += ' ';
        } else if (text[i] == '%' && i + 2 < text.size()) {
            decoded += static_cast<char>(16 * FromHex(text[i + 1]) + FromHex(text[i + 2]));
            i += 2;
        } else {
            decoded += text[i];  // also copies a "%" that has fewer than two characters after it
        }
    }
    return decoded;
}

// `value` must be 0 to 15: 11 gives 'A' + 1 = 'B'.
char ToHex(unsigned char value) {
    return static_cast<char>(value < 10 ? '0' + value : 'A' + value - 10);
}

unsigned char FromHex(unsigned char digit) {
    if (digit >= 'A' && digit <= 'Z') return digit - 'A' + 10;
    if (digit >= 'a' && digit <= 'z') return digit - 'a' + 10;
    return digit - '0';
}
