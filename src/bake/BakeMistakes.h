#pragma once

#include <string>

class ZubAnimationBakeModel;

// Returns what is wrong with an animation that came from a file, or an empty text if it can be played. Code
// that plays a model does not check its indices, so all of them must be valid.
std::string findMistake(const ZubAnimationBakeModel& animation);
