#pragma once
// Reads numbers from the texts of visual logic. Whatever follows the number in a text is ignored.

#include <string>

namespace lumora {

class ZUBAnimationManager;

// Returns the number that the text begins with. Returns 0 if there is none, or if a float cannot hold it.
float readFloat(const std::string& text);

// Returns the id of a timeline: the whole number that the text begins with. A text that begins with none is
// the name of one of the player's timelines. Returns -1, which is no timeline's id, for an unknown name, and
// for a number that an int cannot hold.
int readTimelineId(const std::string& text, const ZUBAnimationManager* player);

// Cuts the decimals off. A number beyond the limits of an int becomes the nearest limit.
int toInt(double number);

}  // namespace lumora
