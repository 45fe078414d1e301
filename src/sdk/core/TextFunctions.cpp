/*
 * Offers free functions that format, search, split and convert texts, read and write small files
 * and measure time. They share no state, and several are thin layers over others: `replaceString`
 * calls `GTReplace`, `split1` calls `rt_split`, and `compareWithMinVersion` relies on
 * `string2Int`. Bad input mostly leads to a plain result such as 0 or an empty text, not to an
 * exception.
 */
#include "sdk/core/TextFunctions.h"

#include <algorithm>
#include <cmath>
#include <cstdarg>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <sstream>

#include "engine/base/Clock.h"

std::string GTFormat(const char* format, ...) {
    constexpr int longest = 102399;
    va_list arguments, again;
    va_start(arguments, format);
    // The first `vsnprintf` only measures and uses up `arguments`, so the second one needs its own
    // copy.
    va_copy(again, arguments);
    const int length = std::vsnprintf(nullptr, 0, format, arguments);
    // A negative length, which reports a formatting error, becomes 0 and gives an empty text.
    std::string text(static_cast<size_t>(std::clamp(length, 0, longest)), '\0');
    // The extra byte is for the closing zero, which lands on the string's own terminator.
    std::vsnprintf(text.data(), text.size() + 1, format, again);
    va_end(again);
    va_end(arguments);
    return text;
}

std::string GTReplace(const std::string& text, const std::string& pattern, const std::string& replacement) {
    // An empty pattern is found everywhere without moving `start` forward, so the loop would never
    // end.
    if (pattern.empty()) return text;
    std::string result;
    size_t start = 0;
    // Goes on behind each match, so matches do not overlap: replacing "aa" by "b" in "aaa" gives
    // "ba".
    for (size_t found; (found = text.find(pattern, start)) != text.npos; start = found + pattern.size()) {
        result.append(text, start, found - start).append(replacement);
    }
    return result.append(text, start);
}

std::string replaceString(const std::string& text, const std::string& pattern,
                          const std::string& replacement) {
    return GTReplace(text, pattern, replacement);
}

std::string deleteSubString(std::string text, const std::string& part) {
    if (part.empty()) return text;
    // Searches from the beginning each time, because a removal can join a new match: without "ab",
    // "aabb" becomes "ab" and then empty.
    for (size_t found; (found = text.find(part)) != text.npos;) text.erase(found, part.size());
    return text;
}

std::vector<std::string> split1(const std::string& text, const std::string& delimiters) {
    std::vector<std::string> pieces;
    rt_split(text, delimiters, pieces);
    return pieces;
}

void rt_split(const std::string& text, const std::string& delimiters, std::vector<std::string>& pieces) {
    size_t start = 0;
    for (size_t end; (end = text.find_first_of(delimiters, start)) != text.npos; start = end + 1) {
        pieces.push_back(text.substr(start, end - start));
    }
    // Adds the rest even if it is empty, so there is one piece more than delimiters: "a,,b" gives
    // "a", "" and "b", and an empty text gives one empty piece.
    pieces.push_back(text.substr(start));
}

bool compareWithMinVersion(const std::string& version, const std::string& minimum) {
    std::istringstream versions(version), minimums(minimum);
    // Compares numbers, not characters, so "1.10" is later than "1.9". The first difference
    // decides. If one version ends first, as in "1.2" against "1.2.5", the result is true.
    for (std::string a, b; std::getline(versions, a, '.') && std::getline(minimums, b, '.');) {
        const int difference = string2Int(a) - string2Int(b);
        if (difference != 0) return difference > 0;
    }
    return true;
}

int string2Int(const std::string& text) {
    return std::atoi(text.c_str());
}

float string2Float(const std::string& text) {
    const auto number = static_cast<float>(std::atof(text.c_str()));
    // `atof` also accepts "inf" and "nan"; both become 0 here.
    return std::isfinite(number) ? number : 0;
}

std::string int2String(int number) {
    return std::to_string(number);
}

std::string long2String(int64_t number) {
    return std::to_string(number);
}

void write_string_to_file_append(const std::string& path, const std::string& text) {
    // The temporary stream closes the file at the end of the statement. If the file cannot be
    // opened, nothing is written and the caller is not told.
    std::ofstream(path, std::ios::binary) << text << '\n';
}

std::string readFileWithPath(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    std::string text;
    // Joins the lines directly: "a" and "b" on two lines give "ab". A missing file gives an empty
    // text.
    for (std::string line; std::getline(file, line);) text += line;
    return text;
}

int getTime() {
    return static_cast<int>(engine::Clock::seconds());
}

int64_t timeFrom(int then) {
    // Subtracts in 64 bits, so that no value of `then` can overflow the difference.
    return std::abs(int64_t{getTime()} - then);
}
