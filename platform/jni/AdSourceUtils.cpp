// Tells the game what Java learns about the source of the installation. Each message waits in a queue for the
// main thread.

#include "jni/NativeCall.h"
#include "jni/Natives.h"

// Builds the exported name by which Java links its method, so renaming a method or the Java class
// requires the same change here.
#define AD_SOURCE_NATIVE(method) JNIEXPORT void JNICALL Java_com_facebook_appevents_b_AdSourceUtils_##method

namespace engine {

// Leaves the object allocated for good, so no destructor runs at exit while another thread may
// still deliver a message.
AdSourceUtilsHandlers& AdSourceUtilsHandlers::current() {
    static auto& only = *new AdSourceUtilsHandlers;
    return only;
}

extern "C" {

AD_SOURCE_NATIVE(receiveGoogleReferrerApi)(JNIEnv* env, jclass, jstring referrer) {
    queueCall(env, &AdSourceUtilsHandlers::receiveGoogleReferrerApi, referrer);
}

AD_SOURCE_NATIVE(receiveGoogleReferrerBroadcast)(JNIEnv* env, jclass, jstring referrer) {
    queueCall(env, &AdSourceUtilsHandlers::receiveGoogleReferrerBroadcast, referrer);
}

AD_SOURCE_NATIVE(receiveFacebookApi)(JNIEnv* env, jclass, jstring answer) {
    queueCall(env, &AdSourceUtilsHandlers::receiveFacebookApi, answer);
}

AD_SOURCE_NATIVE(receiveFacebookContentProvider)
(JNIEnv* env, jclass, jstring campaignId, jstring subChannelFrom) {
    queueCall(env, &AdSourceUtilsHandlers::receiveFacebookContentProvider, campaignId, subChannelFrom);
}

// `price` is a jdouble, 64 bits wide, and follows the three texts. Order and types must be those
// of the Java declaration, because linking by this name does not check them.
AD_SOURCE_NATIVE(receiveAdjustAdSource)
(JNIEnv* env, jclass, jstring channel, jstring subChannelFrom, jstring subChannelCreative, jdouble price) {
    queueCall(env, &AdSourceUtilsHandlers::receiveAdjustAdSource, channel, subChannelFrom, subChannelCreative,
              price);
}

AD_SOURCE_NATIVE(nativeCallS2S)(JNIEnv* env, jclass) {
    queueCall(env, &AdSourceUtilsHandlers::nativeCallS2S);
}

AD_SOURCE_NATIVE(nativeSendLog)(JNIEnv* env, jclass) {
    queueCall(env, &AdSourceUtilsHandlers::nativeSendLog);
}

}  // extern "C"

}  // namespace engine
