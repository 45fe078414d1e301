/*
 * Walks through the units of a pool in one of two ways, step by step or by halving. Both work on
 * `_usableKeys`, which `leaveOut` rebuilds from the full list, and keep their place as an index
 * into it. So `leaveOut` has to come before `start`, not in the middle of a pass.
 */
#include "sdk/ads/loading/PreloadStrategy.h"

#include <algorithm>
#include <cassert>

#include "sdk/ads/worth/AdWorthUtils.h"

namespace ad {

namespace {

std::vector<std::string> sortedByPrice(std::vector<std::string> adKeys) {
    const AdWorthUtils& prices = *AdWorthUtils::getInstance();
    std::stable_sort(adKeys.begin(), adKeys.end(), [&](const std::string& a, const std::string& b) {
        return prices.getEcpmForAdKey(a) < prices.getEcpmForAdKey(b);
    });
    return adKeys;
}

}  // namespace

void PreloadStrategy::leaveOut(const std::function<bool(const std::string&)>& isKeptBack) {
    _usableKeys = _adKeys;
    std::erase_if(_usableKeys, isKeptBack);
}

void PreloadStrategyStatic::start(float /*price*/) {
    // An empty list must be caught first, as `middle` would subtract 1 from an unsigned 0.
    _hasNext = !_usableKeys.empty();
    if (_hasNext) _currentIdx = middle();
}

std::string PreloadStrategyStatic::getCurrentAdKey() {
    assert(_hasNext);
    return _usableKeys[_currentIdx];
}

void PreloadStrategyStatic::onAdPreloadSuccess() {
    // Below the middle a success ends the pass, since the next dearer unit has just failed. With
    // five units, a failure of 2 and a success of 1 stop there.
    _hasNext = _currentIdx >= middle() && _currentIdx + 1 < _usableKeys.size();
    if (_hasNext) ++_currentIdx;
}

void PreloadStrategyStatic::onAdPreloadFailed() {
    _hasNext = _currentIdx <= middle() && _currentIdx > 0;
    if (_hasNext) --_currentIdx;
}

PreloadStrategyBinary::PreloadStrategyBinary(std::vector<std::string> adKeys)
    : PreloadStrategy(sortedByPrice(std::move(adKeys))) {}

void PreloadStrategyBinary::start(float /*price*/) {
    _hasNext = !_usableKeys.empty();
    _lowIdx = 0;
    _highIdx = _hasNext ? _usableKeys.size() - 1 : 0;
    _currentIdx = _usableKeys.size() / 2;
}

std::string PreloadStrategyBinary::getCurrentAdKey() {
    assert(_hasNext);
    return _usableKeys[_currentIdx];
}

void PreloadStrategyBinary::onAdPreloadSuccess() {
    if (_currentIdx + 1 >= _highIdx) _hasNext = false;
    // Of seven units, 3 is asked first. Its success leads to (3 + 6) / 2 = 4, and a failure of 4
    // ends the pass, because 3 is its direct neighbour.
    _lowIdx = _currentIdx;
    _currentIdx = (_lowIdx + _highIdx) / 2;
}

void PreloadStrategyBinary::onAdPreloadFailed() {
    if (_lowIdx + 1 >= _currentIdx) _hasNext = false;
    _highIdx = _currentIdx;
    _currentIdx = (_lowIdx + _highIdx) / 2;
}

}  // namespace ad
