#pragma once
// What ads bring, and what a player is worth, in thousandths of a dollar.

#include <cmath>

namespace ad {

constexpr float impossibleWorth = 1e9f;  // a million dollars

// Such a figure counts as none, also where it was stored: it would spoil all sums for good.
inline float possibleWorth(float worth) {
    return std::abs(worth) < impossibleWorth ? worth : 0;
}

}  // namespace ad
