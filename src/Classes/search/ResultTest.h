#pragma once

#include <vector>

#include "Classes/analysis/BoardRecords.h"

// Small helpers of the searches: they unpack triples and compare boards, shapes and positions.
class ResultTest {
public:
    // Returns the values that occur exactly once, in no particular order.
    static std::vector<int> findIntOnce(const std::vector<int>& values);

    // Unpacks three positions from the number first * 1,000,000 + second * 1,000 + third.
    static std::vector<int> decodingIndexCondition(int code);

    // Returns whether all boards are equal, but false when there is no board. If all are equal, only the
    // first one stays in the list.
    static bool whetherSameBoard(std::vector<BoardGrid>& boards);
    static bool whetherSameBoard(const std::vector<BitBoard>& boards);
    static bool whetherSameUint(const std::vector<BitBoard>& boards);

    // Returns whether two candidates have the same shape. Compares only their `dispersion`.
    static bool whetherSameShape(int candidate, int other, const std::vector<Reshape>& shapes);
    static bool whetherSameShape(int candidate, const std::vector<int>& others,
                                 const std::vector<Reshape>& shapes);

    static bool whetherSameIndex(int value, const std::vector<int>& values);
};
