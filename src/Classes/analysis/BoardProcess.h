#pragma once
// Carries placements out on copies of a board.
//
// The enumerating forms try every position in the ranges of the shape's MatchInfo, row by row, and append
// to their outputs; entry i of the sequences leads to entry i of the boards. Full lines are cleared unless
// the name says NoHit. `placed` tells whether the shape fitted anywhere.

#include <vector>

#include "Classes/analysis/BoardRecords.h"

struct BoardProcess {
    using Sequence = std::vector<AlgoVec2>;

    // One position, which is known to be free. `out` may be the board itself.
    static void setBlockOnBoardOnePoint(const Reshape& shape, const BoardGrid& board, BoardGrid& out,
                                        AlgoVec2 point);
    static void setBlockOnBoardOnePointNoHit(const Reshape& shape, const BoardGrid& board, BoardGrid& out,
                                             AlgoVec2 point);

    // With the points of earlier shapes in front of each sequence. The grid form only ever sets `placed`, so
    // that one flag can serve many boards; all others but setBlockOnBoardNoHit clear it first.
    static void setBlockOnBoard(const Reshape& shape, const Sequence& prefix, const BoardGrid& board,
                                std::vector<Sequence>& sequences, std::vector<BoardGrid>& boards,
                                const MatchInfo& info, bool& placed);
    static void setBlockOnBoard(const Reshape& shape, const Sequence& prefix, BitBoard board,
                                std::vector<Sequence>& sequences, std::vector<BitBoard>& boards,
                                const MatchInfo& info, bool& placed);

    static void setBlockOnBoard(const Reshape& shape, const BoardGrid& board,
                                std::vector<Sequence>& sequences, std::vector<BoardGrid>& boards,
                                const MatchInfo& info, bool& placed);
    static void setBlockOnBoard(const Reshape& shape, BitBoard board, std::vector<Sequence>& sequences,
                                std::vector<BitBoard>& boards, const MatchInfo& info, bool& placed);

    static void setBlockOnBoardOnlyBoard(const Reshape& shape, const BoardGrid& board,
                                         std::vector<BoardGrid>& boards, const MatchInfo& info, bool& placed);
    static void setBlockOnBoardOnlyBoard(const Reshape& shape, BitBoard board, std::vector<BitBoard>& boards,
                                         const MatchInfo& info, bool& placed);

    // Only whether the shape fits anywhere.
    static void setBlockOnBoardOnlyCheck(const Reshape& shape, const BoardGrid& board, const MatchInfo& info,
                                         bool& placed);
    static void setBlockOnBoardOnlyCheck(const Reshape& shape, BitBoard board, const MatchInfo& info,
                                         bool& placed);

    static void setBlockOnBoardNoHit(const Reshape& shape, const BoardGrid& board,
                                     std::vector<Sequence>& sequences, std::vector<BoardGrid>& boards,
                                     const MatchInfo& info, bool& placed);

    // The cells that hold -1, and those that do not, row by row.
    static std::vector<AlgoVec2> emptyBlockOnBoard(const BoardGrid& board);
    static std::vector<AlgoVec2> filledBlockOnBoard(const BoardGrid& board);
};
