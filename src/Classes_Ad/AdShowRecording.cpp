// The part of `AdWorthUtils` that records the ads that were shown.

#include "Classes_Ad/AdWorthDataUtils.h"
#include "Classes_Ad/AdWorthStatistic.h"
#include "Classes_Ad/AdWorthUtils.h"
#include "engine/net/HttpClient.h"
#include "sdk/ads/AdAdapterFactory.h"
#include "sdk/ads/AdBidderFactory.h"
#include "sdk/ads/AdServices.h"
#include "sdk/ads/AdUtils.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/bridge/KestroPlatform.h"
#include "sdk/core/KestroFile.h"
#include "sdk/core/KestroTool.h"
#include "sdk/core/Servers.h"
#include "sdk/tracking/KestroAdStatistics.h"

using json11::Json;

namespace ad {

namespace {

// Only the network can read it; the company collects it.
void _sendFacebookEncrptedCPMToZubServer(const std::string& encryptedPrice) {
    const std::string& host = Servers::inUse().adLog;
    // An empty address means that there is no server for this log, and nothing is sent.
    if (host.empty()) return;
    engine::HttpRequest* const request = engine::HttpRequest::create();
    request->method = engine::HttpRequest::Method::Post;
    request->url = addressOn(host + ":8981", "/favr.log");
    request->headers = {"Content-Type: application/json"};
    request->body = Json(Json::object{{"cpm", encryptedPrice},
                                      {"local_time", KestroTool::getInstance()->getCurTimeSec()},
                                      {"pkg", KestroPlatform::getInstance()->getPackageName()},
                                      {"uuid", KestroFile::getInstance()->getRandomUUID()}})
                        .dump();
    engine::HttpClient::getInstance()->send(request);
    // Gives up the reference that `create` has returned, once the client has been handed the
    // request.
    request->release();
}

// For interstitials and videos this is the page that is showing at the moment of the call, so ask
// while the ad is still the current one.
std::string pageOf(AdShowType type) {
    switch (type) {
        case AdShowType::BANNER:
            return "banner";
        case AdShowType::INTERSTITIAL:
            return AdUtils::shared()->getInterstitialUtils()->getCurrentShowingPageName();
        case AdShowType::VIDEO:
            return AdUtils::shared()->getVideoUtils()->getCurrentShowingPageName();
        default:
            return "Unknown";
    }
}

// The show type in whose pools a bidder of this network looks for units.
AdShowUtils* showUtilsOf(AdType type) {
    // Null for all but these three types; `getAdKeyPriceLessThanBidder` then returns the key that
    // it was given.
    switch (type) {
        case AdType_Banner_Facebook_Bid:
            return AdUtils::shared()->getBannerAdUtils();
        case AdType_Video_Facebook_Bid:
            return AdUtils::shared()->getVideoUtils();
        case AdType_Interstitial_Facebook_Bid:
            return AdUtils::shared()->getInterstitialUtils();
        default:
            return nullptr;
    }
}

}  // namespace

void AdWorthUtils::hasDisplayPlacement(const std::string& adKey, AdType type, const std::string& typeName) {
    // An ad that the tables do not know gets the price 0 and is still recorded as shown.
    hasDisplayPlacementWithPrice(adKey, type, typeName, getEcpmForAdKey(adKey));
}

// Passes one show to each counter in turn: the player's total, the ad statistics, the rules, the
// analytics and the platform's events. They all get the price for 1000 shows, except the Facebook
// event, which gets the worth of this single show.
void AdWorthUtils::hasDisplayPlacementWithPrice(const std::string& adKey, AdType type,
                                                const std::string& typeName, float price) {
    AdWorthDataUtils::getInstance()->addUserTotalAdWorthForAdType(adKey, price);

    const std::string page = getAdShowTimingString(adKey);
    const AdBidder* const bidder = AdBidderFactory::getInstance()->getBidder(adKey);
    std::string encryptedPrice;
    // Taken only from a Facebook bidder. For other ads it stays empty, so the server gets no
    // message and the analytics get an empty text.
    if (bidder && isAdTypeFacebookAd(bidder->_adapter->_adType)) encryptedPrice = bidder->_encryptCPM;
    if (!encryptedPrice.empty()) _sendFacebookEncrptedCPMToZubServer(encryptedPrice);

    KestroAdStatistics::getInstance()->recordAdShow(adKey, bidder != nullptr, price);
    AdServices::connected().rules.addAdShow(type, price);

    auto& analytics = *zubAnalytics::ZubGoogleAnalytics::getInstance();
    analytics.onAdShow(adKey, price, type, typeName, page, encryptedPrice);
    analytics.setPrice(price);

    const AdAdapter* const unit = AdAdapterFactory::getInstance()->getAdapter(adKey);
    const KestroPlatform& platform = *KestroPlatform::getInstance();
    // A key without an adapter is still reported, with an empty platform name.
    platform.sendFirebaseOnAdShowEvent(unit ? unit->_platform : "", getAdshowTypeString(type), page, price);
    // A price of 5 for 1000 shows is 0.005 for this one.
    platform.sendFacebookIAAEvent(price / 1000);
}

std::string AdWorthUtils::getAdShowTimingString(const std::string& adKey) const {
    // The statistic is asked first and a bidder with this key second. If neither knows the type,
    // `pageOf` returns "Unknown".
    const AdShowType type = AdWorthStatistic::getInstance()->adInterstitialAdWorthType(adKey, false);
    if (type != AdShowType::UNKNOWN) return pageOf(type);
    const AdBidder* const bidder = AdBidderFactory::getInstance()->getBidder(adKey);
    return pageOf(bidder ? bidder->getAdShowType() : type);
}

// Looks through the pools for the smallest positive distance below the bidder's last price. With a
// bid of 5 and units at 3, 4.5 and 6, the differences are 2, 0.5 and -1: the first unit is taken,
// the second replaces it and the third is skipped.
std::string AdWorthUtils::getAdKeyPriceLessThanBidder(const std::string& adKey) const {
    const AdBidder* const bidder = AdBidderFactory::getInstance()->getBidder(adKey);
    const AdShowUtils* const utils = bidder ? showUtilsOf(bidder->_adapter->_adType) : nullptr;
    if (!utils) return adKey;
    std::string nearest = adKey;
    // 0 stands for "no unit taken yet"; this cannot be confused with a real difference, because
    // only those above 0 are taken.
    float smallest = 0;
    for (const AdPoolItem* const unit : utils->getAllPoolMap()) {
        const std::optional<float> price = getTablePrice(unit->adKey);
        // A unit without a price in the tables is skipped, not treated as 0, since it would
        // otherwise count as cheaper than the bid.
        if (!price) continue;
        const float difference = bidder->_lastPrice - *price;
        // The negated comparison also skips a difference that is not a number. Of two units with
        // the same price, the one found first stays.
        if (!(difference > 0) || (smallest > 0 && difference >= smallest)) continue;
        smallest = difference;
        nearest = unit->adKey;
    }
    return nearest;
}

}  // namespace ad
