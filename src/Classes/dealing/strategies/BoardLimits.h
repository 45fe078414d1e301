#pragma once
// From where on strategies take a board for open, crowded and the like.

namespace SS {

// Empty cells.
constexpr int openBoard = 46;
constexpr int crowdedBoard = 25;  // fewer than that

// How chaotic it is.
constexpr int chaoticBoard = 76;
constexpr int roughBoard = 70;

}  // namespace SS
