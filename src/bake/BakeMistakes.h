#pragma once
// Tells whether a baked animation that came from a file can be played.

#include <string>

class ZubAnimationBakeModel;

// Players trust that every number of a model leads somewhere. Empty when it does.
std::string findMistake(const ZubAnimationBakeModel& animation);
