/*
 * Forwards ad commands to one Java class, naming each method by a string that must match the Java
 * side. Preloads and price queries pass through `PreloadLimiter`; the other calls go out directly.
 * Where a result is expected and none comes back, the caller gets false or an empty string.
 */
#include "sdk/ads/units/AdPlatformUtils.h"

#include "jni/Java.h"
#include "jni/Natives.h"
#include "sdk/ads/units/PreloadLimiter.h"

namespace ad {

namespace {

template <class Result = void, class... Arguments>
auto callAds(const char* method, const Arguments&... arguments) {
    return engine::Java::call<Result>("com/facebook/appevents/a/AdUtils", method, arguments...);
}

// The lambda copies the arguments, because the caller's strings may be gone when the task runs.
// `method` is copied only as a pointer, so it must be a string literal. A result cannot be
// returned.
template <class... Arguments>
void callAdsLater(const char* method, const Arguments&... arguments) {
    PreloadLimiter::getInstance()->addTask([=] { callAds(method, arguments...); });
}

}  // namespace

void AdPlatformUtils::initPlatformAdapters(int network, const std::string& appId) {
    callAds("initPlatformAdapters", network, appId);
}

void AdPlatformUtils::initPlatformAdapters(int network, const std::string& appId, const std::string& extra) {
    callAds("initPlatformAdapters", network, appId, extra);
}

// The enum is cast because Java receives the type as a plain 32-bit integer; the numbers must
// therefore agree on both sides.
void AdPlatformUtils::init(const std::string& adKey, const std::string& adId, AdType type) {
    callAds("init", adKey, adId, static_cast<int32_t>(type));
}

void AdPlatformUtils::preload(const std::string& adId) {
    callAdsLater("preload", adId);
}

void AdPlatformUtils::preload(const std::string& adId, const std::string& identifier) {
    callAdsLater("preload", adId, identifier);
}

// Returns before there is a price. The answer reaches the bidder later through its
// `nativeCallbackOn...` methods, or its timeout steps in.
void AdPlatformUtils::bidQueryPrice(const std::string& adId) {
    callAdsLater("bidQueryPrice", adId);
}

// Not sent through the limiter, so the network is told of its win before the loading that follows
// is queued.
void AdPlatformUtils::bidNotifyWin(const std::string& adId, float price) {
    callAds("bidNotifyWin", adId, price);
}

void AdPlatformUtils::bidNotifyLoss(const std::string& adId, float price) {
    callAds("bidNotifyLoss", adId, price);
}

// Used by a bidder that has stopped waiting for a late answer.
void AdPlatformUtils::destructCallback(const std::string& adId) {
    callAds("destructCallback", adId);
}

void AdPlatformUtils::notifyAddRequestTiming(const std::string& adId, AdShowType showType) {
    callAds("notifyAddRequestTiming", adId, static_cast<int32_t>(showType));
}

void AdPlatformUtils::show(const std::string& adId) {
    callAds("show", adId);
}

void AdPlatformUtils::showWithAlpha(const std::string& adId, float alpha) {
    callAds("showWithAlpha", adId, alpha);
}

void AdPlatformUtils::visibleShowBanner(const std::string& adId) {
    callAds("showBanner", adId);
}

void AdPlatformUtils::visibleHideBanner(const std::string& adId) {
    callAds("hideBanner", adId);
}

// No result from Java counts as not released.
bool AdPlatformUtils::release(const std::string& adId) {
    return callAds<bool>("release", adId).value_or(false);
}

void AdPlatformUtils::nativeAdShow(const std::string& adId) {
    callAds("nativeAdShow", adId);
}

void AdPlatformUtils::nativeAdClicked(const std::string& adId) {
    callAds("nativeAdClicked", adId);
}

void AdPlatformUtils::nativeAdClosed(const std::string& adId) {
    callAds("nativeAdClosed", adId);
}

void AdPlatformUtils::nativeAdChoiceClicked(const std::string& adId) {
    callAds("nativeAdChoiceClicked", adId);
}

// An empty string can mean that there is no content or that the call gave no result; callers
// cannot tell these apart.
std::string AdPlatformUtils::getNativeAdContent(const std::string& adId) {
    return callAds<std::string>("getNativeAdContent", adId).value_or("");
}

std::string AdPlatformUtils::getFacebookAdCacheDir() {
    return callAds<std::string>("getFacebookAdCacheDir").value_or("");
}

void AdPlatformUtils::initGDPRCMP(const std::string& rulesetId) {
    callAds("nativeInitGDPRCMP", rulesetId);
}

// When no banner is to be shown, nobody will answer it, so the consent handler is run here
// directly to let the code behind it go on. The handler may be unset, hence the check. When the
// banner is shown, the handler is not run here.
void AdPlatformUtils::autoShowPrivacyBanner(bool show) {
    const auto& consentAnswered = engine::AdJniHelperHandlers::current().nativeUpdateGDPRConsent;
    if (show) {
        callAds("nativeAutoShowGDPR");
    } else if (consentAnswered) {
        consentAnswered();
    }
}

// Unlike `autoShowPrivacyBanner`, it takes no choice and never runs the consent handler itself.
void AdPlatformUtils::manualShowGDPRBanner() {
    callAds("nativeManualShowGDPR");
}

void AdPlatformUtils::setMuteAd(bool mute) {
    callAds("setMuteAd", mute);
}

void AdPlatformUtils::setDebugMode(bool on) {
    callAds("setDebugMode", on);
}

}  // namespace ad
