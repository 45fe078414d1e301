#pragma once

#include <string>

#include "engine/base/Ref.h"
#include "sdk/core/AdType.h"

namespace ad {

// Counts each ad that was shown: in the sums of what ads earn, in the counters of worth events, and in the
// reports. Prices are money for 1000 shows. Main thread only.
class AdShowRecording {
public:
    // Counts a shown ad with the price that its bidder has named or, without a bidder, with the price from
    // the tables.
    static void hasDisplayPlacement(const std::string& adKey, AdType type, const std::string& typeName);
    // Counts a shown ad with the given price.
    static void hasDisplayPlacementWithPrice(const std::string& adKey, AdType type,
                                             const std::string& typeName, float price);

    static std::string getAdShowTimingString(const std::string& adKey);  // the page that shows the ad
};

// Counts each show of a unit once. When the network reports a price within 3 seconds, that price is taken.
class AdAdapterOnAdShowEvent : public engine::Ref {
public:
    AdAdapterOnAdShowEvent(std::string adId, AdType type) : _adId(std::move(adId)), _adType(type) {}

    void sdkCallbackOnAdShow();
    void sdkCallbackOnAdmobPaidEvent(float value);

private:
    void onAdShowDelayRecordTimer(float seconds);
    // Counts the show. With a price of 0 or less, takes the price that the bidder or the tables name.
    void _recordTheAdShow(float price);

    const std::string _adId;
    const AdType _adType;
    bool _isRecorded = true;  // the last show was counted; also true before the first show
    // What the last ad was worth when it was shown. While the game waits for the network's price, the bidder
    // may already name a price for the next ad.
    float _priceAtShow = 0;
};

}  // namespace ad
