#pragma once
// Weights written by hand in text files.

#include <string>

// Returns the number that the text begins with, or 0 when there is none. It is limited to a million, also
// below 0, so that sums over all shapes stay within an int.
int readNumber(const std::string& text);
