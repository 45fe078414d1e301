#pragma once
// What ads ask of the services around them that are built on the ads themselves.

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Handler.h"
#include "sdk/ads/AdBidders.h"
#include "sdk/ads/AdIdInfo.h"
#include "sdk/ads/AdPool.h"

namespace ad {

class AdAuction;

// Each service connects its part before `AdUtils` starts. A function that is not set does nothing and answers
// with 0, false or nothing. See also `ServicesAbove`, which is for the whole SDK. Prices are money for 1000
// shows.
struct AdServices {
    template <class Signature>
    using Handler = engine::Handler<Signature>;
    using Text = const std::string&;

    // What ads are worth.
    struct {
        Handler<float(Text adKey)> getEcpmForAdKey;
        Handler<float(Text adKey)> getBidderDefaultEcpm;  // below it a bid is not taken
        Handler<float(Text slot)> getAmazonPrice = [](Text) { return -1.0f; };
        Handler<float(AdType, AdShowType, Text adKey)> getFacebookBoundPrice;
        Handler<void(const Handler<void(Text country)>&)> getCountry;  // answers when it is known
        Handler<void()> refreshOnAdStrategyChanged;
        Handler<void(const AdIdInfo&)> addAdId;
        // An ad was shown. A price of 0 or less: that of the tables.
        Handler<void(Text adId, AdType, Text typeName, float price)> hasDisplayPlacement;
    } worth;

    // The lowest prices to ask for, and the model that they come from.
    struct {
        Handler<void()> initConfigFile;
        Handler<void()> dropConfigCache;
        Handler<bool()> isAlgoRCAvailable;
        Handler<bool(Text md5)> isDownLoadConfigExisting;
        Handler<void(Text url, Text md5, const Handler<void(bool ok)>&)> startDownloadRCConfigFile;
        Handler<int()> getModelConfigVersion;
        Handler<void(int)> setModelConfigVersion;
        Handler<int()> getModelCurVersion;
        Handler<void()> updateModelCurVersion;
        Handler<void()> onPause;
        Handler<void()> onResume;
    } pricing;

    // Loading. What is made is autoreleased. Null for a strategy that there is not.
    struct {
        Handler<AdPoolLoader*(const AdPool&, Text strategy, Text timing)> createPoolLoader;
        Handler<AdLoader*(AdShowType, AdAuction*, const AdPools&, const AdBidders&)> createLoader;
        Handler<std::string(AdShowType)> getPoolIDentifier;  // of the last bid request; each is given once
        Handler<std::string(AdShowType)> generateIdentifier;
    } loading;

    // Rules for ads, and the events that they send.
    struct {
        Handler<void()> updateGroup;
        Handler<float(AdShowType, AdType, Text adKey)> getBoundPrice;
        Handler<bool(AdShowType)> adShowTypeStopShow;
        Handler<bool(AdShowType, AdType, Text adId)> stopPreload;
        Handler<void(int time)> sendEventsInTimePoint;
        Handler<void()> interShouldShow;  // counts, and sends the events that wait for it
        Handler<void()> interShow;        // counts
        Handler<void()> sendWithInterAdShow;
        Handler<void(AdType, float price)> addAdShow;  // any ad; the totals already have it
        Handler<void()> onPause;
        Handler<void()> onResume;
    } rules;

    // What players see and click.
    struct {
        Handler<float(AdShowType, int count)> getAvgPriceOfAdShow;
        Handler<void(Text page)> sendAdPositionShow;
        Handler<void()> sendAdVipUser;
        Handler<void(Text page)> shouldDisplayPlacement;
        Handler<void(Text page, bool isHouseAd, Text adKey)> hasDisplayPlacement;
        Handler<void(Text page)> clickPlacement;
    } tracking;

    // Where the installation came from.
    struct {
        Handler<std::optional<int>()> getChannelPlatform;  // of the best source; nothing without one
        Handler<void()> callGoogleS2SAPI;
        Handler<std::string()> getIDFAForUnity;
    } attribution;

    // House ads.
    struct {
        Handler<void(Text placement, Text adKey)> addAdInit;
        Handler<AdAdapter*()> createAdapter;            // new, neither autoreleased nor initialised
        Handler<bool(Text placement)> hasInterstitial;  // with all its pictures
        // The unit hears what becomes of it. False when there is none.
        Handler<bool(Text placement, AdAdapter* unit)> openInterstitial;
    } house;

    static AdServices& connected();
};

}  // namespace ad
