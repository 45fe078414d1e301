#pragma once
// Small functions for texts, text files and the time.

#include <cstdint>
#include <string>
#include <vector>

// Returns a text as printf writes it, at most 102,399 bytes.
std::string GTFormat(const char* format, ...) __attribute__((format(printf, 1, 2)));

// Replaces every occurrence of `pattern`. The replacements themselves are not searched.
std::string GTReplace(const std::string& text, const std::string& pattern, const std::string& replacement);
std::string replaceString(const std::string& text, const std::string& pattern,
                          const std::string& replacement);

// Removes `part` again and again, until the text does not contain it any more.
std::string deleteSubString(std::string text, const std::string& part);

// Splits a text at each character of `delimiters`. Pieces may be empty.
std::vector<std::string> split1(const std::string& text, const std::string& delimiters);
// Like `split1`, but appends the pieces to `pieces`.
void rt_split(const std::string& text, const std::string& delimiters, std::vector<std::string>& pieces);

// Returns whether a version, as in "10.0.1", is the minimum or a later one. Compares only the numbers that
// both versions have.
bool compareWithMinVersion(const std::string& version, const std::string& minimum);

int string2Int(const std::string& text);  // the number that the text begins with, or 0
float string2Float(const std::string& text);
std::string int2String(int number);
std::string long2String(int64_t number);

// Replaces the content of a file by the text and a line end. In spite of its name it appends nothing.
void write_string_to_file_append(const std::string& path, const std::string& text);
std::string readFileWithPath(const std::string& path);  // the text of the file, without its line ends

int getTime();  // seconds since 1970

// Returns the seconds between `then` and now. The result is positive even if `then` lies in the future
// because the clock was set back. So a pause that is measured with this function lasts at most twice as long
// as it should.
int64_t timeFrom(int then);
