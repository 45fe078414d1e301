/*
 * Records each show of an ad once, with its price if that becomes known in time. With AdMob
 * mediation the record waits up to 3 seconds for the paid event; whichever comes first, event or
 * timer, writes it and sets `_isRecorded`, so the other does nothing. Other shows are recorded at
 * once without a price.
 */
#include "sdk/ads/units/AdAdapterOnAdShowEvent.h"

#include "engine/scene/Director.h"
#include "engine/time/Scheduler.h"
#include "sdk/ads/units/AdShowRecording.h"
#include "sdk/core/AdSettings.h"

namespace ad {

namespace {

constexpr float longestWait = 3;
constexpr float notKnown = -1;

engine::Scheduler& scheduler() {
    return *engine::Director::getInstance()->getScheduler();
}

}  // namespace

// One network reports what it pays, soon after the ad has been shown.
void AdAdapterOnAdShowEvent::sdkCallbackOnAdShow() {
    if (!isAdTypeAdmobAd(_adType) || !AdSettings::isAdmobMediation()) return _recordTheAdShow(notKnown);
    scheduler().schedule(&AdAdapterOnAdShowEvent::onAdShowDelayRecordTimer, this, 0, 0, longestWait, false);
    // Opens the record for this show, as the unit's previous show has left the flag set.
    _isRecorded = false;
}

void AdAdapterOnAdShowEvent::sdkCallbackOnAdmobPaidEvent(float value) {
    if (!_isRecorded) _recordTheAdShow(value);
    scheduler().unschedule(&AdAdapterOnAdShowEvent::onAdShowDelayRecordTimer, this);
}

void AdAdapterOnAdShowEvent::onAdShowDelayRecordTimer(float /*seconds*/) {
    if (!_isRecorded) _recordTheAdShow(notKnown);
}

void AdAdapterOnAdShowEvent::_recordTheAdShow(float price) {
    const std::string typeName = getAdTypeName(_adType);
    // `notKnown` is negative, so it takes the branch without a price, as does a reported 0.
    if (price > 0) {
        AdShowRecording::hasDisplayPlacementWithPrice(_adId, _adType, typeName, price);
    } else {
        AdShowRecording::hasDisplayPlacement(_adId, _adType, typeName);
    }
    _isRecorded = true;
}

}  // namespace ad
