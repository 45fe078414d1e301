/*
 * Routes the reports that arrive through JNI to the unit, bidder or service concerned.
 * `installAdReports` fills the table of handlers once; afterwards a report for a unit or bidder
 * finds its target by ad id at the moment it arrives.
 */
#include "sdk/ads/pages/AdReports.h"

#include "jni/Natives.h"
#include "sdk/ads/pages/AdConfig.h"
#include "sdk/ads/pages/AdUtils.h"
#include "sdk/ads/units/AdAdapterFactory.h"
#include "sdk/ads/units/AdBidderFactory.h"
#include "sdk/ads/units/AdServerBidPreloader.h"
#include "sdk/bridge/AdConditionGameResume.h"

namespace ad {

namespace {

using Text = const std::string&;

// Returns a function that hands a report to the unit with the given id. A report for an unknown unit is
// ignored.
template <class... Arguments>
auto toUnit(void (AdAdapter::*report)(Arguments...)) {
    // The lambda keeps only the member function and looks the unit up at each report. Units
    // created after the table was filled are therefore reached too, and no pointer to a unit is
    // held between reports.
    return [report](Text adId, Arguments... arguments) {
        if (AdAdapter* const unit = AdAdapterFactory::getInstance()->getAdapter(adId)) {
            (unit->*report)(arguments...);
        }
    };
}

// Works like `toUnit`, but for bidders and with exactly one argument after the id. An answer for
// an id without a bidder is dropped.
template <class Argument>
auto toBidder(void (AdBidder::*answer)(Argument)) {
    return [answer](Text adId, Argument argument) {
        if (AdBidder* const bidder = AdBidderFactory::getInstance()->getBidder(adId)) {
            (bidder->*answer)(argument);
        }
    };
}

// Tells the unit that its ad has closed. Shows the banner again, which full-screen ads hide.
void closeUnit(Text adId) {
    AdAdapter* const unit = AdAdapterFactory::getInstance()->getAdapter(adId);
    if (!unit) return;
    unit->sdkCallbackOnAdClosed();
    // Visibility is read after the unit has handled the close, so a banner that came back during
    // that step is not shown a second time.
    AdUtilsBanner* const banner = AdUtils::shared()->getBannerAdUtils();
    if (!banner->isBannerVisible()) banner->_setShow();
    if (unit->_adType == AdType_AppOpenAds_Admob) AdUtils::shared()->setAppOpenAdsShowing(false);
}

}  // namespace

void installAdReports() {
    // Must stay a reference: assignments to a copy would not reach the handlers in use.
    engine::AdJniHelperHandlers& reports = engine::AdJniHelperHandlers::current();
    reports.nativeOnAdStartLoading = toUnit(&AdAdapter::sdkCallbackOnAdStartLoading);
    reports.nativeOnAdLoaded = toUnit(&AdAdapter::sdkCallbackOnAdLoaded);
    reports.nativeOnAdLoadError = toUnit(&AdAdapter::sdkCallbackOnAdLoadError);
    reports.nativeOnChangeLoadedState2Failed = toUnit(&AdAdapter::sdkCallbackChangeLoadedState2Failed);
    reports.onSdkAdContinue = toUnit(&AdAdapter::sdkCallbackOnSdkAdContinue);
    reports.nativeOnAdShow = toUnit(&AdAdapter::sdkCallbackOnAdShow);
    reports.nativeOnAdmobPaidEvent = toUnit(&AdAdapter::sdkCallbackOnAdmobPaidEvent);
    reports.nativeOnAdClicked = toUnit(&AdAdapter::sdkCallbackOnAdClicked);
    // A close also concerns the banner and the app-open flag, so a plain `toUnit` would not do.
    reports.nativeOnAdClosed = closeUnit;
    reports.nativeOnVideoAdRewardGot = toUnit(&AdAdapter::sdkCallbackOnAdVideoAdRewardGot);

    reports.nativeCallbackOnPriceReady = toBidder(&AdBidder::nativeCallbackOnPriceReady);
    reports.nativeCallbackOnPriceError = toBidder(&AdBidder::nativeCallbackOnPriceError);
    reports.nativeCallbackOnGotEncryptCPM = toBidder(&AdBidder::nativeCallbackOnGotEncryptCPM);

    // This report carries no ad id, so it goes to the shared resume condition instead of a unit.
    reports.nativeOnPauseGameByAd = [] { AdConditionGameResume::shared()->pauseBySDK(); };
    reports.nativeOnGotQueryInfo = [](Text adId, Text token) {
        AdServerBidPreloader::getInstance()->nativeOnGotQueryInfo(adId, token);
    };
    reports.nativeOnGotQueryInfoFailed = [](Text adId) {
        AdServerBidPreloader::getInstance()->nativeOnGotQueryInfoFailed(adId);
    };
    reports.nativeUpdateGDPRConsent = AdConfig::updateGDPRConsentCallBack;
}

}  // namespace ad
