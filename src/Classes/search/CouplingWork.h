#pragma once

#include <vector>

#include "Classes/analysis/BoardRecords.h"

// Measures the coupling of a shape: how tightly it closes against the filled cells and the edges around it.
//
// Each side of the shape's bounding box counts 1 if all cells along it are filled or off the board. The
// notches, which are the gaps inside the box, count 1.5 together if all are filled. The coupling rate is the
// sum divided by 4, or by 5 for a shape with notches.
struct CouplingWork {
    // How tightly a shape closes against what is around it, in one placement.
    struct Coupling {
        int count = 0;  // number of notch cells that are filled
        float score = 0;
        float rate = 0;
    };
    static Coupling coupling(const BoardGrid& board, const Reshape& shape, AlgoVec2 anchor);
    static Coupling coupling(BitBoard board, const Reshape& shape, AlgoVec2 anchor);

    // Appends the coupling of every placement to `infos`, which must not hold any couplings yet.
    static void allCouplingMatch(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                 std::vector<MatchInfo>& infos);
    static void allCouplingMatch_Bit(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                     std::vector<MatchInfo>& infos);
    static void allCouplingMatch(BitBoard board, const std::vector<Reshape>& shapes,
                                 std::vector<MatchInfo>& infos);
    static void oneCouplingMatch(const BoardGrid& board, const Reshape& shape, MatchInfo& info);
    static void oneCouplingMatch(BitBoard board, const Reshape& shape, MatchInfo& info);

    // Returns whether all `cells` are filled or off the board when the shape stands at the anchor. If so,
    // adds 1 to `value`. The functions with `count` also write how many of the cells are filled or off the
    // board; on a bit board they leave it unchanged if any is off the board. Bit sets are in the outline
    // numbering, which has room for shapes of up to 6 x 6 cells on the game's board.
    static bool fullSideCheck(AlgoVec2 anchor, float& value, const BoardGrid& board,
                              const std::vector<AlgoVec2>& cells);
    static bool fullSideCheck(AlgoVec2 anchor, int& count, float& value, const BoardGrid& board,
                              const std::vector<AlgoVec2>& cells);
    static bool fullSideCheck(AlgoVec2 anchor, float& value, BitBoard board, BitBoard cells);
    static bool fullSideCheck(AlgoVec2 anchor, int& count, float& value, BitBoard board, BitBoard cells);

    // Sets `canCouple` for the shapes that have gaps inside their bounding box.
    static void canCouplingShape(const std::vector<Reshape>& shapes, std::vector<MatchInfo>& infos);
};
