#pragma once
// Reads numbers from the texts of visual logic. Whatever follows the number in a text is ignored.

#include <string>

namespace lumora {

// Returns the number that the text begins with. Returns 0 if there is none, or if a float cannot hold it.
float readFloat(const std::string& text);

// Returns the whole number that the text begins with. Returns -1, which is no timeline's id, if there is no
// such number or an int cannot hold it.
int readTimelineId(const std::string& text);

// Cuts the decimals off. A number beyond the limits of an int becomes the nearest limit.
int toInt(double number);

}  // namespace lumora
