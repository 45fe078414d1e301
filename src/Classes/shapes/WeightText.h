#pragma once
// Weights written by hand in text files.

#include <string>

// The number that the text begins with, 0 when there is none. Cut to a million either way, so that sums over
// all shapes stay within an int.
int readNumber(const std::string& text);
