/*
 * Cuts names at their last dot or slash and splits lines into pieces.
 */
#include "audio/ZWTools.h"

#include <algorithm>
#include <sstream>

namespace zw {

std::string ZWTools::removeExtension(const std::string& text) {
    return text.substr(0, text.rfind('.'));
}

std::string ZWTools::removeLastPathComponent(const std::string& text) {
    return text.substr(0, text.rfind('/'));
}

std::string ZWTools::getLastPathComponent(const std::string& text) {
    // Without a slash, `rfind` gives npos, and adding 1 wraps it to 0, the start of the text.
    return text.substr(text.rfind('/') + 1);
}

void ZWTools::splitString(std::string& text, char delimiter, std::vector<std::string>& out) {
    // npos is the largest size, so a text without a CR keeps its length.
    text.resize(std::min(text.find('\r'), text.size()));
    std::istringstream pieces(text);
    for (std::string piece; std::getline(pieces, piece, delimiter);) {
        if (!piece.empty()) out.push_back(piece);
    }
}

}  // namespace zw
