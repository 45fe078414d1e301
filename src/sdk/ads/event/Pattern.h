#pragma once
// Patterns for the names of the channels that installations come from.

#include <optional>
#include <regex>
#include <string>

namespace ad::event {

// A regular expression that must fit a whole text. An invalid expression fits no text.
class Pattern {
public:
    explicit Pattern(const std::string& expression) {
        try {
            regex.emplace(expression);
        } catch (const std::regex_error&) {
        }
    }

    // Tells whether the pattern fits the text. Names come from other apps and may have any length. Long names
    // fit no pattern, because the library's calls nest deeper with each letter.
    bool fits(const std::string& text) const {
        constexpr size_t longestName = 500;
        try {
            return regex && text.size() <= longestName && std::regex_match(text, *regex);
        } catch (const std::regex_error&) {  // the library gave up, because the search took too long
            return false;
        }
    }

private:
    std::optional<std::regex> regex;
};

}  // namespace ad::event
