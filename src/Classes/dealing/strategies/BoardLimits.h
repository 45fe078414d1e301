#pragma once
// The limits from which strategies call a board open, crowded, chaotic or rough.

namespace SS {

constexpr int openBoard = 46;     // an open board has at least so many empty cells
constexpr int crowdedBoard = 25;  // a crowded board has fewer empty cells than this

constexpr int chaoticBoard = 76;  // chaos degree from which a board is chaotic
constexpr int roughBoard = 70;    // chaos degree from which a board is rough

}  // namespace SS
