/*
 * Loads the ads of one pool, one unit at a time, in the order that the strategy gives. `start`
 * lets the strategy choose, then `_preloadCurrentAd` asks the current unit, whose answer goes
 * through `takeSuccess` or `takeFailure` back to `_preloadCurrentAd`. When the strategy has no
 * next unit, `_finish` reports the pass and hands over the units that loaded.
 */
#include "sdk/ads/loading/AdPoolPreloader.h"

#include <utility>

#include "engine/base/Clock.h"
#include "engine/scene/scheduler.h"
#include "engine/services/Log.h"
#include "engine/services/TaskPool.h"
#include "sdk/ads/rules/AdRule.h"
#include "sdk/ads/units/AdAdapterFactory.h"

namespace ad {

namespace {

constexpr float finishDelay = 0.1f;  // seconds between the last answer and the end of a pass

AdPoolLoader::Type typeOf(const std::string& timing) {
    if (timing == "Manual") return AdPoolLoader::Manual;
    return timing == "ADMOB_SPECIAL_BIND" ? AdPoolLoader::SpecialBind : AdPoolLoader::Auto;
}

}  // namespace

AdPoolPreloader::AdPoolPreloader(AdShowType showType, std::string poolName, PreloadStrategy* strategy,
                                 const std::string& timing)
    : _showType(showType),
      _poolName(std::move(poolName)),
      _strategy(strategy),
      _preloadType(typeOf(timing)) {}

void AdPoolPreloader::start(float price, FinishCallback finished, engine::Handler<void()> succeeded) {
    if (_isPreloading) return;
    _finishCallback = std::move(finished);
    _successCallback = std::move(succeeded);
    _isPreloading = true;
    _preloadResults.clear();
    _loadedAdapters.clear();
    _calculatePreloadArray(price);
}

// Lets the strategy choose units for the pass. Nothing else uses the strategy while its `start` runs on
// another thread.
void AdPoolPreloader::_calculatePreloadArray(float price) {
    const AdType type = AdAdapterFactory::adTypeForPlatform(_showType, _poolName);
    _strategy->leaveOut([this, type](const std::string& adKey) {
        return AdRule::getInstance()->stopPreload(_showType, type, adKey);
    });
    _strategy->saveDataBeforeStart();
    if (!_strategy->isNeedSubThread()) {
        _strategy->start(price);
        return _preloadCurrentAd();
    }
    // The last function does the choosing, and `_preloadCurrentAd` follows when it is done. The
    // raw pointer stays valid because `_strategy` holds the object as long as this preloader
    // lives.
    engine::TaskPool::getInstance()->enqueue(
        engine::TaskPool::Other, [this](void*) { _preloadCurrentAd(); }, nullptr,
        [strategy = _strategy.get(), price] { strategy->start(price); });
}

void AdPoolPreloader::_preloadCurrentAd() {
    if (!_strategy->_hasNext) {
        // The pass still counts as running until `_finish`, so the empty key is what makes
        // `isCurrent` turn down late answers meanwhile.
        _currentAdKey.clear();
        const auto finish = [this](float) { _finish(); };
        const std::string key = engine::format("on_pool_preload_finished_%lld",
                                               static_cast<long long>(engine::Clock::milliseconds()));
        // Because of the delay, the pass is still running when `start` returns, even if no unit
        // had to be asked. `AdPreloaderTemp` relies on this: it asks bidders at once only if no
        // pool is loading.
        return engine::scheduler().scheduleOnce(finish, this, finishDelay, key);
    }
    _currentAdKey = _strategy->getCurrentAdKey();
    AdAdapter* const unit =
        AdAdapterFactory::getInstance()->getOrCreateAdapter(_showType, _currentAdKey, _poolName);
    if (!unit->isCanLoad()) return takeFailure();
    // A unit that already holds an ad counts as "1" without a request, so it is not added to
    // `_loadedAdapters`.
    if (unit->isReady()) return takeSuccess();
    unit->preload(this);
}

bool AdPoolPreloader::isCurrent(const AdAdapter& unit) const {
    // If unit A times out and B becomes current, a late answer from A must not count as B's
    // result.
    return _isPreloading && unit._adId == _currentAdKey;
}

void AdPoolPreloader::onLoadSuccess(AdAdapter* unit) {
    if (!isCurrent(*unit)) return;
    AdFlowLogHandle::share(_showType)->addPoolRequestTime(unit->_platform, unit->_adId,
                                                          unit->getRequestTime(), true);
    _loadedAdapters.pushBack(unit);
    takeSuccess();
}

void AdPoolPreloader::takeSuccess() {
    _preloadResults += '1';
    _successCallback();
    // The strategy must hear the result first, because the next step reads `_hasNext` and the key
    // from it.
    _strategy->onAdPreloadSuccess();
    _preloadCurrentAd();
}

void AdPoolPreloader::onLoadFail(AdAdapter* unit) {
    if (!isCurrent(*unit)) return;
    AdFlowLogHandle::share(_showType)->addPoolRequestTime(unit->_platform, unit->_adId,
                                                          unit->getRequestTime(), false);
    takeFailure();
}

// Notes that the current unit has no ad, and goes on with the next unit. Also called for a unit that cannot
// load and was therefore not asked.
void AdPoolPreloader::takeFailure() {
    _preloadResults += '0';
    _strategy->onAdPreloadFailed();
    _preloadCurrentAd();
}

void AdPoolPreloader::_finish() {
    // Cleared before the callback, because `AdPreloader` checks there whether any pool is still
    // loading. Otherwise the last pool would count itself, and the auction would not follow.
    _isPreloading = false;
    RequestInfo info;
    info.loadResults = _preloadResults;
    _strategy->makeRequestEndInfo(info);
    AdFlowLogHandle::share(_showType)->addAdPoolRequestStrategy(_poolName, info);
    _finishCallback(_loadedAdapters);
}

}  // namespace ad
