#pragma once
// The limits from which strategies call a board open, crowded, chaotic or rough.

namespace SS {

constexpr int openBoard = 46;     // an open board has at least so many empty cells
constexpr int crowdedBoard = 25;  // a crowded board has fewer empty cells than this

constexpr int chaoticBoard = 76;  // a board is chaotic from this chaos degree on
constexpr int roughBoard = 70;    // a board is rough from this chaos degree on

}  // namespace SS
