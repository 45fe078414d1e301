#pragma once
// Tells whether a baked animation that came from a file can be played.

#include <string>

class ZubAnimationBakeModel;

// Returns what is wrong with the animation, or an empty text. Code that plays a model does not check its
// indices, so all of them must be valid.
std::string findMistake(const ZubAnimationBakeModel& animation);
