#include "sdk/ads/loading/PreloadStrategy.h"

#include <algorithm>
#include <cassert>

#include "sdk/ads/worth/AdWorthUtils.h"

namespace ad {

void PreloadStrategyStatic::start(float /*price*/) {
    _hasNext = !_adKeys.empty();
    if (_hasNext) _currentIdx = middle();
}

std::string PreloadStrategyStatic::getCurrentAdKey() {
    assert(_hasNext);
    return _adKeys[_currentIdx];
}

void PreloadStrategyStatic::onAdPreloadSuccess() {
    _hasNext = _currentIdx >= middle() && _currentIdx + 1 < _adKeys.size();
    if (_hasNext) ++_currentIdx;
}

void PreloadStrategyStatic::onAdPreloadFailed() {
    _hasNext = _currentIdx <= middle() && _currentIdx > 0;
    if (_hasNext) --_currentIdx;
}

PreloadStrategyBinary::PreloadStrategyBinary(std::vector<std::string> adKeys)
    : _sortedAdKeys(std::move(adKeys)) {
    const AdWorthUtils& prices = *AdWorthUtils::getInstance();
    std::stable_sort(_sortedAdKeys.begin(), _sortedAdKeys.end(),
                     [&](const std::string& a, const std::string& b) {
                         return prices.getEcpmForAdKey(a) < prices.getEcpmForAdKey(b);
                     });
}

void PreloadStrategyBinary::start(float /*price*/) {
    _hasNext = !_sortedAdKeys.empty();
    _lowIdx = 0;
    _highIdx = _hasNext ? _sortedAdKeys.size() - 1 : 0;
    _currentIdx = _sortedAdKeys.size() / 2;
}

std::string PreloadStrategyBinary::getCurrentAdKey() {
    assert(_hasNext);
    return _sortedAdKeys[_currentIdx];
}

void PreloadStrategyBinary::onAdPreloadSuccess() {
    if (_currentIdx + 1 >= _highIdx) _hasNext = false;
    _lowIdx = _currentIdx;
    _currentIdx = (_lowIdx + _highIdx) / 2;
}

void PreloadStrategyBinary::onAdPreloadFailed() {
    if (_lowIdx + 1 >= _currentIdx) _hasNext = false;
    _highIdx = _currentIdx;
    _currentIdx = (_lowIdx + _highIdx) / 2;
}

}  // namespace ad
