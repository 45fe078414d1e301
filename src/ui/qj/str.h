#pragma once
// Cuts and changes texts, and writes numbers as texts.

#include <string>
#include <utility>
#include <vector>

namespace qj::str {

// Removes blanks on the left; tabs stay.
std::string lTrim(std::string text);
// Removes blanks on the right; tabs stay.
std::string rTrim(std::string text);
// Removes blanks on both sides; tabs stay.
std::string trim(std::string text);

// Splits the text at each delimiter and returns the pieces. Leaves out an empty piece at the end.
std::vector<std::string> strSplit(const std::string& text, char delimiter);
std::string& string_replace_all(std::string& text, const std::string& pattern,
                                const std::string& replacement);
bool startsWith(const std::string& text, const std::string& prefix);
std::string lastPathComponent(const std::string& path);

// Changes the text to capitals: ASCII letters only.
void toUpper(std::string& text);
// Changes the text to small letters: ASCII letters only.
void toLower(std::string& text);

// Replaces marks in the text. Each pair in `values` is a mark and the text that takes its place. A mark
// inside such a text stays as it is. An empty mark is never found.
std::string fillIn(std::string text, const std::vector<std::pair<std::string, std::string>>& values);

// Replaces all matches of regular expressions. Each pair of pattern and replacement works on the result of
// the pair before.
std::string str_regex_replace(std::string text,
                              const std::vector<std::pair<std::string, std::string>>& replacements);

// Returns all bits of the value as "0" and "1", with a blank between groups of `group` digits.
template <class Integer>
std::string binaryStr(Integer value, int group);
template <>
std::string binaryStr<int>(int value, int group);
template <>
std::string binaryStr<long>(long value, int group);

std::string to_string_int(int value);

// Returns the value of a digit with 6 bits, 0 to 63. The digits are "0" to "9", "A" to "Z", "a" to "z", "-"
// and "_", in this order.
int to64Int(char digit);
// Returns the digit with 6 bits for a value from 0 to 63. Returns "," for lower values and "." for higher
// ones.
char to64Char(int digit);
// Returns the value of a number that is written with digits of 6 bits each, the highest digit first.
int to64Int(const std::string& digits);
// Returns `value` written with `width` digits of 6 bits each, the highest digit first.
std::string to64Str(int value, int width);

}  // namespace qj::str
