#pragma once
// Measures how tightly a shape closes against the filled cells and the edges around it: its coupling.
//
// A set of cells beside the shape is shut when each of them is filled or off the board. Every shut side of
// the bounding box counts 1. Filled notches, the gaps inside the box, count 1.5 together. The coupling rate
// is the sum divided by 4, or by 5 for a shape with notches.

#include <vector>

#include "Classes/analysis/BoardRecords.h"

struct CouplingWork {
    // The coupling of one placement.
    struct Coupling {
        int count = 0;  // number of notch cells that are filled
        float score = 0;
        float rate = 0;
    };
    static Coupling coupling(const BoardGrid& board, const Reshape& shape, AlgoVec2 anchor);
    static Coupling coupling(BitBoard board, const Reshape& shape, AlgoVec2 anchor);

    // Append the coupling of every placement to the analyses, which must not have any yet.
    static void allCouplingMatch(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                 std::vector<MatchInfo>& infos);
    static void allCouplingMatch_Bit(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                     std::vector<MatchInfo>& infos);
    static void allCouplingMatch(BitBoard board, const std::vector<Reshape>& shapes,
                                 std::vector<MatchInfo>& infos);
    static void oneCouplingMatch(const BoardGrid& board, const Reshape& shape, MatchInfo& info);
    static void oneCouplingMatch(BitBoard board, const Reshape& shape, MatchInfo& info);

    // Return whether all these cells are shut when the shape stands at the anchor. If so, they add 1 to
    // `value`. `count` receives the number of shut cells; the bit forms write it only when all cells lie on
    // the board. They take the cells in the outline numbering, which has room for shapes of up to 6 x 6 cells
    // on the game's board.
    static bool fullSideCheck(AlgoVec2 anchor, float& value, const BoardGrid& board,
                              const std::vector<AlgoVec2>& cells);
    static bool fullSideCheck(AlgoVec2 anchor, int& count, float& value, const BoardGrid& board,
                              const std::vector<AlgoVec2>& cells);
    static bool fullSideCheck(AlgoVec2 anchor, float& value, BitBoard board, BitBoard cells);
    static bool fullSideCheck(AlgoVec2 anchor, int& count, float& value, BitBoard board, BitBoard cells);

    // Sets `canCouple` for the shapes that have notches.
    static void canCouplingShape(const std::vector<Reshape>& shapes, std::vector<MatchInfo>& infos);
};
