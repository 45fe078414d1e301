#pragma once

#include <vector>

#include "Classes/analysis/BoardRecords.h"

// Places shapes on copies of a board.
//
// The functions that take a MatchInfo try every position in its `ranges`, row by row, and append their
// results: sequences[i] holds the placements that lead to boards[i]. They clear full lines unless their name
// says NoHit. `placed` tells whether the shape fitted anywhere.
struct BoardProcess {
    using Sequence = std::vector<AlgoVec2>;  // the positions of shapes that were placed one after another

    // Places the shape at a point where it is known to fit, and clears the lines that it completes. `out` may
    // be the board itself.
    static void setBlockOnBoardOnePoint(const Reshape& shape, const BoardGrid& board, BoardGrid& out,
                                        AlgoVec2 point);
    // Places the shape at a point where it is known to fit. Clears no lines. `out` may be the board itself.
    static void setBlockOnBoardOnePointNoHit(const Reshape& shape, const BoardGrid& board, BoardGrid& out,
                                             AlgoVec2 point);

    // Places the shape at every position where it fits. Appends each new board, without its full lines, to
    // `boards`. Appends the positions in `prefix`, followed by the new one, to `sequences`. Sets `placed` to
    // true when the shape fits, but never to false, so that one flag can serve for many boards.
    static void setBlockOnBoard(const Reshape& shape, const Sequence& prefix, const BoardGrid& board,
                                std::vector<Sequence>& sequences, std::vector<BoardGrid>& boards,
                                const MatchInfo& info, bool& placed);
    // Places the shape at every position where it fits. Appends each new board, without its full lines, to
    // `boards`. Appends the positions in `prefix`, followed by the new one, to `sequences`. Sets `placed` to
    // whether the shape fits anywhere.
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

    // Sets `placed` to whether the shape fits anywhere. Makes no boards.
    static void setBlockOnBoardOnlyCheck(const Reshape& shape, const BoardGrid& board, const MatchInfo& info,
                                         bool& placed);
    static void setBlockOnBoardOnlyCheck(const Reshape& shape, BitBoard board, const MatchInfo& info,
                                         bool& placed);

    // Places the shape at every position where it fits, without clearing lines. Appends each new board to
    // `boards` and its position to `sequences`. Sets `placed` to true when the shape fits, but never to
    // false, so that one flag can serve for many boards.
    static void setBlockOnBoardNoHit(const Reshape& shape, const BoardGrid& board,
                                     std::vector<Sequence>& sequences, std::vector<BoardGrid>& boards,
                                     const MatchInfo& info, bool& placed);

    // Returns the cells that hold -1, row by row.
    static std::vector<AlgoVec2> emptyBlockOnBoard(const BoardGrid& board);
    // Returns the cells that do not hold -1, row by row.
    static std::vector<AlgoVec2> filledBlockOnBoard(const BoardGrid& board);
};
