#include "Classes/shapes/WeightText.h"

#include <algorithm>
#include <cstdlib>

std::string lrTrim(std::string_view text) {
    constexpr std::string_view whiteSpace = " \t\r\n\v\f";
    const size_t first = text.find_first_not_of(whiteSpace);
    if (first == std::string_view::npos) return {};
    return std::string(text.substr(first, text.find_last_not_of(whiteSpace) - first + 1));
}

std::vector<std::string> splitStr(std::string_view text, char separator) {
    std::vector<std::string> pieces;
    while (!text.empty()) {
        const size_t end = text.find(separator);
        pieces.push_back(lrTrim(text.substr(0, end)));
        if (end == std::string_view::npos) break;
        text.remove_prefix(end + 1);
    }
    return pieces;
}

int readNumber(const std::string& text) {
    constexpr long most = 1'000'000;
    return static_cast<int>(std::clamp(std::strtol(text.c_str(), nullptr, 10), -most, most));
}
