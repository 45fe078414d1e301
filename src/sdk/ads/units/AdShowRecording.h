#pragma once
// Brings each ad that was shown into the sums of what ads earn, the counters of worth events, and the
// reports.

#include <string>

#include "engine/base/Ref.h"
#include "sdk/core/AdType.h"

namespace ad {

// On the main thread. Prices are money for 1000 shows.
class AdShowRecording {
public:
    // Without a price it is what a bidder has bid, or that of the tables.
    static void hasDisplayPlacement(const std::string& adKey, AdType type, const std::string& typeName);
    static void hasDisplayPlacementWithPrice(const std::string& adKey, AdType type,
                                             const std::string& typeName, float price);

    static std::string getAdShowTimingString(const std::string& adKey);  // the page that shows it
};

// Records each show of a unit once, with the price that the network reports, if it does so in time.
class AdAdapterOnAdShowEvent : public engine::Ref {
public:
    AdAdapterOnAdShowEvent(std::string adId, AdType type) : _adId(std::move(adId)), _adType(type) {}

    void sdkCallbackOnAdShow();
    void sdkCallbackOnAdmobPaidEvent(float value);

private:
    void onAdShowDelayRecordTimer(float seconds);
    void _recordTheAdShow(float price);  // 0 or less: not known

    const std::string _adId;
    const AdType _adType;
    bool _isRecorded = true;  // the show that was last reported; there is none yet
};

}  // namespace ad
