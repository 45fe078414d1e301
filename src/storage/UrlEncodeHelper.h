#pragma once
// The form of texts in the query part of web addresses.

#include <string>

class UrlEncodeHelper {
public:
    // Letters, digits and "-_.~" stay, a blank becomes "+", every other byte "%" and two digits.
    static std::string url_encode(const std::string& text);
    static std::string url_decode(const std::string& text);
};

char ToHex(unsigned char value);
unsigned char FromHex(unsigned char digit);
