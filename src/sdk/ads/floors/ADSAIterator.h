#pragma once
// The ladders of prices that an algorithm compares: sets of positions in a network's list of prices.

#include <cstdint>
#include <vector>

namespace ad {

constexpr int mostSets = 1000;  // that an algorithm compares

// Gives sets of `count` positions from `start` to `end`, ascending: all there are when these are fewer than
// `maxIteration`, in lexicographic order; else that many random ones, which may repeat. A range with fewer
// positions is one set. Where the range allows, no two positions of a set are neighbours.
class ADSAIterator {
public:
    ADSAIterator(int start, int end, int count, int maxIteration);

    bool hasNext() { return _remaining-- > 0; }
    std::vector<int> getNextVector();  // only after `hasNext` was true

protected:
    ADSAIterator(int start, int end, int count, int maxIteration, bool isSpaced);

private:
    void advance();

    // A spaced set is a set from a range that is shorter by the gaps, drawn apart again afterwards.
    const bool _isSpaced;
    const int _start;
    const int _count;
    const int _poolEnd;
    bool _isRandom = false;
    int64_t _remaining;
    std::vector<int> _combination;  // the next set in order, before it is drawn apart
};

// Neighbours may stand in one set.
class ADSAIterator_1 : public ADSAIterator {
public:
    ADSAIterator_1(int start, int end, int count, int maxIteration)
        : ADSAIterator(start, end, count, maxIteration, false) {}
};

}  // namespace ad
