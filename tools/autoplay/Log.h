#pragma once
// The game's log goes on to standard error; lines about files that are missing are kept.

#include <string>

void watchLog();

// The first such line since the last call, or an empty text.
std::string takeMissingFile();
