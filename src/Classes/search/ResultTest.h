#pragma once
// Small tests that the searches share: packed triples, single values, and whether boards, shapes or
// candidates are the same.

#include <vector>

#include "Classes/analysis/BoardRecords.h"

class ResultTest {
public:
    // Returns the values that occur exactly once, in no particular order.
    static std::vector<int> findIntOnce(const std::vector<int>& values);

    // Unpacks three positions from the number first * 1,000,000 + second * 1,000 + third.
    static std::vector<int> decodingIndexCondition(int code);

    // Return whether all boards are equal; false when there is none. Equal grids are then reduced to the
    // first.
    static bool whetherSameBoard(std::vector<BoardGrid>& boards);
    static bool whetherSameBoard(const std::vector<BitBoard>& boards);
    static bool whetherSameUint(const std::vector<BitBoard>& boards);

    // Candidates of equal dispersion count as the same shape.
    static bool whetherSameShape(int candidate, int other, const std::vector<Reshape>& shapes);
    static bool whetherSameShape(int candidate, const std::vector<int>& others,
                                 const std::vector<Reshape>& shapes);

    static bool whetherSameIndex(int value, const std::vector<int>& values);
};
