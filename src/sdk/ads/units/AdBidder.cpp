/*
 * Takes a bidder through its round: ask for a price, hear the verdict of the auction, load the ad,
 * show it, and start again. `_state` decides which step may come next, and nearly every method
 * reads or sets it. Price requests and loads each run against a timer; when one runs out, the
 * bidder goes to HANG_UP, where a late answer still changes the state but the waiting caller is
 * not told twice. Reports from the unit pass through the bidder, which updates itself before it
 * tells the listener.
 */
#include "sdk/ads/units/AdBidder.h"

#include <algorithm>

#include "engine/scene/scheduler.h"
#include "engine/services/Log.h"
#include "jni/Natives.h"
#include "sdk/ads/shows/AdWorthStatistic.h"
#include "sdk/ads/units/AdAuction.h"
#include "sdk/ads/units/AdPlatformUtils.h"
#include "sdk/ads/worth/AdWorthUtils.h"
#include "sdk/analytics/AdFacts.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/core/TextFunctions.h"

namespace ad {

namespace {

constexpr float priceTimeout = 40;    // seconds within which the network must name a price
constexpr float loadTimeout = 40;     // seconds within which the network must load an ad
constexpr float longestHangUp = 100;  // seconds after a timeout in which a late answer still counts

}  // namespace

// A bidder that holds a price, is loading or has an ad ready must not be asked again, as a new
// request would overwrite that state. HANG_UP is refused too, because an answer may still come.
bool AdBidder::isCanRequestPrice() const {
    return _state == AdBidderState::INIT || _state == AdBidderState::AUCTION_LOSS ||
           _state == AdBidderState::PRELOAD_ERROR || _state == AdBidderState::REQUEST_PRICE_ERROR;
}

void AdBidder::requestPrice(const Callback& callback) {
    if (!isCanRequestPrice()) return;
    _noticePrice = 0;
    takeStatisticPrice(0);
    _requestPriceTime = getTime();
    _requestPriceCallback = callback;
    _state = AdBidderState::REQUETING_PRICE;
    // The 40 seconds count from here, although the query itself goes through the preload limiter
    // and may start later.
    engine::scheduler().scheduleOnce(&AdBidder::queryPriceTimeOutCheckCallback, this, priceTimeout);
    updateAdFlowState(AdFlowLogState::PriceRequested);
    AdPlatformUtils::bidQueryPrice(_adapter->_adId);
}

void AdBidder::nativeCallbackOnPriceReady(float price) {
    const float lowest = AdWorthUtils::getInstance()->getBidderDefaultEcpm(_adapter->_adId);
    // Written as a negation so that NaN is refused along with 0 and negative prices.
    if (!(price > 0)) {
        updateAdFlowState(AdFlowLogState::PriceError);
        // The refused price is still kept as the last answer. With a lowest price of 0.5, an
        // answer of 0.4 gives `_realPrice` 0, `_lastPrice` 0.4 and the state INIT, so the bidder
        // can be asked again. An answer of exactly 0.5 is accepted, and a lowest price of 0 sets
        // no limit.
        takePrice(0, AdBidderState::REQUEST_PRICE_ERROR, price);
    } else if (lowest > 0 && price < lowest) {
        updateAdFlowState(AdFlowLogState::PriceTooLow);
        takePrice(0, AdBidderState::INIT, price);
    } else {
        updateAdFlowState(AdFlowLogState::PriceReady);
        takePrice(price, AdBidderState::PRICE_READY, price);
    }
}

// Stores all prices before it ends the request, because the callback that runs at the end may read
// them at once.
void AdBidder::takePrice(float realPrice, AdBidderState state, float answer) {
    _realPrice = realPrice;
    if (realPrice == 0) _noticePrice = 0;
    _lastPrice = answer;
    recordPriceRequest(true);
    setStatisticPrice(answer);
    endPriceRequest(state);
}

// Leaves the statistic price alone; `requestPrice` has already set it to 0.
void AdBidder::nativeCallbackOnPriceError(const std::string& /*message*/) {
    updateAdFlowState(AdFlowLogState::PriceError);
    _lastPrice = 0;
    _realPrice = 0;
    recordPriceRequest(false);
    endPriceRequest(AdBidderState::REQUEST_PRICE_ERROR);
}

// Tells the caller of `requestPrice` that the request has ended. If the answer came late, the caller was
// already told at the timeout.
void AdBidder::endPriceRequest(AdBidderState state) {
    // The new state is set before the callback runs, so the caller sees whether the bidder can
    // compete. After a price timeout, a good late price still leads to PRICE_READY and can enter a
    // later auction.
    const AdBidderState before = std::exchange(_state, state);
    if (before == AdBidderState::HANG_UP) return endHangUp(AdFlowLogState::LatePrice);
    engine::scheduler().unschedule(&AdBidder::queryPriceTimeOutCheckCallback, this);
    _requestPriceCallback();
}

void AdBidder::nativeCallbackOnGotEncryptCPM(const std::string& slot) {
    // Must be stored first, since the price call below hands the slot on together with the bid.
    _encryptCPM = slot;
    nativeCallbackOnPriceReady(AdWorthUtils::getInstance()->getAmazonPrice(slot));
}

// Takes the age of the current call off the waiting time. Asked at 100 and answered at 107 with a
// call age of 2, the result is 5. A negative result becomes 0.
int AdBidder::getRequestPriceTime() const {
    return std::max(0, getTime() - engine::getCallAge() - _requestPriceTime);
}

// The state is HANG_UP before the callback runs, so a caller that reacts by asking again is turned
// away until the late answer comes or the wait ends.
void AdBidder::queryPriceTimeOutCheckCallback(float /*seconds*/) {
    _realPrice = 0;
    hangUp(AdFlowLogState::PriceTimeout);
    recordPriceRequest(false);
    _requestPriceCallback();
}

// Serves price and load timeouts alike. Together with the 40 seconds before it, a silent network
// holds the bidder for 140 seconds at most.
void AdBidder::hangUp(AdFlowLogState reason) {
    _state = AdBidderState::HANG_UP;
    updateAdFlowState(reason);
    engine::scheduler().scheduleOnce(&AdBidder::afterHangUp120SCallback, this, longestHangUp);
}

void AdBidder::endHangUp(AdFlowLogState reason) {
    updateAdFlowState(reason);
    // If this timer kept running, it would later throw away the price or ad that has just arrived,
    // by setting the state back to INIT.
    engine::scheduler().unschedule(&AdBidder::afterHangUp120SCallback, this);
}

// Ends the wait for a late answer and frees the bidder for a new price request.
void AdBidder::afterHangUp120SCallback(float /*seconds*/) {
    _realPrice = 0;
    _state = AdBidderState::INIT;
    updateAdFlowState(AdFlowLogState::PriceTooLow);
    AdPlatformUtils::destructCallback(_adapter->_adId);
}

// Only notes the price. The network hears of its win in `startPreload`, through `notifyWin`.
void AdBidder::auctionWin(float price) {
    _noticePrice = price;
}

// Unlike a win, a loss is passed on at once, which also frees the bidder for its next price
// request.
void AdBidder::auctionLoss(float price) {
    _noticePrice = price;
    notifyLoss();
}

// The check of the state makes sure that a bid is answered once: after a win or a loss has been
// told, the state is no longer PRICE_READY and further calls do nothing.
void AdBidder::notifyWin() {
    if (_state != AdBidderState::PRICE_READY) return;
    _state = AdBidderState::AUCTION_WIN;
    AdPlatformUtils::bidNotifyWin(_adapter->_adId, _noticePrice);
}

void AdBidder::notifyLoss() {
    if (_state != AdBidderState::PRICE_READY) return;
    _state = AdBidderState::AUCTION_LOSS;
    AdPlatformUtils::bidNotifyLoss(_adapter->_adId, _noticePrice);
}

void AdBidder::preloadAd(AdPreloadListener* listener) {
    // State, timer and listener must be in place before the unit can report a result.
    startPreload(listener, loadTimeout);
    _adapter->preload(this);
}

// Prepares the loading of a won bid's ad. Networks want to know that their bid has won before they hand out
// the ad.
void AdBidder::startPreload(AdPreloadListener* listener, float timeout) {
    // Must come before the change of state, since `notifyWin` does nothing unless the state is
    // still PRICE_READY.
    notifyWin();
    _state = AdBidderState::PRELOADING_AD;
    engine::scheduler().scheduleOnce(&AdBidder::preloadTimeOutCheckCallback, this, timeout);
    _preloadListener = listener;
}

void AdBidder::onLoadSuccess(AdAdapter* /*unit*/) {
    _sendRequestTime(true);
    handleLoadCallBack(AdBidderState::AD_READY);
}

void AdBidder::onLoadFail(AdAdapter* /*unit*/) {
    _sendRequestTime(false);
    handleLoadCallBack(AdBidderState::PRELOAD_ERROR);
}

// With INIT the ad no longer counts as showable, and a new price can be requested.
void AdBidder::onExpired(AdAdapter* /*unit*/) {
    _state = AdBidderState::INIT;
}

void AdBidder::handleLoadCallBack(AdBidderState result) {
    const AdBidderState before = std::exchange(_state, result);
    // Reads `_state` to choose its event, so the result must be stored before.
    sendTestFirebaseEventPreload();
    // The listener was already told at the timeout. An ad that loads late still sets AD_READY and
    // can be shown.
    if (before == AdBidderState::HANG_UP) return endHangUp(AdFlowLogState::LateLoad);
    engine::scheduler().unschedule(&AdBidder::preloadTimeOutCheckCallback, this);
    if (_preloadListener) _preloadListener->onAdBidderPreloadFinish();
}

// Lets the listener go on without this ad, while the bidder itself keeps waiting for it.
void AdBidder::preloadTimeOutCheckCallback(float /*seconds*/) {
    hangUp(AdFlowLogState::LoadTimeout);
    _sendRequestTime(false);
    if (_preloadListener) _preloadListener->onAdBidderPreloadFinish();
}

// Asks the unit as well, because the state changes only when the unit reports that the ad has
// expired.
bool AdBidder::isCanShow() const {
    return _state == AdBidderState::AD_READY && !_adapter->isExpired();
}

// The unit reports to the bidder, which passes the news on. The listener's pointer stays until the
// next call, so the listener must live as long as reports can arrive.
void AdBidder::showAd(AdIntersitialShowListener* listener) {
    _interstitialListener = listener;
    _adapter->show(this);
}

void AdBidder::showVideo(AdVideoShowListener* listener) {
    _videoListener = listener;
    _adapter->showVideo(this);
}

void AdBidder::showBanner(AdBannerShowListener* listener) {
    _bannerListener = listener;
    _adapter->showBanner(this);
}

void AdBidder::onBannerAdShown(AdAdapter* unit) {
    _state = AdBidderState::INIT;
    _lastPrice = 0;
    if (_bannerListener) _bannerListener->onBannerAdShown(unit);
    notifyShow();
}

void AdBidder::onBannerAdShowFailed(std::string message) {
    _state = AdBidderState::INIT;
    if (_bannerListener) _bannerListener->onBannerAdShowFailed(std::move(message));
}

void AdBidder::onBannerAdClicked(AdAdapter* unit) {
    _state = AdBidderState::INIT;
    if (_bannerListener) _bannerListener->onBannerAdClicked(unit);
}

// The bid is used up once its ad is on screen. State and prices are reset before the listener
// runs, so the listener can request the next price at once. `_realPrice` and `_statisticPrice` are
// not touched here and still tell the listener what the shown ad was worth.
void AdBidder::onIntersitialAdShown(AdAdapter* unit) {
    _state = AdBidderState::INIT;
    _lastPrice = 0;
    _noticePrice = 0;
    if (_interstitialListener) _interstitialListener->onIntersitialAdShown(unit);
    notifyShow();
}

// Unlike a shown ad, a failed one keeps `_lastPrice`.
void AdBidder::onIntersitialAdShowFailed(std::string message) {
    _state = AdBidderState::INIT;
    _noticePrice = 0;
    if (_interstitialListener) _interstitialListener->onIntersitialAdShowFailed(std::move(message));
}

void AdBidder::onIntersitialAdClosed(AdAdapter* unit) {
    _state = AdBidderState::INIT;
    if (_interstitialListener) _interstitialListener->onIntersitialAdClosed(unit);
}

void AdBidder::onIntersitialAdClicked(AdAdapter* unit) {
    _state = AdBidderState::INIT;
    if (_interstitialListener) _interstitialListener->onIntersitialAdClicked(unit);
}

// Keeps the order used for interstitials: reset first, then the listener, then `notifyShow`.
void AdBidder::onVideoAdShown(AdAdapter* unit) {
    _state = AdBidderState::INIT;
    _lastPrice = 0;
    _noticePrice = 0;
    if (_videoListener) _videoListener->onVideoAdShown(unit);
    notifyShow();
}

void AdBidder::onVideoAdRewardGot(AdAdapter* unit) {
    _state = AdBidderState::INIT;
    if (_videoListener) _videoListener->onVideoAdRewardGot(unit);
}

void AdBidder::onVideoAdRewardCanceled(AdAdapter* unit) {
    _state = AdBidderState::INIT;
    if (_videoListener) _videoListener->onVideoAdRewardCanceled(unit);
}

void AdBidder::onVideoAdClosed(AdAdapter* unit) {
    _state = AdBidderState::INIT;
    if (_videoListener) _videoListener->onVideoAdClosed(unit);
}

void AdBidder::onVideoAdClicked(AdAdapter* unit) {
    _state = AdBidderState::INIT;
    if (_videoListener) _videoListener->onVideoAdClicked(unit);
}

// A Facebook bid of 0.5 is reported as 0.54, the nearest step of the auction's list; bids of other
// networks pass unchanged.
void AdBidder::setStatisticPrice(float price) {
    takeStatisticPrice(isAdTypeFacebookAd(_adapter->_adType) ? AdAuction::getStatisticPrice(price) : price);
}

// Keeps the shared price tables in step with the field. `requestPrice` calls it with 0, so the old
// price does not stay in the tables during a new request.
void AdBidder::takeStatisticPrice(float price) {
    _statisticPrice = price;
    AdWorthUtils::getInstance()->setBid(_adapter->_adId, {_adapter->_adType, price, _encryptCPM});
}

std::string AdBidder::getStateString() const {
    constexpr const char* names[] = {
        "INIT",          "REQUETING_PRICE", "PRICE_READY",   "AUCTION_WIN",         "AUCTION_LOSS",
        "PRELOADING_AD", "AD_READY",        "PRELOAD_ERROR", "REQUEST_PRICE_ERROR", "HANG_UP"};
    // The states count from 1 and the names from 0: PRICE_READY is 3 and takes index 2. A new
    // state needs its name at the same place in the list.
    return names[static_cast<size_t>(_state) - 1];
}

std::string AdBidder::getPlatform() const {
    return _adapter->_platform;
}

AdShowType AdBidder::getAdShowType() const {
    return getAdShowTypeByAdType(_adapter->_adType);
}

void AdBidder::updateAdFlowState(AdFlowLogState state) const {
    AdFlowLogHandle::share(getAdShowType())->addAdStateInfo(_adapter->_adId, _adapter->_adType, state);
}

// `answered` is false after an error or a timeout, but true for an answer whose price was refused.
void AdBidder::recordPriceRequest(bool answered) const {
    AdFlowLogHandle::share(getAdShowType())
        ->addRequestPriceRequestTime(getPlatform(), _adapter->_adId, getRequestPriceTime(), answered);
}

void AdBidder::_sendRequestTime(bool succeeded) const {
    zubAnalytics::ZubGoogleAnalytics::Properties properties = {
        {"type", "bid_preload"},
        {"adShowType", getAdshowTypeString(getAdShowType())},
        {"time_req_start", std::to_string(_adapter->_requestTime)},
        {getPlatform(),
         engine::format("%d:%d_%d;", AdWorthStatistic::getInstance()->getPriority(_adapter->_adId),
                        _adapter->getRequestTime(), succeeded)},
        {"other_idx", AdFacts::current().getOtherIdx(getAdShowType())}};
    zubAnalytics::ZubGoogleAnalytics::getInstance()->_onZubANACustomEvent("RequestTime",
                                                                          std::move(properties));
}

void AdBidder::sendTestFirebaseEventPreload() const {
    if (getPlatform() != "admob") return;
    const char* const event = _state == AdBidderState::AD_READY ? "ABLoadingSuccess" : "ABLoadingFailure";
    zubAnalytics::ZubGoogleAnalytics::Properties properties = {
        {"ad_id", _adapter->_adId}, {"ad_type", _adapter->_adType}, {"price", _statisticPrice}};
    zubAnalytics::ZubGoogleAnalytics::getInstance()->_onZubANACustomEvent(event, std::move(properties));
}

}  // namespace ad
