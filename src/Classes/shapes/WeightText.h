#pragma once

#include <string>

// Returns the number at the beginning of a text that people have written, or 0 when there is none. The result
// is never above a million or below minus a million, so that sums over all shapes fit into an int.
int readNumber(const std::string& text);
