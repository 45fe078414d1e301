#pragma once
// Whether a triple of shapes is safe: in whatever order the player takes them, and wherever the earlier ones
// are put, the later ones still fit.

#include <atomic>
#include <vector>

#include "Classes/analysis/BoardRecords.h"

class LivingTest {
public:
    // Returns whether the triple is safe. False also when the search was told to stop before the answer was
    // known.
    static bool livingTest_Bit(const std::vector<int>& triple, const BoardGrid& board,
                               const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos,
                               const std::atomic<bool>& stopFlag);

    // The same as `livingTest_Bit`.
    static bool livingTest(const std::vector<int>& triple, const BoardGrid& board,
                           const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos);
    static bool livingTest(const std::vector<int>& triple, const BoardGrid& board,
                           const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos,
                           const std::atomic<bool>& stopFlag);

    // Whether any shape of the triple fits at all.
    static bool surviveTest(const std::vector<int>& triple, const BoardGrid& board,
                            const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos);

    // Writes how many cells the three shapes have.
    static void livingHardInfo(const std::vector<int>& triple, HardLevelInfo& info,
                               const std::vector<Reshape>& shapes);

    // Write the same as DyingTest::trapHardInfo.
    static void surviveHardInfo(const std::vector<int>& triple, HardLevelInfo& info, const BoardGrid& board,
                                const std::vector<Reshape>& shapes, const std::vector<MatchInfo>& infos,
                                int mode);
    static void surviveHardInfo_Bit(const std::vector<int>& triple, HardLevelInfo& info,
                                    const BoardGrid& board, const std::vector<Reshape>& shapes,
                                    const std::vector<MatchInfo>& infos, int mode);
};
