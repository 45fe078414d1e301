/*
 * Creates bidders on demand and hands out the same one for the same ad id. A new bidder gets its
 * unit from the adapter factory, with the ad type looked up by network and show type. Networks
 * priced by the bidding server get a special bidder that also joins the server preloader; the
 * others get a plain `AdBidder`.
 */
#include "sdk/ads/units/AdBidderFactory.h"

#include "sdk/ads/units/AdAdapterFactory.h"
#include "sdk/ads/units/AdServerBidPreloader.h"
#include "sdk/ads/units/AdServerBids.h"
#include "sdk/ads/units/PlatformTypes.h"
#include "sdk/ads/worth/AdWorthUtils.h"

namespace ad {

namespace {

// Each row lists the ad types for banner, interstitial and video, in this order. Amazon has no
// video type, so its row carries a message for that place instead.
constexpr PlatformTypes bidderPlatforms[] = {
    {"facebook", {AdType_Banner_Facebook_Bid, AdType_Interstitial_Facebook_Bid, AdType_Video_Facebook_Bid}},
    {"pangle", {AdType_Banner_Pangle_Bid, AdType_Interstitial_Pangle_Bid, AdType_Video_Pangle_Bid}},
    {"admob", {AdType_Banner_Admob_Bid, AdType_Interstitial_Admob_Bid, AdType_Video_Admob_Bid}},
    {"inmobi", {AdType_Banner_Inmobi_Bid, AdType_Interstitial_Inmobi_Bid, AdType_Video_Inmobi_Bid}},
    {"bigo", {AdType_Banner_Bigo_Bid, AdType_Interstitial_Bigo_Bid, AdType_Video_Bigo_Bid}},
    {"chartboost",
     {AdType_Banner_Chartboost_Bid, AdType_Interstitial_Chartboost_Bid, AdType_Video_Chartboost_Bid}},
    {"applovin", {AdType_Banner_Applovin_MAX, AdType_Interstitial_Applovin_MAX, AdType_Video_Applovin_MAX}},
    {"amazon",
     {AdType_Banner_Amazon_Bid, AdType_Interstitial_Amazon_Bid, AdType_Unknown},
     {"", "", "amazon 没有VIDEO, 请检查配置文件"}},
};

}  // namespace

// Never deleted, so pointers to bidders stay valid while the program shuts down.
AdBidderFactory* AdBidderFactory::getInstance() {
    static auto* const only = new AdBidderFactory;
    return only;
}

AdBidder* AdBidderFactory::getBidder(const std::string& adId) const {
    return _bidders.at(adId);
}

AdBidder* AdBidderFactory::getOrCreateAdapter(AdShowType showType, const std::string& platform,
                                              const std::string& adId) {
    // The ad id alone decides: for a known id, the show type and platform passed in are ignored.
    if (AdBidder* const bidder = getBidder(adId)) return bidder;
    AdAdapter* const unit = AdAdapterFactory::getInstance()->getOrCreateBidderAdapter(
        adTypeForPlatform(showType, platform), adId, adId, platform);
    AdBidder* bidder;
    if (AdServerBidder* const serverBidder = getOrCreateServerBid(platform, unit)) {
        AdServerBidPreloader::getInstance()->addAdServerBidder(serverBidder);
        bidder = serverBidder;
    } else {
        bidder = new AdBidder(unit);
    }
    // Gives up the reference that came from `new`; from then on the map keeps the bidder alive, so
    // it must be inserted right away.
    bidder->autorelease();
    _bidders.insert(adId, bidder);
    // Enters the ad type in the price tables before any price has been requested.
    AdWorthUtils::getInstance()->setBid(adId, {unit->_adType});
    return bidder;
}

AdType AdBidderFactory::adTypeForPlatform(AdShowType showType, const std::string& platform) {
    return findAdType(bidderPlatforms, showType, platform, "找不到平台: " + platform);
}

// Makes a new object at each call and looks for no earlier one, so `getOrCreateAdapter` calls it
// only after it has found no bidder for the id.
AdServerBidder* AdBidderFactory::getOrCreateServerBid(const std::string& platform, AdAdapter* adapter) {
    if (platform == "facebook") return new AdServerBidFacebook(adapter);
    if (platform == "admob") return new AdServerBidGoogle(adapter);
    if (platform == "amazon") return new AdServerBidAmazon(adapter);
    return nullptr;
}

}  // namespace ad
