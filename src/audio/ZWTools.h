#pragma once

#include <string>
#include <vector>

namespace zw {

// Splits the names of sound banks and the lines of their descriptions.
struct ZWTools {
    // removeExtension returns what stands before the last dot, removeLastPathComponent what stands before the
    // last slash, and getLastPathComponent what follows the last slash. Without a dot or slash, they return
    // the whole text.
    static std::string removeExtension(const std::string& text);
    static std::string removeLastPathComponent(const std::string& text);
    static std::string getLastPathComponent(const std::string& text);

    // Cuts the text off at its first CR, splits it at each delimiter, and adds the pieces that are not empty
    // to `out`.
    static void splitString(std::string& text, char delimiter, std::vector<std::string>& out);
};

}  // namespace zw
