/*
 * Shows ads and turns the ad service's callbacks into the end of a wait. The callbacks hold the
 * waiter weakly, so one that comes after the waiter is gone does nothing.
 */
#include "lumora/zintra/AdWaiters.h"

#include "engine_ext/ZubAd.h"
#include "lumora/zintra/ZintraZubManager.h"

using engine::WeakPtr;
using zubprotocol::ZubAd;

namespace lumora {

void InterstitialAdWaiter::run(ZintraErrorInfo& /*error*/) {
    ZubAd::getInstance()->show(placement_, [waiter = WeakPtr<InterstitialAdWaiter>(this)] {
        if (waiter) waiter->onSuccessEnd();
    });
}

void RewardedAdWaiter::run(ZintraErrorInfo& /*error*/) {
    const auto endWith = [this](int detail) {
        return [waiter = WeakPtr<RewardedAdWaiter>(this), detail] {
            if (!waiter) return;
            // Must precede onSuccessEnd, so that the detail is already set when the end is
            // announced.
            waiter->state_.detail = detail;
            waiter->onSuccessEnd();
        };
    };
    ZubAd::getInstance()->showVideo(placement_, endWith(reward), endWith(noReward));
}

}  // namespace lumora
