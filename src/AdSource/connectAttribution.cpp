#include "AdSource/connectAttribution.h"

#include "AdSource/AdSourceData.h"
#include "AdSource/AdSourceUtils.h"
#include "AdSource/IDFATool.h"
#include "AdSource/UnityEventManager.h"
#include "jni/Natives.h"
#include "sdk/ads/AdServices.h"
#include "sdk/tracking/TrackingServices.h"

using adsource::AdSourceUtils;

namespace {

// The hub is made when the first call needs it.
template <class Result, class... Arguments>
auto toHub(Result (AdSourceUtils::*method)(Arguments...)) {
    return [method](Arguments... arguments) { return (AdSourceUtils::getInstance()->*method)(arguments...); };
}
template <class Result>
auto toHub(Result (AdSourceUtils::*getter)() const) {
    return [getter] { return (AdSourceUtils::getInstance()->*getter)(); };
}

void installAnswers() {
    engine::AdSourceUtilsHandlers& answers = engine::AdSourceUtilsHandlers::installed();
    answers.receiveGoogleReferrerApi = toHub(&AdSourceUtils::platformCallback_onGoogleReferrerApiGot);
    answers.receiveGoogleReferrerBroadcast =
        toHub(&AdSourceUtils::platformCallback_onGoogleReferrerBroadcastGot);
    answers.receiveFacebookApi = toHub(&AdSourceUtils::platformCallback_onFacebookApiGot);
    answers.receiveFacebookContentProvider =
        toHub(&AdSourceUtils::platformCallback_onFacebookContentProvider);
    answers.receiveAdjustAdSource = toHub(&AdSourceUtils::platformCallback_adJustCallBack);
    answers.nativeCallS2S = toHub(&AdSourceUtils::callS2SApi);
    answers.nativeSendLog = toHub(&AdSourceUtils::sendLogs);
}

}  // namespace

void connectAttribution() {
    installAnswers();

    auto& tracking = TrackingServices::connected().attribution;
    tracking.requestAllSource = toHub(&AdSourceUtils::requestAllSource);
    tracking.getCurrentChannel = toHub(&AdSourceUtils::getCurrentChannel);
    tracking.getCurrentSubChannelFrom = toHub(&AdSourceUtils::getCurrentSubChannelFrom);
    tracking.getCurrentSubChannelCreative = toHub(&AdSourceUtils::getCurrentSubChannelCreative);
    tracking.getCurrentCountry = toHub(&AdSourceUtils::getCurrentCountry);
    tracking.getCurrentPrice = toHub(&AdSourceUtils::getCurrentPrice);
    tracking.scanUnityEventLogSend = [] {
        UnityEventManager::GetUnityEventManager()->scanUnityEventLogSend();
    };

    auto& ads = ad::AdServices::connected().attribution;
    ads.getChannelPlatform = [] {
        return adsource::AdSourceData::getInstance()->getMaxPrioritySource().getChannelPlatform();
    };
    ads.callGoogleS2SAPI = toHub(&AdSourceUtils::callGoogleS2SAPI);
    ads.getIDFAForUnity = [] { return IDFATool::getInstance()->getIDFAForUnity(); };
}
