// Passes the reports of ad networks on to the game. Each report waits in a queue for the main thread, so all
// arrive in the order in which they were made.

#include "jni/NativeCall.h"
#include "jni/Natives.h"

// Java finds each function by this exported name, so package, class and method must match the Java
// side letter for letter. The name does not contain the parameter types: if a Java declaration
// changes its parameters, the call still links, and the list here must change with it or the
// arguments are misread.
#define AD_NATIVE(method) JNIEXPORT void JNICALL Java_com_facebook_appevents_a_AdJniHelper_##method

namespace engine {

// Makes the handlers at the first call; the language ensures a single construction even if several
// threads come at once. The object is never deleted, so a report that arrives while the process
// ends still finds it.
AdJniHelperHandlers& AdJniHelperHandlers::current() {
    static auto& only = *new AdJniHelperHandlers;
    return only;
}

extern "C" {

// The unnamed jclass means that the Java method is static. `adId` is a local reference that ends
// when this function returns, so what waits in the queue must be a copy of its text.
AD_NATIVE(nativeOnAdStartLoading)(JNIEnv* env, jclass, jstring adId) {
    queueCall(env, &AdJniHelperHandlers::nativeOnAdStartLoading, adId);
}

AD_NATIVE(nativeOnAdLoaded)(JNIEnv* env, jclass, jstring adId) {
    queueCall(env, &AdJniHelperHandlers::nativeOnAdLoaded, adId);
}

AD_NATIVE(nativeOnAdLoadError)(JNIEnv* env, jclass, jstring adId, jboolean flag, jstring message) {
    queueCall(env, &AdJniHelperHandlers::nativeOnAdLoadError, adId, flag, message);
}

AD_NATIVE(nativeOnChangeLoadedState2Failed)(JNIEnv* env, jclass, jstring adId) {
    queueCall(env, &AdJniHelperHandlers::nativeOnChangeLoadedState2Failed, adId);
}

AD_NATIVE(onSdkAdContinue)(JNIEnv* env, jclass, jstring adId) {
    queueCall(env, &AdJniHelperHandlers::onSdkAdContinue, adId);
}

AD_NATIVE(nativeOnAdShow)(JNIEnv* env, jclass, jstring adId) {
    queueCall(env, &AdJniHelperHandlers::nativeOnAdShow, adId);
}

// A jfloat has 32 bits, so the Java side must declare a float, not a double.
AD_NATIVE(nativeOnAdmobPaidEvent)(JNIEnv* env, jclass, jstring adId, jfloat price) {
    queueCall(env, &AdJniHelperHandlers::nativeOnAdmobPaidEvent, adId, price);
}

AD_NATIVE(nativeOnAdClicked)(JNIEnv* env, jclass, jstring adId) {
    queueCall(env, &AdJniHelperHandlers::nativeOnAdClicked, adId);
}

AD_NATIVE(nativeOnAdClosed)(JNIEnv* env, jclass, jstring adId) {
    queueCall(env, &AdJniHelperHandlers::nativeOnAdClosed, adId);
}

AD_NATIVE(nativeOnVideoAdRewardGot)(JNIEnv* env, jclass, jstring adId) {
    queueCall(env, &AdJniHelperHandlers::nativeOnVideoAdRewardGot, adId);
}

AD_NATIVE(nativeCallbackOnPriceReady)(JNIEnv* env, jclass, jstring adId, jfloat price) {
    queueCall(env, &AdJniHelperHandlers::nativeCallbackOnPriceReady, adId, price);
}

AD_NATIVE(nativeCallbackOnPriceError)(JNIEnv* env, jclass, jstring adId, jstring message) {
    queueCall(env, &AdJniHelperHandlers::nativeCallbackOnPriceError, adId, message);
}

AD_NATIVE(nativeCallbackOnGotEncryptCPM)(JNIEnv* env, jclass, jstring adId, jstring slot) {
    queueCall(env, &AdJniHelperHandlers::nativeCallbackOnGotEncryptCPM, adId, slot);
}

// Carries no ad id, so the handler cannot tell from the call which ad caused it.
AD_NATIVE(nativeOnPauseGameByAd)(JNIEnv* env, jclass) {
    queueCall(env, &AdJniHelperHandlers::nativeOnPauseGameByAd);
}

AD_NATIVE(nativeOnGotQueryInfo)(JNIEnv* env, jclass, jstring adId, jstring token) {
    queueCall(env, &AdJniHelperHandlers::nativeOnGotQueryInfo, adId, token);
}

AD_NATIVE(nativeOnGotQueryInfoFailed)(JNIEnv* env, jclass, jstring adId) {
    queueCall(env, &AdJniHelperHandlers::nativeOnGotQueryInfoFailed, adId);
}

AD_NATIVE(nativeUpdateGDPRConsent)(JNIEnv* env, jclass) {
    queueCall(env, &AdJniHelperHandlers::nativeUpdateGDPRConsent);
}

}  // extern "C"

}  // namespace engine
