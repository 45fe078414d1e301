#pragma once

#include <atomic>
#include <vector>

#include "Classes/analysis/BoardRecords.h"

// Tells whether a triple of shapes is safe. It is safe when all three shapes always fit, in whatever order
// and wherever the player places them.
class LivingTest {
public:
    // Returns whether the triple is safe: all its shapes fit, wherever the player puts them. Also returns
    // false if `stopFlag` was set before the answer was known.
    static bool livingTest_Bit(const std::vector<int>& triple, const BoardGrid& board,
                               const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos,
                               const std::atomic<bool>& stopFlag);

    // Returns whether the triple is safe: all its shapes fit, wherever the player puts them.
    static bool livingTest(const std::vector<int>& triple, const BoardGrid& board,
                           const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos);
    static bool livingTest(const std::vector<int>& triple, const BoardGrid& board,
                           const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos,
                           const std::atomic<bool>& stopFlag);

    // Returns whether at least one shape of the triple fits on the board.
    static bool surviveTest(const std::vector<int>& triple, const BoardGrid& board,
                            const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos);

    // Writes to `info` how many cells the three shapes have together.
    static void livingHardInfo(const std::vector<int>& triple, HardLevelInfo& info,
                               const std::vector<Reshape>& shapes);

    // Calls DyingTest::trapHardInfo, which counts the boards that the triple can reach.
    static void surviveHardInfo(const std::vector<int>& triple, HardLevelInfo& info, const BoardGrid& board,
                                const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos,
                                int mode);
    static void surviveHardInfo_Bit(const std::vector<int>& triple, HardLevelInfo& info,
                                    const BoardGrid& board, const std::vector<Reshape>& shapes,
                                    const std::vector<MatchInfo>& infos, int mode);
};
