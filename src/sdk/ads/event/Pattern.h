#pragma once
// Patterns for names of install channels.

#include <optional>
#include <regex>
#include <string>

namespace ad::event {

// A regular expression that must fit a whole text. An invalid expression fits none.
class Pattern {
public:
    explicit Pattern(const std::string& expression) {
        try {
            regex.emplace(expression);
        } catch (const std::regex_error&) {
        }
    }

    // Names come from other apps and may have any length. Long ones fit nothing, because the library goes a
    // few calls deeper for each letter.
    bool fits(const std::string& text) const {
        constexpr size_t longestName = 500;
        try {
            return regex && text.size() <= longestName && std::regex_match(text, *regex);
        } catch (const std::regex_error&) {  // the search would take too long
            return false;
        }
    }

private:
    std::optional<std::regex> regex;
};

}  // namespace ad::event
