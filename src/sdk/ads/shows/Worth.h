#pragma once
// What ads earn, and what a player is worth, in thousandths of a dollar.

#include <cmath>

namespace ad {

constexpr float impossibleWorth = 1e9f;  // a million dollars; no real worth is that high

// Returns the worth, or 0 if it is impossible. One impossible figure would spoil all later sums.
inline float possibleWorth(float worth) {
    return std::abs(worth) < impossibleWorth ? worth : 0;
}

}  // namespace ad
