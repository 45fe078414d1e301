/*
 * Maps platform names and show types to ad types, and keeps one adapter per ad id. Both creating
 * functions look the id up first, so a unit is made at its first request and later requests get
 * the same object.
 */
#include "sdk/ads/units/AdAdapterFactory.h"

#include "sdk/ads/units/PlatformTypes.h"

namespace ad {

namespace {

// The types stand in the order banner, interstitial, video. `AdType_Unknown` marks a show type
// that the platform lacks, and the text at the same position says so. App open ads and house ads
// take the interstitial place.
constexpr PlatformTypes platforms[] = {
    {"admob", {AdType_Banner_Admob, AdType_Interstitial_Admob, AdType_Video_Admob}},
    {"pangle", {AdType_Banner_Pangle, AdType_Interstitial_Pangle, AdType_Video_Pangle}},
    {"fyber", {AdType_Banner_Fyber, AdType_Interstitial_Fyber, AdType_Video_Fyber}},
    {"verve", {AdType_Banner_Verve, AdType_Interstitial_Verve, AdType_Video_Verve}},
    {"admob_bidding_bind",
     {AdType_Banner_Admob_bidding_bind, AdType_Interstitial_Admob_bidding_bind,
      AdType_Video_Admob_bidding_bind}},
    {"smaato",
     {AdType_Banner_Smaato, AdType_Unknown, AdType_Unknown},
     {"", "smaato 没有INTERSTITIAL, 请检查配置文件", "smaato 没有VIDEO, 请检查配置文件"}},
    {"unity",
     {AdType_Unknown, AdType_Interstitial_Unity, AdType_Video_Unity},
     {"unity 没有banner, 请检查配置文件"}},
    {"ironsource",
     {AdType_Unknown, AdType_Interstitial_IronSource, AdType_Video_IronSource},
     {"ironsource 没有banner, 请检查配置文件"}},
    {"admob_open",
     {AdType_Unknown, AdType_AppOpenAds_Admob, AdType_Unknown},
     {"admob_open 没有banner, 请检查配置文件", "", "admob_open 没有video, 请检查配置文件"}},
    {"kestro",
     {AdType_Unknown, AdType_Native_Kestro, AdType_Unknown},
     {"内推没有这个玩意儿", "", "内推没有这个玩意儿"}},
};

}  // namespace

AdAdapterFactory* AdAdapterFactory::getInstance() {
    // It is not deleted, so the units outlive whatever still points to them during shutdown.
    static auto* const only = new AdAdapterFactory;
    return only;
}

AdAdapter* AdAdapterFactory::getAdapter(const std::string& adId) const {
    // An unknown id gives null here, and `getOrCreateAdapter` relies on that.
    return _adapters.at(adId);
}

AdAdapter* AdAdapterFactory::getOrCreateAdapter(AdShowType showType, const std::string& adId,
                                                const std::string& platform) {
    // For a known id, show type and platform are ignored, and the table is not searched.
    if (AdAdapter* const unit = getAdapter(adId)) return unit;
    return getOrCreateBidderAdapter(adTypeForPlatform(showType, platform), adId, adId, platform);
}

AdAdapter* AdAdapterFactory::getOrCreateBidderAdapter(AdType type, const std::string& adId,
                                                      const std::string& adKey, const std::string& platform) {
    // The map's reference keeps the new unit alive, as `create` hands it over autoreleased.
    if (!_adapters.contains(adId)) _adapters.insert(adId, AdAdapter::create(type, adId, adKey, platform));
    return getAdapter(adId);
}

AdType AdAdapterFactory::adTypeForPlatform(AdShowType showType, const std::string& platform) {
    return findAdType(platforms, showType, platform, "找不到对应的平台!");
}

}  // namespace ad
