#pragma once
// Patterns for names of install channels.

#include <optional>
#include <regex>
#include <string>

namespace ad::event {

// A regular expression that has to fit a whole text. A wrong one fits none.
class Pattern {
public:
    explicit Pattern(const std::string& expression) {
        try {
            regex.emplace(expression);
        } catch (const std::regex_error&) {
        }
    }

    bool fits(const std::string& text) const {
        try {
            return regex && std::regex_match(text, *regex);
        } catch (const std::regex_error&) {  // too much work
            return false;
        }
    }

private:
    std::optional<std::regex> regex;
};

}  // namespace ad::event
