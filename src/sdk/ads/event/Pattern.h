#pragma once

#include <optional>
#include <regex>
#include <string>

namespace ad::event {

// A regular expression for the names of the channels that installations come from. It must fit the whole
// name. An invalid expression fits none.
class Pattern {
public:
    explicit Pattern(const std::string& expression) {
        try {
            regex.emplace(expression);
        } catch (const std::regex_error&) {
        }
    }

    // Tells whether the pattern fits the text. Texts of more than 500 characters fit no pattern: for each
    // character `std::regex_match` calls itself once more, so a long text could end the program.
    bool fits(const std::string& text) const {
        constexpr size_t longestName = 500;
        try {
            return regex && text.size() <= longestName && std::regex_match(text, *regex);
        } catch (const std::regex_error&) {  // `std::regex_match` gave up, because the search took too long
            return false;
        }
    }

private:
    std::optional<std::regex> regex;
};

}  // namespace ad::event
