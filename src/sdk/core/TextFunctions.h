#pragma once
// Small functions for texts, text files and the time.

#include <cstdint>
#include <string>
#include <vector>

// As printf does, at most 102,399 bytes.
std::string GTFormat(const char* format, ...) __attribute__((format(printf, 1, 2)));

// Every occurrence, from left to right. A replacement is not searched again.
std::string GTReplace(const std::string& text, const std::string& pattern, const std::string& replacement);
std::string replaceString(const std::string& text, const std::string& pattern,
                          const std::string& replacement);

// Until none is left, also none that arose from a removal.
std::string deleteSubString(std::string text, const std::string& part);

// Each character of `delimiters` ends a piece; pieces may be empty.
std::vector<std::string> split1(const std::string& text, const std::string& delimiters);
void rt_split(const std::string& text, const std::string& delimiters, std::vector<std::string>& pieces);

// Of versions as in "10.0.1". Compares as many numbers as both have.
bool compareWithMinVersion(const std::string& version, const std::string& minimum);

int string2Int(const std::string& text);  // the number that the text begins with, or 0
float string2Float(const std::string& text);
std::string int2String(int number);
std::string long2String(int64_t number);

// Replaces what the file held by the text and a line end.
void write_string_to_file_append(const std::string& path, const std::string& text);
std::string readFileWithPath(const std::string& path);  // without line ends

int getTime();  // seconds since 1970

// Seconds from then to now. A moment that lies ahead, since the clock has been set back, is as far away as
// one that has passed: whoever waits until a pause is over waits at most twice as long.
int64_t timeFrom(int then);
