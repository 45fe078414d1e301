#pragma once
// The ladders of prices that an algorithm compares: sets of positions in a network's list of prices.

#include <cstdint>
#include <vector>

namespace ad {

constexpr int mostSets = 1000;  // how many ladders an algorithm compares at most

// Lists sets of `count` ascending positions between `start` and `end`, both included. When there are fewer
// than `maxIteration` such sets, each comes once, in lexicographic order. Otherwise `maxIteration` random
// ones come, some perhaps twice. If the range is too short for one set, all its positions are the only set.
// If the range is long enough, no set holds two neighbouring positions.
class ADSAIterator {
public:
    ADSAIterator(int start, int end, int count, int maxIteration);

    // Tells whether there is another set. It counts the sets, so call it once before each `getNextVector`.
    bool hasNext() { return _remaining-- > 0; }
    std::vector<int> getNextVector();

protected:
    ADSAIterator(int start, int end, int count, int maxIteration, bool isSpaced);

private:
    void advance();

    // True when no set holds neighbouring positions. Sets are then chosen from a range that is shorter by the
    // gaps, and get the gaps afterwards.
    const bool _isSpaced;
    const int _start;
    const int _count;
    const int _poolEnd;  // the last position to choose from, before the gaps are added
    bool _isRandom = false;
    int64_t _remaining;
    std::vector<int> _combination;  // the next set in order, without its gaps
};

// Like ADSAIterator, but a set may hold neighbouring positions.
class ADSAIterator_1 : public ADSAIterator {
public:
    ADSAIterator_1(int start, int end, int count, int maxIteration)
        : ADSAIterator(start, end, count, maxIteration, false) {}
};

}  // namespace ad
