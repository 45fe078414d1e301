#pragma once

#include <string>

// Encodes texts for the query part of web addresses, and decodes them.
class UrlEncodeHelper {
public:
    // Encodes a text. Letters, digits and "-_.~" stay as they are, a blank becomes "+", and every other byte
    // becomes "%" and two hexadecimal digits.
    static std::string url_encode(const std::string& text);
    static std::string url_decode(const std::string& text);
};

char ToHex(unsigned char value);
unsigned char FromHex(unsigned char digit);
