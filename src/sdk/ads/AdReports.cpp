/*
 * Routes reports from the Java side to the ad object that each one concerns. `toUnit` and
 * `toBidder` turn a member function into a handler that finds the object by its ad id and passes
 * the remaining values on. Reports on server bids, pausing and consent go to their own classes
 * instead. `KestroSdk` installs all this before it starts the ads.
 */
#include "sdk/ads/AdReports.h"

#include "jni/Natives.h"
#include "sdk/ads/AdAdapterFactory.h"
#include "sdk/ads/AdBidderFactory.h"
#include "sdk/ads/AdConditionGameResume.h"
#include "sdk/ads/AdConfig.h"
#include "sdk/ads/AdServerBidPreloader.h"

namespace ad {

namespace {

using Text = const std::string&;

// A report about something that was never made is ignored.
template <class... Arguments>
auto toUnit(void (AdAdapter::*report)(Arguments...)) {
    // The id comes first, then whatever the method takes, so a paid event arrives as id and value.
    // The unit is looked up at each report, which lets units made after the installation be found.
    return [report](Text adId, Arguments... arguments) {
        if (AdAdapter* const unit = AdAdapterFactory::getInstance()->getAdapter(adId)) {
            (unit->*report)(arguments...);
        }
    };
}

// Bidders live in a factory of their own, and their answers carry exactly one value.
template <class Argument>
auto toBidder(void (AdBidder::*answer)(Argument)) {
    return [answer](Text adId, Argument argument) {
        if (AdBidder* const bidder = AdBidderFactory::getInstance()->getBidder(adId)) {
            (bidder->*answer)(argument);
        }
    };
}

}  // namespace

void installAdReports() {
    // A reference to the handlers in use, so the assignments take effect at once and a repeated
    // call merely replaces them.
    engine::AdJniHelperHandlers& reports = engine::AdJniHelperHandlers::installed();
    reports.nativeOnAdStartLoading = toUnit(&AdAdapter::sdkCallbackOnAdStartLoading);
    reports.nativeOnAdLoaded = toUnit(&AdAdapter::sdkCallbackOnAdLoaded);
    reports.nativeOnAdLoadError = toUnit(&AdAdapter::sdkCallbackOnAdLoadError);
    reports.nativeOnChangeLoadedState2Failed = toUnit(&AdAdapter::sdkCallbackChangeLoadedState2Failed);
    reports.onSdkAdContinue = toUnit(&AdAdapter::sdkCallbackOnSdkAdContinue);
    reports.nativeOnAdShow = toUnit(&AdAdapter::sdkCallbackOnAdShow);
    reports.nativeOnAdmobPaidEvent = toUnit(&AdAdapter::sdkCallbackOnAdmobPaidEvent);
    reports.nativeOnAdClicked = toUnit(&AdAdapter::sdkCallbackOnAdClicked);
    reports.nativeOnAdClosed = toUnit(&AdAdapter::sdkCallbackOnAdClosed);
    reports.nativeOnVideoAdRewardGot = toUnit(&AdAdapter::sdkCallbackOnAdVideoAdRewardGot);

    reports.nativeCallbackOnPriceReady = toBidder(&AdBidder::nativeCallbackOnPriceReady);
    reports.nativeCallbackOnPriceError = toBidder(&AdBidder::nativeCallbackOnPriceError);
    reports.nativeCallbackOnGotEncryptCPM = toBidder(&AdBidder::nativeCallbackOnGotEncryptCPM);

    // Concerns the whole game, so no id is needed. `markOpeningAd` in `KestroSdk` asks for this
    // pause later.
    reports.nativeOnPauseGameByAd = [] { AdConditionGameResume::shared()->pauseBySDK(); };
    // The id is passed on as it is, because no unit or bidder is looked up here.
    reports.nativeOnGotQueryInfo = [](Text adId, Text token) {
        AdServerBidPreloader::getInstance()->nativeOnGotQueryInfo(adId, token);
    };
    reports.nativeOnGotQueryInfoFailed = [](Text adId) {
        AdServerBidPreloader::getInstance()->nativeOnGotQueryInfoFailed(adId);
    };
    reports.nativeUpdateGDPRConsent = AdConfig::updateGDPRConsentCallBack;
}

}  // namespace ad
