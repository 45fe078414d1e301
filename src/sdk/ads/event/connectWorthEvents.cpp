/*
 * Fills in the callbacks through which ads, tracking and the services above reach the worth
 * events. What happens to ads goes to the counters, and the moments for sending go to the events.
 * Each callback looks up its singleton when it runs, so connecting creates neither.
 */
#include "sdk/ads/event/connectWorthEvents.h"

#include "sdk/ads/AdServices.h"
#include "sdk/ads/event/AdWorthEventDataUtils.h"
#include "sdk/ads/event/AdWorthEventUtils.h"
#include "sdk/bridge/ServicesAbove.h"
#include "sdk/tracking/TrackingServices.h"

namespace ad::event {

namespace {

AdWorthEventDataUtils& counters() {
    return *AdWorthEventDataUtils::getInstance();
}
AdWorthEventUtils& events() {
    return *AdWorthEventUtils::getInstance();
}

}  // namespace

void connectWorthEvents(int userGroup) {
    // Static, and set before any callback is connected, so no event sent through them can miss the
    // group.
    AdWorthEventUtils::userGroup = userGroup;

    auto& ads = AdServices::connected().rules;
    ads.sendEventsInTimePoint = [](int time) {
        // The cast checks nothing, so callers must pass the number of an `AWESendingTime`.
        events().sendEventsInTimePoint(static_cast<AWESendingTime>(time));
    };
    // The counters come first, so that the events sent next find them up to date.
    ads.interShouldShow = [] {
        counters().interShouldShow();
        events().sendWithInterAdShouldShow();
    };
    ads.interShow = [] { counters().interShow(); };
    // Separate from `interShow`, so here the caller decides the order of counting and sending.
    ads.sendWithInterAdShow = [] { events().sendWithInterAdShow(); };
    ads.addAdShow = [](AdType type, float price) {
        counters().addUserOldTotalAdWorthNum(price);
        counters().countAdshowNumForEvent();
        counters().addAdShowInfoInMins(type, price);
    };
    ads.onPause = [] { counters().onPause(); };
    ads.onResume = [] { counters().onResume(); };

    auto& tracking = TrackingServices::connected().rules;
    tracking.updatetLastStartLevelTimeStampSeconds = [] {
        counters().updatetLastStartLevelTimeStampSeconds();
    };
    tracking.getSumOfTheDailyValue = [] { return counters().getSumOfTheDailyValue(); };
    tracking.updatePurchaseIncreaseValue = [](float price) { counters().updatePurchaseIncreaseValue(price); };

    ServicesAbove::connected().getAdShowsOfLastMinutes = [] { return counters().getAdShowInfoInMins(); };
}

}  // namespace ad::event
