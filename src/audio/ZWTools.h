#pragma once
// Splits the names of sound banks and the lines of their descriptions.

#include <string>
#include <vector>

namespace zw {

struct ZWTools {
    // removeExtension, removeLastPathComponent and getLastPathComponent return the whole text when it has no
    // dot or no slash.
    static std::string removeExtension(const std::string& text);
    static std::string removeLastPathComponent(const std::string& text);
    static std::string getLastPathComponent(const std::string& text);

    // Cuts the text off at its first CR and adds its pieces to `out`, without the empty ones.
    static void splitString(std::string& text, char delimiter, std::vector<std::string>& out);
};

}  // namespace zw
