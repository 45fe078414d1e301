#include "sdk/ads/floors/ADSAIterator.h"

#include <algorithm>
#include <cassert>
#include <numeric>

#include "sdk/core/Parts.h"

namespace ad {

namespace {

// Returns in how many ways k of n things can be chosen, but at most `limit`.
int64_t _comb(int n, int k, int64_t limit) {
    if (k <= 0 || n < k) return 0;
    int64_t sets = 1;
    for (int i = 1; i <= std::min(k, n - k) && sets < limit; ++i) sets = sets * (n - i + 1) / i;
    return std::min(sets, limit);
}

bool hasRoomForGaps(int start, int end, int count) {
    return end - start + 1 >= 2 * count - 1;
}

}  // namespace

ADSAIterator::ADSAIterator(int start, int end, int count, int maxIteration)
    : ADSAIterator(start, end, count, maxIteration, hasRoomForGaps(start, end, count)) {}

ADSAIterator::ADSAIterator(int start, int end, int count, int maxIteration, bool isSpaced)
    : _isSpaced(isSpaced),
      _start(start),
      _count(std::min(count, end - start + 1)),
      _poolEnd(isSpaced ? end - count + 1 : end),
      _remaining(_comb(_poolEnd - start + 1, _count, maxIteration)) {
    // A set as large as the whole range is the only one, so there is nothing to choose at random.
    _isRandom = _remaining >= maxIteration && _count <= _poolEnd - start;
    _combination.resize(static_cast<size_t>(std::max(0, _count)));
    std::iota(_combination.begin(), _combination.end(), start);
}

std::vector<int> ADSAIterator::getNextVector() {
    assert(_remaining >= 0);
    std::vector<int> set = _combination;
    if (_isRandom) {
        // If neighbouring positions are allowed, random sets never hold the last position of the range.
        const int last = _isSpaced ? _poolEnd : _poolEnd - 1;
        set = tool().randomIntVector(_start, last, _count);
        std::sort(set.begin(), set.end());
    } else {
        advance();
    }
    if (_isSpaced) {
        for (size_t i = 0; i < set.size(); ++i) set[i] += static_cast<int>(i);
    }
    return set;
}

// Changes `_combination` to the next set in lexicographic order: raises the last position that can still grow
// by one, and lets the positions after it follow without gaps.
void ADSAIterator::advance() {
    for (size_t i = _combination.size(); i-- > 0;) {
        const int highest = _poolEnd - static_cast<int>(_combination.size() - 1 - i);
        if (_combination[i] == highest) continue;
        std::iota(_combination.begin() + static_cast<std::ptrdiff_t>(i), _combination.end(),
                  _combination[i] + 1);
        return;
    }
}

}  // namespace ad
