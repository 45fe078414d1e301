/*
 * Connects the handlers that the Java side calls with methods of `AdSourceUtils`. Most of them
 * deliver a source's answer, which ends up in `receiveAdSource`.
 */
#include "AdSource/JavaAnswers.h"

#include "AdSource/AdSourceUtils.h"
#include "jni/Natives.h"
#include "sdk/core/ToService.h"

using adsource::AdSourceUtils;

void installAdSourceAnswers() {
    engine::AdSourceUtilsHandlers& answers = engine::AdSourceUtilsHandlers::current();
    answers.receiveGoogleReferrerApi = toService(&AdSourceUtils::platformCallback_onGoogleReferrerApiGot);
    answers.receiveGoogleReferrerBroadcast =
        toService(&AdSourceUtils::platformCallback_onGoogleReferrerBroadcastGot);
    answers.receiveFacebookApi = toService(&AdSourceUtils::platformCallback_onFacebookApiGot);
    answers.receiveFacebookContentProvider =
        toService(&AdSourceUtils::platformCallback_onFacebookContentProvider);
    answers.receiveAdjustAdSource = toService(&AdSourceUtils::platformCallback_adJustCallBack);
    // These last two deliver no answer: through them Java makes the game ask its server or upload
    // the log.
    answers.nativeCallS2S = toService(&AdSourceUtils::callS2SApi);
    answers.nativeSendLog = toService(&AdSourceUtils::sendLogs);
}
