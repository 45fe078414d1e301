#include "sdk/ads/loading/AdPreloader.h"

#include <algorithm>

#include "_Lib/StoredNumbers.h"
#include "engine/scene/scheduler.h"
#include "engine/services/Log.h"
#include "sdk/ads/floors/StrategyConfigUtils.h"
#include "sdk/ads/rules/AdRule.h"
#include "sdk/bridge/QXASSERT.h"
#include "sdk/core/AdSettings.h"
#include "sdk/core/Parts.h"
#include "sdk/core/TextFunctions.h"

namespace ad {

namespace {

constexpr char waitKey[] = "ad_net_err_repreload";
constexpr char both[] = "admob";  // the network that has bidders as well as a pool

constexpr float firstWait = 5;         // seconds between `firstPreloadAllPool` and the first pass
constexpr float waitForNetwork = 180;  // seconds that a pass waits if the device is offline

AdPreloader* preloaders[3];  // the preloader of each show type; not owned

AdPreloader** slotOf(AdShowType type) {
    const auto index = static_cast<size_t>(type);
    QXASSERT(index < std::size(preloaders), "错误, 广告类型未定义");
    return index < std::size(preloaders) ? &preloaders[index] : nullptr;
}

AdPreloader* newPreloader(int kind) {
    switch (kind) {
        case 0:
            return new AdPreloaderTemp;
        case 2:
            return new AdPreloaderAdmob;
        default:
            return new AdPreloader;
    }
}

std::string countKey(AdShowType type) {
    return engine::format("%d_%s", static_cast<int>(type), "KestroAdPreloadIdx");
}

bool isLoading(const AdPool& pool) {
    return pool._poolPreloader && pool._poolPreloader->isPreloading();
}

}  // namespace

AdPreloader* AdPreloader::create(AdShowType showType, int kind) {
    AdPreloader** const slot = slotOf(showType);
    if (!slot) return nullptr;
    *slot = newPreloader(kind);
    (*slot)->_showType = showType;
    (*slot)->autorelease();
    return *slot;
}

AdPreloader* AdPreloader::shared(AdShowType showType) {
    AdPreloader** const slot = slotOf(showType);
    return slot ? *slot : nullptr;
}

AdPreloader::~AdPreloader() {
    AdPreloader** const slot = slotOf(_showType);
    if (slot && *slot == this) *slot = nullptr;
}

AdPreloader* AdPreloader::init(AdAuction* auction, const AdPools& pools, const AdBidders& bidders) {
    _auction = auction;
    _pools = pools;
    _bidders = bidders;
    _preloadIdx = storedCount(store().getInt(countKey(_showType)));
    return this;
}

void AdPreloader::firstPreloadAllPool() {
    engine::scheduler().scheduleOnce([this](float) { preloadAllAd(); }, this, firstWait, waitKey);
}

void AdPreloader::preloadAllAd() {
    if (AdRule::getInstance()->stopPreload(_showType, AdType_Unknown, "")) return;
    if (platform().isNetworkAvailable()) return _preloadAll();
    if (engine::scheduler().isScheduled(waitKey, this)) return;
    engine::scheduler().scheduleOnce([this](float) { _preloadAll(); }, this, waitForNetwork, waitKey);
}

void AdPreloader::_updatePreloadIdx() {
    ++_preloadIdx;
    ++_processPreloadIdx;
    store().setInt(countKey(_showType), _preloadIdx);
}

std::string AdPreloader::getOtherIdx() const {
    return engine::format("%d_%d_%d", _preloadIdx, _processPreloadIdx, pricing()._sessionNum.load());
}

std::string AdPreloader::getOtherIdx(AdShowType showType) {
    const AdPreloader* const preloader = shared(showType);
    return preloader ? preloader->getOtherIdx() : engine::format("__%d", pricing()._sessionNum.load());
}

void AdPreloader::_preloadAll() {
    _updatePreloadIdx();
    _sendRequestStart();
    preloadPools(_isHasAdmobBid());
    if (!_bidders.empty()) _requestPriceAll();
}

bool AdPreloader::preloadPools(bool exceptAdmob) {
    bool started = false;
    for (const auto& [name, pool] : _pools) {
        if (exceptAdmob && name == both) continue;
        _poolPreloadStartTime = getTime();
        _preloadPool(*pool);
        started = started || isLoading(*pool);
    }
    return started;
}

void AdPreloader::_preloadPool(AdPool& pool) {
    AdPoolLoader* const loader = pool._poolPreloader;
    if (!loader || loader->getPreloadType() == AdPoolLoader::Manual) return;
    if (loader->getPreloadType() == AdPoolLoader::SpecialBind && !AdSettings::_useSpecialBind) return;
    _auction->updateAllBiddables();
    loader->start(
        _auction->getCurrentMaxLoadedAdPrice().price,
        [this, name = pool._poolName](const auto& /*loaded*/) { _cbPoolPreloadFinished(name); }, nullptr);
}

// Asks the bidders for prices. If no bidder can be asked, holds the auction with the prices that bidders have
// named before.
void AdPreloader::_requestPriceAll() {
    const AdRule& rules = *AdRule::getInstance();
    bool asked = false;
    for (const auto& [platform, bidders] : _bidders) {
        for (AdBidder* const bidder : bidders) {
            const AdAdapter& unit = *bidder->_adapter;
            if (!bidder->isCanRequestPrice()) continue;
            if (rules.stopPreload(bidder->getAdShowType(), unit._adType, unit._adId)) continue;
            if (!asked) _bidRequestStartTime = getTime();
            asked = true;
            bidder->requestPrice([this, bidder] { _cbBidderRequestFinished(bidder); });
        }
    }
    if (!asked) _auction->doAuction();
}

void AdPreloader::_cbPoolPreloadFinished(const std::string& /*name*/) {
    if (!_isAllPoolPreloadFinish()) return;
    sendPoolReports();
    _auction->onAdPoolPreloadFinish();
    // A bidder that has named its price may still wait for an auction. Either another auction was under way,
    // or another bidder failed and the pool had to load ads first.
    if (_isMapBiddersHaveOneInState(AdBidderState::PRICE_READY) && !isRequestingPrice())
        _auction->doAuction();
}

// Called when a bidder has named a price or failed. Holds the auction if no other bidder is still being
// asked. But if a bidder of "admob" has failed, that network's pool loads ads first. If such a bidder has
// named a price, the ads that the pool has loaded are no longer used.
void AdPreloader::_cbBidderRequestFinished(AdBidder* bidder) {
    AdPool* const pool = bidder->getPlatform() == both ? _pools.at(both) : nullptr;
    if (pool && bidder->_state == AdBidderState::REQUEST_PRICE_ERROR) return _preloadPool(*pool);
    if (pool) pool->resestAdapterState();
    _prepareAuction();
}

void AdPreloader::_prepareAuction() {
    if (!isRequestingPrice()) doAuction();
}

void AdPreloader::doAuction() const {
    sendBidReport();
    _auction->doAuction();
}

// Tells whether this object asks a bidder of "admob" for prices. It does not ask bidders whose price the
// bidding server names.
bool AdPreloader::_isHasAdmobBid() const {
    const auto found = _bidders.find(both);
    return found != _bidders.end() &&
           std::any_of(found->second.begin(), found->second.end(),
                       [](const AdBidder* bidder) { return !bidder->isPricedByServer(); });
}

bool AdPreloader::isPoolPreloadFinished(const std::string& name) const {
    const AdPool* const pool = _pools.at(name);
    return !pool || !isLoading(*pool);
}

bool AdPreloader::_isAllPoolPreloadFinish() const {
    return std::none_of(_pools.begin(), _pools.end(),
                        [](const auto& entry) { return isLoading(*entry.second); });
}

bool AdPreloader::_isMapBiddersHaveOneInState(AdBidderState state) const {
    return std::any_of(_bidders.begin(), _bidders.end(), [state](const auto& entry) {
        return std::any_of(entry.second.begin(), entry.second.end(),
                           [state](const AdBidder* bidder) { return bidder->_state == state; });
    });
}

void AdPreloaderTemp::_preloadAll() {
    _updatePreloadIdx();
    if (!preloadPools(_isHasAdmobBid())) _requestPriceAll();
}

void AdPreloaderTemp::_cbPoolPreloadFinished(const std::string& name) {
    if (!_isAllPoolPreloadFinish()) return;
    sendPoolReports();
    if (name == both && _isHasAdmobBid()) {
        _prepareAuction();
    } else {
        _requestPriceAll();
    }
}

void AdPreloaderTemp::_prepareAuction() {
    if (!isRequestingPrice() && isPoolPreloadFinished(both)) doAuction();
}

void AdPreloaderAdmob::_preloadAll() {
    if (!tool().isMemorySafe()) return;
    _updatePreloadIdx();
    preloadPools(false);
    if (!_bidders.empty()) _requestPriceAll();
}

void AdPreloaderAdmob::_cbPoolPreloadFinished(const std::string& /*name*/) {
    if (_isAllPoolPreloadFinish()) sendPoolReports();
    _prepareAuction();
}

void AdPreloaderAdmob::_cbBidderRequestFinished(AdBidder* /*bidder*/) {
    if (!isRequestingPrice()) sendBidReport();
    _prepareAuction();
}

void AdPreloaderAdmob::_prepareAuction() {
    const bool isComplete = _isHasAdmobAds()
                                ? isPoolPreloadFinished(both) && _isBidRequestPriceCompleted(both)
                                : !isRequestingPrice() && _isAllPoolPreloadFinish();
    if (isComplete) _auction->doAuction();
}

// Tells whether at least one bidder of the network is not being asked for its price at present. Also true for
// a network without bidders.
bool AdPreloaderAdmob::_isBidRequestPriceCompleted(const std::string& platform) const {
    const auto found = _bidders.find(platform);
    return found == _bidders.end() ||
           std::any_of(found->second.begin(), found->second.end(), [](const AdBidder* bidder) {
               return bidder->_state != AdBidderState::REQUETING_PRICE;
           });
}

}  // namespace ad
