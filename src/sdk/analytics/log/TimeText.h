#pragma once
// The current time as text, for the properties of events.

#include <string>

// Returns the current local time. `format` is that of `strftime`.
std::string localTimeText(const char* format = "%Y-%m-%d %X");
// Returns the current time in UTC. `format` is that of `strftime`.
std::string utcTimeText(const char* format);
