/*
 * Records a shown ad with its price, or with -1 if that is not known. Where a paid event is
 * expected, the record waits up to 3 seconds for it. Whichever comes first, event or timer, sets
 * `_isRecorded`, and the other then records nothing.
 */
#include "sdk/ads/AdAdapterOnAdShowEvent.h"

#include "engine/scene/Director.h"
#include "engine/time/Scheduler.h"
#include "sdk/ads/AdConfig.h"
#include "sdk/ads/AdServices.h"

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
    if (!isAdTypeAdmobAd(_adType) || !AdConfig::isAdmobMediation()) return _recordTheAdShow(notKnown);
    // No repeats and a delay of 3 seconds, so the timer fires once.
    scheduler().schedule(&AdAdapterOnAdShowEvent::onAdShowDelayRecordTimer, this, 0, 0, longestWait, false);
    // Still set from an earlier showing, which would suppress this record.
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
    AdServices::connected().worth.hasDisplayPlacement(_adId, _adType, getAdTypeName(_adType), price);
    _isRecorded = true;
}

}  // namespace ad
