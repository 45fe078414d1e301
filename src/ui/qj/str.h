#pragma once
// Texts: cutting, replacing, digits.

#include <string>
#include <utility>
#include <vector>

namespace qj::str {

// Blanks only; tabs stay.
std::string lTrim(std::string text);
std::string rTrim(std::string text);
std::string trim(std::string text);

std::vector<std::string> strSplit(const std::string& text, char delimiter);  // no empty piece at the end
std::string& string_replace_all(std::string& text, const std::string& pattern,
                                const std::string& replacement);
bool startsWith(const std::string& text, const std::string& prefix);
std::string lastPathComponent(const std::string& path);

// ASCII letters only.
void toUpper(std::string& text);
void toLower(std::string& text);

// Puts the values in place of their marks, all at once: a value may contain the mark of another.
std::string fillIn(std::string text, const std::vector<std::pair<std::string, std::string>>& values);

// Each pair of pattern and replacement works on the result of the one before.
std::string str_regex_replace(std::string text,
                              const std::vector<std::pair<std::string, std::string>>& replacements);

// All bits, in groups of that many digits.
template <class Integer>
std::string binaryStr(Integer value, int group);
template <>
std::string binaryStr<int>(int value, int group);
template <>
std::string binaryStr<long>(long value, int group);

std::string to_string_int(int value);

// Digits of 6 bits, the highest first: "0" to "9", "A" to "Z", "a" to "z", "-" and "_".
int to64Int(char digit);
char to64Char(int digit);
int to64Int(const std::string& digits);
std::string to64Str(int value, int width);

}  // namespace qj::str
