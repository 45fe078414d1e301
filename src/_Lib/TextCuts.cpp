/*
 * Finds the places to cut with the search functions of std::string, and for UTF-8 looks at the top
 * bits of single bytes.
 */
#include "_Lib/TextCuts.h"

#include <sstream>

std::string TextCuts::removeSuffix(const std::string& path) {
    const size_t dot = path.rfind('.');
    return dot == std::string::npos || dot + 1 == path.size() ? path : path.substr(0, dot);
}

std::string TextCuts::removePathFast(const std::string& path) {
    // Without a slash, npos + 1 wraps to 0 and the whole path is returned.
    return path.substr(path.rfind('/') + 1);
}

std::string TextCuts::lrTrim(const std::string& text) {
    constexpr const char* white = " \t\n\v\f\r";
    const size_t begin = text.find_first_not_of(white);
    if (begin == std::string::npos) return {};
    return text.substr(begin, text.find_last_not_of(white) + 1 - begin);
}

std::vector<std::string> TextCuts::splitStr(const std::string& text, char separator) {
    std::vector<std::string> pieces;
    std::istringstream stream(text);
    for (std::string piece; std::getline(stream, piece, separator);) pieces.push_back(lrTrim(piece));
    return pieces;
}

// Moves the cut back over continuation bytes. "aé" has 3 bytes; with size 2 the cut would fall
// inside "é", so only "a" is left.
std::string TextCuts::shorten(std::string text, size_t size) {
    if (text.size() <= size) return text;
    while (size > 0 && (text[size] & 0xC0) == 0x80) --size;
    text.resize(size);
    return text;
}

size_t TextCuts::getCharacterSize(char first) {
    const auto byte = static_cast<unsigned char>(first);
    return byte < 0xC0 ? 1 : byte < 0xE0 ? 2 : byte < 0xF0 ? 3 : byte < 0xF8 ? 4 : byte < 0xFC ? 5 : 6;
}
