#pragma once
// Passes the game's log on to standard error and remembers lines about missing files.

#include <string>

void watchLog();

// Returns the first log line about a missing file since the last call, or an empty text.
std::string takeMissingFile();
