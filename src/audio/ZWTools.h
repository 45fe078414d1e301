#pragma once
// Cuts the names of sound banks and the lines of their descriptions apart.

#include <string>
#include <vector>

namespace zw {

struct ZWTools {
    // Each gives the whole text when it has no dot or slash.
    static std::string removeExtension(const std::string& text);
    static std::string removeLastPathComponent(const std::string& text);
    static std::string getLastPathComponent(const std::string& text);

    // Ends the text at its first CR and adds its pieces, but for empty ones, to `out`.
    static void splitString(std::string& text, char delimiter, std::vector<std::string>& out);
};

}  // namespace zw
