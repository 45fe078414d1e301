/*
 * Trims, splits, searches and replaces in texts, and writes integers as bits or as digits of 6
 * bits. Functions that take a text by value return a changed copy, while those that take a plain
 * reference change the caller's text. The single 6-bit digits come from JsonStore, so numbers
 * written here use the same alphabet as there.
 */
#include "ui/qj/str.h"

#include <algorithm>
#include <cstdint>
#include <cstdio>
#include <regex>
#include <sstream>

#include "engine/services/Log.h"
#include "storage/JsonStore.h"

namespace qj::str {

namespace {

// Returns all bits of the value, with a blank between groups of `group` bits, counted from the left. If the
// last group would be shorter, its bits join the group before.
template <class Integer>
std::string bitsOf(Integer value, int group) {
    constexpr int width = sizeof(Integer) * 8;
    // A group size below 1 or above half the width gives one group without blanks. An int of 32
    // bits in groups of 5 has 6 groups, and the last one takes 7 bits.
    const int groups = group >= 1 && group <= width / 2 ? width / group : 1;
    std::string text;
    for (int i = 0; i < width; ++i) {
        if (i > 0 && groups > 1 && i % group == 0 && i / group < groups) text += ' ';
        text += value >> (width - 1 - i) & 1 ? '1' : '0';
    }
    return text;
}

}  // namespace

std::string lTrim(std::string text) {
    // For a text of blanks only, the search returns npos and everything is erased.
    return text.erase(0, text.find_first_not_of(' '));
}

std::string rTrim(std::string text) {
    // If there are only blanks, npos + 1 wraps to 0 and the whole text goes.
    return text.erase(text.find_last_not_of(' ') + 1);
}

std::string trim(std::string text) {
    return lTrim(rTrim(std::move(text)));
}

std::vector<std::string> strSplit(const std::string& text, char delimiter) {
    std::vector<std::string> pieces;
    std::istringstream stream(text);
    // Empty pieces inside the text stay: "a,,b," gives "a", "" and "b". An empty text gives no
    // pieces.
    for (std::string piece; std::getline(stream, piece, delimiter);) pieces.push_back(piece);
    return pieces;
}

// Replaces the pattern wherever it occurs in the text. An empty pattern replaces nothing.
std::string& string_replace_all(std::string& text, const std::string& pattern,
                                const std::string& replacement) {
    if (pattern.empty()) return text;
    // The search goes on behind the inserted text, so replacing "a" by "aa" comes to an end.
    for (size_t at = 0; (at = text.find(pattern, at)) != std::string::npos; at += replacement.size()) {
        text.replace(at, pattern.size(), replacement);
    }
    return text;
}

bool startsWith(const std::string& text, const std::string& prefix) {
    return text.starts_with(prefix);
}

std::string lastPathComponent(const std::string& path) {
    // Without a slash, npos + 1 is 0 and the whole path is returned. A path that ends in a slash
    // gives an empty text.
    return path.substr(path.rfind('/') + 1);
}

void toUpper(std::string& text) {
    for (char& letter : text) {
        if (letter >= 'a' && letter <= 'z') letter += 'A' - 'a';
    }
}

void toLower(std::string& text) {
    for (char& letter : text) {
        if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
    }
}

// Goes through the text once, and at each place the first fitting pair in the list wins. With "%1"
// for "%2" and "%2" for "x", the text "%1%2" becomes "%2x", because the inserted "%2" is skipped.
std::string fillIn(std::string text, const std::vector<std::pair<std::string, std::string>>& values) {
    for (size_t at = 0; at < text.size();) {
        const auto found = std::ranges::find_if(values, [&](const auto& value) {
            return !value.first.empty() && text.compare(at, value.first.size(), value.first) == 0;
        });
        if (found != values.end()) text.replace(at, found->first.size(), found->second);
        at += found != values.end() ? found->second.size() : 1;
    }
    return text;
}

// Replaces all matches of regular expressions. A pattern that is no regular expression is logged and replaces
// nothing.
std::string str_regex_replace(std::string text,
                              const std::vector<std::pair<std::string, std::string>>& replacements) {
    for (const auto& [pattern, replacement] : replacements) {
        try {
            // The text is assigned only after the replacement has succeeded, so a bad pattern
            // leaves the result of the pairs before it.
            text = std::regex_replace(text, std::regex(pattern), replacement);
        } catch (const std::regex_error& problem) {
            engine::log("%s is no pattern: %s", pattern.c_str(), problem.what());
        }
    }
    return text;
}

template <>
std::string binaryStr<int>(int value, int group) {
    return bitsOf(value, group);
}

template <>
std::string binaryStr<long>(long value, int group) {
    return bitsOf(value, group);
}

std::string to_string_int(int value) {
    return std::to_string(value);
}

int to64Int(char digit) {
    return JsonStore::to64Int(digit);
}

char to64Char(int digit) {
    if (digit >= 0 && digit < 64) return JsonStore::to64Char(digit);
    std::printf("============error======{num = %d}====", digit);
    return digit < 0 ? ',' : '.';
}

int to64Int(const std::string& digits) {
    return JsonStore::to64Int(digits);
}

// With width 2, 130 is 2 * 64 + 2 and gives "22". A value too large for the width puts "." in
// front: 4096 gives ".0". A negative value yields "," digits.
std::string to64Str(int value, int width) {
    std::string text;
    for (int place = width - 1; place >= 0; --place) {
        // The shift stops at 62 because int64_t has no room for more. That weight is already above
        // any int, so the additional places on the left become "0".
        const int64_t weight = int64_t{1} << std::min(6 * place, 62);
        text += to64Char(static_cast<int>(value / weight));
        value = static_cast<int>(value % weight);
    }
    return text;
}

}  // namespace qj::str
