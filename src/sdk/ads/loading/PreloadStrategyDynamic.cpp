/*
 * Lets a pricing algorithm choose the units of a pass and records how they answer.
 * `saveDataBeforeStart` counts the pass, `start` turns the algorithm's choice into the ladder
 * `_preloadFloors`, and each reported answer goes through `next` and `moveTo` to another rung or
 * to the end. As `start` may run on another thread, it writes nothing to the store itself and
 * passes the floor update to the main thread. The counters are stored separately for each pool and
 * show type.
 */
#include "sdk/ads/loading/PreloadStrategyDynamic.h"

#include <algorithm>
#include <cassert>
#include <numeric>
#include <utility>

#include "engine/scene/scheduler.h"
#include "engine/services/Log.h"
#include "sdk/ads/floors/AlgoDataCollection.h"
#include "sdk/ads/floors/AlgoReleaseCandidate.h"
#include "sdk/ads/floors/StrategyConfigUtils.h"
#include "sdk/core/AdSettings.h"
#include "sdk/core/Parts.h"

namespace ad {

namespace {

// These texts are the beginnings of stored keys. Changing one loses the numbers that earlier runs
// have stored under it.
constexpr char lastMaxFilled[] = "ps_last_max_filled_price_key";
constexpr char preloads[] = "ps_preload_count";
constexpr char successes[] = "ps_preload_success_count";
constexpr char failures[] = "ps_preload_fail_count";
constexpr char maxSuccess[] = "ps_max_preload_success_idx";
constexpr int mostAttempts = 3;

// Calls `StrategyConfigUtils::updateMaxFloor` on the main thread. May itself be called on any thread.
void updateMaxFloor(AdShowType type, int position) {
    // Captures both values by copy, because the call may run after `start` has returned.
    engine::scheduler().runOnMainThread([type, position] { pricing().updateMaxFloor(type, position); });
}

}  // namespace

// Makes the algorithm that the configuration names. House ads have an algorithm of their own. Videos never
// use the model, because there is none for them.
AlgoBase* PreloadStrategyDynamic::createAlgorithm(AdShowType showType, const std::string& poolName) {
    const bool isModelUsed =
        showType != AdShowType::VIDEO && AdSettings::_dyPricingAlgorithm == AdStrategyType::Model;
    AlgoBase* algorithm;
    // The pool's name is tested first, so this pool keeps its own algorithm even when the model is
    // in use.
    if (poolName == "kestro") {
        algorithm = new StrategyAlgorithmKestro;
    } else if (isModelUsed) {
        algorithm = new AlgoReleaseCandidate;
    } else {
        algorithm = new AlgoDataCollection;
    }
    // Gives up the reference from `new`. The constructor's `_algo` then keeps the algorithm alive.
    algorithm->autorelease();
    return algorithm;
}

// The counters are read with keys made from `_showType` and `_poolName`, so these two must stay
// declared before the counters in the class. The fallback of -1 means no unit, because 0 is a
// valid position.
PreloadStrategyDynamic::PreloadStrategyDynamic(AdShowType showType, std::string poolName,
                                               std::vector<std::string> adKeys, AlgoBase* algorithm)
    : PreloadStrategy(std::move(adKeys)),
      _showType(showType),
      _poolName(std::move(poolName)),
      _algo(algorithm),
      _lastMaxFilledIdx(_getUserDefaultInt(lastMaxFilled, -1)),
      _preloadCount(_getUserDefaultInt(preloads, 0)),
      _preloadSuccessCount(_getUserDefaultInt(successes, 0)),
      _preloadFailCount(_getUserDefaultInt(failures, 0)),
      _maxPreloadSuccessIdx(_getUserDefaultInt(maxSuccess, 0)) {
    _algo->init(_showType, _poolName);
    _algo->setFloorNum(static_cast<int>(_adKeys.size()));
}

void PreloadStrategyDynamic::saveDataBeforeStart() {
    ++_processPreloadCount;
    _setUserDefaultInt(preloads, ++_preloadCount);
}

void PreloadStrategyDynamic::start(float price) {
    _startPrice = price;
    _currentIdx = -1;
    _attemptCount = 0;
    _triedIdxList.clear();
    _hasNext = false;

    // `_lastMaxFilledIdx` still tells the result of the earlier pass here. That is why it is reset
    // only at the end of `start`.
    _preloadFloors = _algo->getPreloadFloors(
        {price, static_cast<double>(_processPreloadCount), static_cast<double>(_preloadCount),
         static_cast<double>(_preloadSuccessCount), static_cast<double>(_preloadFailCount),
         static_cast<double>(_maxPreloadSuccessIdx), static_cast<double>(_lastMaxFilledIdx)});
    // The algorithm may choose positions for which the pool has no unit. If too few others are left for a
    // pass, all units take their place: otherwise a small pool would only ask its dearest unit, or none at
    // all.
    const size_t missing = std::erase_if(_preloadFloors, [this](int index) {
        return index < 0 || std::cmp_greater_equal(index, _adKeys.size());
    });
    // For example, if a pool of two units gets the positions 0, 4 and 7, only 0 is left, and the
    // ladder becomes 0, 1. A short choice without invalid positions stays as it is.
    if (missing > 0 && _preloadFloors.size() < mostAttempts) {
        _preloadFloors.resize(_adKeys.size());
        std::iota(_preloadFloors.begin(), _preloadFloors.end(), 0);
    }
    // Runs after the replacement above, which would otherwise bring back units that `leaveOut` has
    // excluded. Compares keys, because positions in `_usableKeys` differ from those in `_adKeys`.
    std::erase_if(_preloadFloors, [this](int index) {
        return std::ranges::count(_usableKeys, _adKeys[static_cast<size_t>(index)]) == 0;
    });
    // `_hasNext` is still false, so the pass ends without a request. The call of `back` below also
    // relies on this check.
    if (_preloadFloors.empty()) return;
    _hasNext = true;
    updateMaxFloor(_showType, _preloadFloors.back());
    moveTo(_algo->getStartIndex(static_cast<int>(_preloadFloors.size())));
    _lastMaxFilledIdx = -1;
}

void PreloadStrategyDynamic::moveTo(int floorPos) {
    // A negative position is kept in `_currentFloorPos`, where `next` reads it as the end of the
    // pass. The index falls back to 0 so that the ladder is not read outside its range.
    const bool isOnLadder = floorPos >= 0 && std::cmp_less(floorPos, _preloadFloors.size());
    _currentFloorPos = floorPos;
    _currentIdx = isOnLadder ? _preloadFloors[static_cast<size_t>(floorPos)] : 0;
}

std::string PreloadStrategyDynamic::getCurrentAdKey() {
    assert(_hasNext);
    // Each call is recorded as a request, so call this once for each unit that is asked.
    _triedIdxList.push_back(_currentIdx);
    return _adKeys[static_cast<size_t>(_currentIdx)];
}

void PreloadStrategyDynamic::onAdPreloadSuccess() {
    // Starts from -1 in each pass, so the first success always counts. After a success of 5, a
    // success of 3 changes nothing.
    if (_currentIdx > _lastMaxFilledIdx) {
        _lastMaxFilledIdx = _currentIdx;
        _setUserDefaultInt(lastMaxFilled, _lastMaxFilledIdx);
    }
    _setUserDefaultInt(successes, ++_preloadSuccessCount);
    // Unlike the value above, this maximum is not reset by `start` and only rises.
    if (_currentIdx > _maxPreloadSuccessIdx) {
        _maxPreloadSuccessIdx = _currentIdx;
        _setUserDefaultInt(maxSuccess, _maxPreloadSuccessIdx);
    }
    next(&AlgoBase::getNextIndexWithSuccess);
}

void PreloadStrategyDynamic::onAdPreloadFailed() {
    _setUserDefaultInt(failures, ++_preloadFailCount);
    next(&AlgoBase::getNextIndexWithFailure);
}

void PreloadStrategyDynamic::next(NextIndex nextIndex) {
    const int length = static_cast<int>(_preloadFloors.size());
    ++_attemptCount;
    _hasNext = false;
    // A ladder of two units ends after two answers, a longer one after three at the latest.
    if (_attemptCount >= mostAttempts || _attemptCount >= length) return;
    moveTo((_algo->*nextIndex)(_currentFloorPos, length));
    _hasNext = _currentFloorPos >= 0;
}

void PreloadStrategyDynamic::makeRequestEndInfo(RequestInfo& info) const {
    // Copies the state of the pass, so it must be read before the next `start` clears it.
    info.startPrice = _startPrice;
    info.lastMaxFilledIdx = _lastMaxFilledIdx;
    info.floorIndices = _preloadFloors;
    info.requestedIndices = _triedIdxList;
    info.features = _algo->getFeaturesVector();
    info.algoRunType = _algo->_runType;
}

void PreloadStrategyDynamic::reloadModel() {
    _algo->reloadModel();
}

std::string PreloadStrategyDynamic::_getUserDefaultKey(const char* name) const {
    // For the pool "admob" and a show type with the number 1, the count of passes is stored as
    // "ps_preload_count_admob_1".
    return engine::format("%s_%s_%d", name, _poolName.c_str(), static_cast<int>(_showType));
}

int PreloadStrategyDynamic::_getUserDefaultInt(const char* name, int fallback) const {
    return store().getInt(_getUserDefaultKey(name), fallback);
}

void PreloadStrategyDynamic::_setUserDefaultInt(const char* name, int value) const {
    store().setInt(_getUserDefaultKey(name), value);
}

}  // namespace ad
