#pragma once
// Reads weights that people have written in text files.

#include <string>

// Returns the number at the beginning of the text, or 0 when there is none. The result is never above a
// million or below minus a million, so that sums over all shapes fit into an int.
int readNumber(const std::string& text);
