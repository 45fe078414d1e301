#pragma once
// Turns a score into samples from -1 to 1. Samples for left and right alternate.

#include <vector>

#include "Score.h"

constexpr int samplesPerSecond = 44100;

std::vector<float> perform(const Score& score);
