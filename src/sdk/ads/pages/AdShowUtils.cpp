/*
 * Builds the loading machinery of one show type from its configuration section and drives it.
 * `readSection` creates the preloader; until then the calls for preloading and pausing do nothing.
 */
#include "sdk/ads/pages/AdShowUtils.h"

#include "sdk/ads/pages/AdUtils.h"
#include "sdk/ads/pages/AdUtilsReader.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/core/KestroGame.h"
#include "sdk/core/Parts.h"

namespace ad {

void AdShowUtils::readSection(const json11::Json& section, AdPages& pages) {
    // Empties the old lists first, so that a second reading does not mix old units with new ones.
    _poolItems.clear();
    _pools.clear();
    _bidders.clear();
    const AdUtilsReader reader(_showType, section);
    reader.readPoolInfo(_poolItems, _pools);
    reader.readBiddersInfo(_bidders);
    // Pages refer to pools and bidders, so both must be read before them.
    reader.readPageInfo(_pools, _bidders, pages, _minPageLevel);
    _auction = AdAuction::create(_showType)->init(_pools, _bidders);
    _preloader = AdPreloader::create(_showType, AdUtils::shared()->getAdPreloaderType())
                     ->init(_auction, _pools, _bidders);
    _preloader->firstPreloadAllPool();
}

void AdShowUtils::preloadAllAd() {
    if (_preloader) _preloader->preloadAllAd();
}

void AdShowUtils::preloadAllAdWithPageCheckFalse() {
    // With a lowest page level of 10, a player whose highest level is 9 gets ads preloaded here,
    // and one at 10 does not.
    if (!_preloader || kept().getMaxLevel() >= _minPageLevel) return;
    _preloader->preloadAllAd();
    _preloader->sendBeforeLevelEndAdRequest();
}

void AdShowUtils::reloadModel() {
    for (const auto& [name, pool] : _pools) {
        // A pool may have no preloader of its own; it is skipped.
        if (pool->_poolPreloader) pool->_poolPreloader->reloadModel();
    }
}

void AdShowUtils::onPause() {
    if (_preloader) _preloader->sendOnPauseEvent();
}

void AdShowUtils::reportFailure(const char* reason) const {
    zubAnalytics::ZubGoogleAnalytics::getInstance()->onAdShowFailed(_showType, reason);
}

void AdShowUtils::tellGame(void (KestroDelegate::*notice)()) {
    // Without a delegate the notice is dropped.
    if (KestroDelegate* const game = KestroGame::getInstance()->getKestroDelegate()) (game->*notice)();
}

}  // namespace ad
