/*
 * Stateless helpers that work on their arguments alone. Candidates index `shapes` directly, so
 * they must be valid positions in it.
 */
#include "Classes/search/ResultTest.h"

#include <algorithm>
#include <functional>
#include <unordered_map>

// Counts first and collects afterwards: 4, 7, 4, 9 gives 7 and 9. The order comes from the hash
// map.
std::vector<int> ResultTest::findIntOnce(const std::vector<int>& values) {
    std::unordered_map<int, int> counts;
    for (const int value : values) ++counts[value];
    std::vector<int> once;
    for (const auto& [value, count] : counts)
        if (count == 1) once.push_back(value);
    return once;
}

// 12,034,005 gives 12, 34 and 5. The second and the third position must stay below 1,000, or they
// would spill into the one before.
std::vector<int> ResultTest::decodingIndexCondition(int code) {
    return {code / 1'000'000, code % 1'000'000 / 1000, code % 1000};
}

bool ResultTest::whetherSameBoard(std::vector<BoardGrid>& boards) {
    // If no two neighbours differ, all boards are equal. When the answer is false, the list stays
    // unchanged.
    if (boards.empty() || std::ranges::adjacent_find(boards, std::not_equal_to()) != boards.end())
        return false;
    boards.resize(1);
    return true;
}

bool ResultTest::whetherSameBoard(const std::vector<BitBoard>& boards) {
    return !boards.empty() && std::ranges::adjacent_find(boards, std::not_equal_to()) == boards.end();
}

bool ResultTest::whetherSameUint(const std::vector<BitBoard>& boards) {
    return whetherSameBoard(boards);
}

bool ResultTest::whetherSameShape(int candidate, int other, const std::vector<Reshape>& shapes) {
    return shapes[candidate].dispersion == shapes[other].dispersion;
}

bool ResultTest::whetherSameShape(int candidate, const std::vector<int>& others,
                                  const std::vector<Reshape>& shapes) {
    return std::ranges::any_of(others, [&](int other) { return whetherSameShape(candidate, other, shapes); });
}

bool ResultTest::whetherSameIndex(int value, const std::vector<int>& values) {
    return std::ranges::find(values, value) != values.end();
}
