#pragma once

#include <vector>

#include "Score.h"

constexpr int samplesPerSecond = 44100;

// Turns a score into samples from -1 to 1. Samples for left and right alternate.
std::vector<float> perform(const Score& score);
