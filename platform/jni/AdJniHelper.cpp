// What the ad networks report. Reports keep their order, so all of them go through the queue.

#include "jni/NativeCall.h"
#include "jni/Natives.h"

#define NATIVE(method) JNIEXPORT void JNICALL Java_com_facebook_appevents_a_AdJniHelper_##method

namespace engine {

AdJniHelperHandlers& AdJniHelperHandlers::installed() {
    static auto& only = *new AdJniHelperHandlers;
    return only;
}

extern "C" {

NATIVE(nativeOnAdStartLoading)(JNIEnv* env, jclass, jstring adId) {
    queueCall(env, &AdJniHelperHandlers::nativeOnAdStartLoading, adId);
}

NATIVE(nativeOnAdLoaded)(JNIEnv* env, jclass, jstring adId) {
    queueCall(env, &AdJniHelperHandlers::nativeOnAdLoaded, adId);
}

NATIVE(nativeOnAdLoadError)(JNIEnv* env, jclass, jstring adId, jboolean flag, jstring message) {
    queueCall(env, &AdJniHelperHandlers::nativeOnAdLoadError, adId, flag, message);
}

NATIVE(nativeOnChangeLoadedState2Failed)(JNIEnv* env, jclass, jstring adId) {
    queueCall(env, &AdJniHelperHandlers::nativeOnChangeLoadedState2Failed, adId);
}

NATIVE(onSdkAdContinue)(JNIEnv* env, jclass, jstring adId) {
    queueCall(env, &AdJniHelperHandlers::onSdkAdContinue, adId);
}

NATIVE(nativeOnAdShow)(JNIEnv* env, jclass, jstring adId) {
    queueCall(env, &AdJniHelperHandlers::nativeOnAdShow, adId);
}

NATIVE(nativeOnAdmobPaidEvent)(JNIEnv* env, jclass, jstring adId, jfloat price) {
    queueCall(env, &AdJniHelperHandlers::nativeOnAdmobPaidEvent, adId, price);
}

NATIVE(nativeOnAdClicked)(JNIEnv* env, jclass, jstring adId) {
    queueCall(env, &AdJniHelperHandlers::nativeOnAdClicked, adId);
}

NATIVE(nativeOnAdClosed)(JNIEnv* env, jclass, jstring adId) {
    queueCall(env, &AdJniHelperHandlers::nativeOnAdClosed, adId);
}

NATIVE(nativeOnVideoAdRewardGot)(JNIEnv* env, jclass, jstring adId) {
    queueCall(env, &AdJniHelperHandlers::nativeOnVideoAdRewardGot, adId);
}

NATIVE(nativeCallbackOnPriceReady)(JNIEnv* env, jclass, jstring adId, jfloat price) {
    queueCall(env, &AdJniHelperHandlers::nativeCallbackOnPriceReady, adId, price);
}

NATIVE(nativeCallbackOnPriceError)(JNIEnv* env, jclass, jstring adId, jstring message) {
    queueCall(env, &AdJniHelperHandlers::nativeCallbackOnPriceError, adId, message);
}

NATIVE(nativeCallbackOnGotEncryptCPM)(JNIEnv* env, jclass, jstring adId, jstring slot) {
    queueCall(env, &AdJniHelperHandlers::nativeCallbackOnGotEncryptCPM, adId, slot);
}

NATIVE(nativeOnPauseGameByAd)(JNIEnv* env, jclass) {
    queueCall(env, &AdJniHelperHandlers::nativeOnPauseGameByAd);
}

NATIVE(nativeOnGotQueryInfo)(JNIEnv* env, jclass, jstring adId, jstring token) {
    queueCall(env, &AdJniHelperHandlers::nativeOnGotQueryInfo, adId, token);
}

NATIVE(nativeOnGotQueryInfoFailed)(JNIEnv* env, jclass, jstring adId) {
    queueCall(env, &AdJniHelperHandlers::nativeOnGotQueryInfoFailed, adId);
}

NATIVE(nativeUpdateGDPRConsent)(JNIEnv* env, jclass) {
    queueCall(env, &AdJniHelperHandlers::nativeUpdateGDPRConsent);
}

}  // extern "C"

}  // namespace engine
