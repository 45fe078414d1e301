#pragma once
// The time as texts that events carry.

#include <string>

// As `strftime` writes it.
std::string localTimeText(const char* format = "%Y-%m-%d %X");
std::string utcTimeText(const char* format);
