#pragma once
// Numbers as the texts of visual logic hold them: whatever follows the number is ignored.

#include <string>

namespace lumora {

// 0 when there is none in front, or none that a float can hold.
float readFloat(const std::string& text);

// -1, which no timeline has, when there is none in front or it is too large.
int readTimelineId(const std::string& text);

// Cut toward zero, within the limits of an int.
int toInt(double number);

}  // namespace lumora
