#pragma once
// Turns a score into samples, for left and right in turn, from -1 to 1.

#include <vector>

#include "Score.h"

constexpr int samplesPerSecond = 44100;

std::vector<float> perform(const Score& score);
