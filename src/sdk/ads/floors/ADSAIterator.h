#pragma once
// Lists the ladders of prices that an algorithm compares. A ladder is a set of positions in a network's list
// of prices.

#include <cstdint>
#include <vector>

namespace ad {

constexpr int mostSets = 1000;  // how many ladders an algorithm compares at most

// Lists sets of `count` ascending positions between `start` and `end`, both included. No set holds two
// neighbouring positions, unless the range is too short for that. If there are fewer than `maxIteration` such
// sets, lists each once, in lexicographic order. Otherwise lists `maxIteration` random sets, some perhaps
// twice. If the range is shorter than `count`, the whole range is the only set.
class ADSAIterator {
public:
    ADSAIterator(int start, int end, int count, int maxIteration);

    // Tells whether there is a next set. Each call counts one set, so call it once before each
    // `getNextVector`.
    bool hasNext() { return _remaining-- > 0; }
    std::vector<int> getNextVector();

protected:
    ADSAIterator(int start, int end, int count, int maxIteration, bool isSpaced);

private:
    void advance();

    // True when no set holds neighbouring positions. Sets are then first chosen from a shorter range, and the
    // gaps between their positions are added afterwards.
    const bool _isSpaced;
    const int _start;
    const int _count;
    const int _poolEnd;  // the last position to choose from, before the gaps are added
    bool _isRandom = false;
    int64_t _remaining;
    // The next set, if sets are listed in order. `getNextVector` adds the gaps between its positions.
    std::vector<int> _combination;
};

// Like ADSAIterator, but a set may hold neighbouring positions.
class ADSAIterator_1 : public ADSAIterator {
public:
    ADSAIterator_1(int start, int end, int count, int maxIteration)
        : ADSAIterator(start, end, count, maxIteration, false) {}
};

}  // namespace ad
