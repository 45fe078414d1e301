/*
 * Turns one shown ad into entries in the earnings sums, the event counters and the analytics
 * reports. For admob units under mediation the count is held back: the event object notes the
 * price known at the show and starts a timer, and whichever comes first, the network's paid event
 * or the timer, records the show. Other shows are recorded at once. Both ways end in
 * `hasDisplayPlacementWithPrice`, which settles one price and hands it to the receivers.
 * `_isRecorded` keeps the later callback from counting the show again.
 */
#include "sdk/ads/units/AdShowRecording.h"

#include <algorithm>

#include "AdSource/UnityEventManager.h"
#include "engine/net/HttpClient.h"
#include "engine/scene/scheduler.h"
#include "sdk/ads/event/AdWorthEventDataUtils.h"
#include "sdk/ads/shows/AdWorthDataUtils.h"
#include "sdk/ads/shows/AdWorthStatistic.h"
#include "sdk/ads/shows/KestroAdStatistics.h"
#include "sdk/ads/shows/Worth.h"
#include "sdk/ads/worth/AdWorthUtils.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/core/AdGlobalData.h"
#include "sdk/core/AdSettings.h"
#include "sdk/core/Parts.h"
#include "sdk/core/Servers.h"

using json11::Json;

namespace ad {

namespace {

constexpr float longestWait = 3;  // seconds to wait for the network's price
// Must not be above 0, so that `_recordTheAdShow` has the price looked up instead of using this
// number.
constexpr float notKnown = -1;

// Sends the company's server a price that only the network can decrypt.
void _sendFacebookEncrptedCPMToZubServer(const std::string& encryptedPrice) {
    const std::string& host = Servers::current().adLog;
    if (host.empty()) return;
    const Json report = Json::object{{"cpm", encryptedPrice},
                                     {"local_time", tool().getCurTimeSec()},
                                     {"pkg", platform().getPackageName()},
                                     {"uuid", kept().getRandomUUID()}};
    engine::HttpClient::getInstance()->send({.method = engine::HttpRequest::Method::Post,
                                             .url = addressOn(host, ":8981/favr.log"),
                                             .headers = {"Content-Type: application/json"},
                                             .body = report.dump()});
}

// Banners are answered before the lookup, so an entry for them in `_shownPages` has no effect. A
// type without an entry gives "Unknown".
std::string pageOf(AdShowType type) {
    if (type == AdShowType::BANNER) return "banner";
    const auto& pages = AdGlobalData::getInstance()->_shownPages;
    const auto page = pages.find(type);
    return page == pages.end() ? "Unknown" : page->second;
}

}  // namespace

// Counts the show. For ads of the network "admob" this may wait up to 3 seconds, because that network reports
// its price soon after the show.
void AdAdapterOnAdShowEvent::sdkCallbackOnAdShow() {
    if (!isAdTypeAdmobAd(_adType) || !AdSettings::isAdmobMediation()) return _recordTheAdShow(notKnown);
    engine::scheduler().scheduleOnce(&AdAdapterOnAdShowEvent::onAdShowDelayRecordTimer, this, longestWait);
    _priceAtShow = AdWorthUtils::getInstance()->getEcpmForAdKey(_adId);
    _isRecorded = false;
}

// Takes the network's price if it is above 0, else the price noted at the show. An event that
// comes after the timer, or before the first show, finds `_isRecorded` true and counts nothing.
void AdAdapterOnAdShowEvent::sdkCallbackOnAdmobPaidEvent(float value) {
    if (!_isRecorded) _recordTheAdShow(value > 0 ? value : _priceAtShow);
    engine::scheduler().unschedule(&AdAdapterOnAdShowEvent::onAdShowDelayRecordTimer, this);
}

void AdAdapterOnAdShowEvent::onAdShowDelayRecordTimer(float /*seconds*/) {
    if (!_isRecorded) _recordTheAdShow(_priceAtShow);
}

void AdAdapterOnAdShowEvent::_recordTheAdShow(float price) {
    const std::string typeName = getAdTypeName(_adType);
    if (price > 0) {
        AdShowRecording::hasDisplayPlacementWithPrice(_adId, _adType, typeName, price);
    } else {
        AdShowRecording::hasDisplayPlacement(_adId, _adType, typeName);
    }
    _isRecorded = true;
}

void AdShowRecording::hasDisplayPlacement(const std::string& adKey, AdType type,
                                          const std::string& typeName) {
    hasDisplayPlacementWithPrice(adKey, type, typeName, AdWorthUtils::getInstance()->getEcpmForAdKey(adKey));
}

void AdShowRecording::hasDisplayPlacementWithPrice(const std::string& adKey, AdType type,
                                                   const std::string& typeName, float price) {
    price = std::max(possibleWorth(price), 0.0f);  // below 0 if the unit has lost its price meanwhile
    const AdIdInfo* const unit = AdWorthStatistic::getInstance()->getAdIdInfo(adKey);
    const AdBid* const bid = AdWorthUtils::getInstance()->getBid(adKey);
    const std::string page = getAdShowTimingString(adKey);
    // Stays empty for bids of other networks and for units without a bid; then nothing goes to the
    // company's server below.
    const std::string encryptedPrice = bid && isAdTypeFacebookAd(bid->type) ? bid->encryptedPrice : "";

    AdWorthDataUtils::getInstance()->addUserTotalAdWorthForAdType(adKey, price);
    UnityEventManager::GetUnityEventManager()->UnityPurchaseEventCountEcpm(price);
    if (!encryptedPrice.empty()) _sendFacebookEncrptedCPMToZubServer(encryptedPrice);
    KestroAdStatistics::getInstance()->recordAdShow(adKey, bid != nullptr, price);
    auto& counters = *event::AdWorthEventDataUtils::getInstance();
    counters.addUserOldTotalAdWorthNum(price);
    counters.countAdshowNumForEvent();
    counters.addAdShowInfoInMins(type, price);

    auto& analytics = *zubAnalytics::ZubGoogleAnalytics::getInstance();
    analytics.onAdShow(adKey, price, type, typeName, page, encryptedPrice);
    analytics.setPrice(price);

    // `unit` is null when the statistics have no entry for the key; the event then carries an
    // empty platform.
    platform().sendFirebaseOnAdShowEvent(unit ? unit->platform : "", getAdshowTypeString(type), page, price);
    // The price is for 1000 shows, so 2.5 is sent as 0.0025 for this one show.
    platform().sendFacebookIAAEvent(price / 1000);
}

// Asks the statistics for the show type first, then falls back on the type of the unit's bid.
// Without a bid the type stays UNKNOWN, which gives "Unknown" unless `_shownPages` has an entry
// for it.
std::string AdShowRecording::getAdShowTimingString(const std::string& adKey) {
    const AdShowType type = AdWorthStatistic::getInstance()->adInterstitialAdWorthType(adKey, false);
    if (type != AdShowType::UNKNOWN) return pageOf(type);
    const AdBid* const bid = AdWorthUtils::getInstance()->getBid(adKey);
    return pageOf(bid ? getAdShowTypeByAdType(bid->type) : type);
}

}  // namespace ad
