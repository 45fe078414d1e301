/*
 * Fills two tables of callbacks so that code which doesn't know the attribution classes can reach
 * them. Answers that arrive from the platform go through `AdSourceUtilsHandlers` into
 * `AdSourceUtils`, and questions from the rest of the SDK go through `TrackingServices` to the
 * same class. Only the repeat of unconfirmed session reports goes to `UnityEventManager` instead.
 */
#include "AdSource/connectAttribution.h"

#include "AdSource/AdSourceUtils.h"
#include "AdSource/UnityEventManager.h"
#include "jni/Natives.h"
#include "sdk/core/ToService.h"
#include "sdk/tracking/TrackingServices.h"

using adsource::AdSourceUtils;

namespace {

void installAnswers() {
    engine::AdSourceUtilsHandlers& answers = engine::AdSourceUtilsHandlers::installed();
    answers.receiveGoogleReferrerApi = toService(&AdSourceUtils::platformCallback_onGoogleReferrerApiGot);
    answers.receiveGoogleReferrerBroadcast =
        toService(&AdSourceUtils::platformCallback_onGoogleReferrerBroadcastGot);
    answers.receiveFacebookApi = toService(&AdSourceUtils::platformCallback_onFacebookApiGot);
    answers.receiveFacebookContentProvider =
        toService(&AdSourceUtils::platformCallback_onFacebookContentProvider);
    answers.receiveAdjustAdSource = toService(&AdSourceUtils::platformCallback_adJustCallBack);
    answers.nativeCallS2S = toService(&AdSourceUtils::callS2SApi);
    answers.nativeSendLog = toService(&AdSourceUtils::sendLogs);
}

}  // namespace

void connectAttribution() {
    // The handlers for answers are set before `requestAllSource` is put in the table, so a search
    // started through the table finds them in place.
    installAnswers();

    auto& tracking = TrackingServices::connected().attribution;
    tracking.requestAllSource = toService(&AdSourceUtils::requestAllSource);
    tracking.getCurrentChannel = toService(&AdSourceUtils::getCurrentChannel);
    tracking.getCurrentSubChannelFrom = toService(&AdSourceUtils::getCurrentSubChannelFrom);
    tracking.getCurrentSubChannelCreative = toService(&AdSourceUtils::getCurrentSubChannelCreative);
    tracking.getCurrentCountry = toService(&AdSourceUtils::getCurrentCountry);
    tracking.getCurrentPrice = toService(&AdSourceUtils::getCurrentPrice);
    // The manager is looked up at each call, so the table holds no pointer to it.
    tracking.scanUnityEventLogSend = [] {
        UnityEventManager::GetUnityEventManager()->scanUnityEventLogSend();
    };
}
