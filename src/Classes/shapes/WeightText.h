#pragma once
// Weights written by hand in text files: lines, pieces between separators, numbers.

#include <string>
#include <string_view>
#include <vector>

// Without the white space at both ends.
std::string lrTrim(std::string_view text);

// The pieces between the separators, trimmed. Nothing follows a separator at the very end.
std::vector<std::string> splitStr(std::string_view text, char separator);

// The number that the text begins with, 0 when there is none. Cut to a million either way, so that sums over
// all shapes stay within an int.
int readNumber(const std::string& text);
