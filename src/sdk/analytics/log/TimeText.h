#pragma once
// The time as texts that events carry.

#include <string>

// Returns the current local time. `format` is that of `strftime`.
std::string localTimeText(const char* format = "%Y-%m-%d %X");
// Returns the current time in UTC. `format` is that of `strftime`.
std::string utcTimeText(const char* format);
