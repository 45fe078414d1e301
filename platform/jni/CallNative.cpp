// Passes the messages and questions of the Java class CallNative on to the SDK.

#include "engine/events/EventDispatcher.h"
#include "jni/NativeCall.h"
#include "jni/Natives.h"

// Takes the result type as well, because some of these methods answer Java with a jboolean and
// others return nothing.
#define CALL_NATIVE(result, method) JNIEXPORT result JNICALL Java_common_CallNative_##method

namespace engine {

// The reference stays valid until the process is gone, since the object is on the heap and nothing
// deletes it.
CallNativeHandlers& CallNativeHandlers::current() {
    static auto& only = *new CallNativeHandlers;
    return only;
}

extern "C" {

// Java needs the answer as the return value, so this goes through `ask` and cannot be put off like
// a queued message.
CALL_NATIVE(jboolean, nativeIsKestroHasDeviceId)(JNIEnv* env, jclass) {
    return ask(env, &CallNativeHandlers::nativeIsKestroHasDeviceId);
}

CALL_NATIVE(void, nativeKestroRequestInterstitialAdMapCallback)(JNIEnv* env, jclass, jstring deviceId) {
    mainCall(env, &CallNativeHandlers::nativeKestroRequestInterstitialAdMapCallback, deviceId);
}

CALL_NATIVE(void, nativeKestroInterstitialAdCallback)(JNIEnv* env, jclass, jstring position) {
    mainCall(env, &CallNativeHandlers::nativeKestroInterstitialAdCallback, position);
}

CALL_NATIVE(jboolean, nativeIsHasKestroInterstitialAd)(JNIEnv* env, jclass, jstring position) {
    return ask(env, &CallNativeHandlers::nativeIsHasKestroInterstitialAd, position);
}

// Dispatches the custom event `eventName`, whose data is the message as a std::string. Drops messages that
// come before the game has a view, because nobody listens yet.
CALL_NATIVE(void, nativeSendMessage2Cpp)(JNIEnv* env, jclass, jstring eventName, jstring message) {
    guarded([&] {
        // Both texts are copied here, since the jstrings are local references that end with this
        // native call. The view is looked for when the queued function runs, so a message sent
        // early still arrives if the view exists by then.
        queue([name = Java::toText(env, eventName), text = Java::toText(env, message)]() mutable {
            Director* director = Director::getInstance();
            // The event's data points to the copy held by this function, so a listener that needs
            // the text later must copy it.
            if (director->getView()) director->getEventDispatcher()->dispatchCustomEvent(name, &text);
        });
    });
}

CALL_NATIVE(void, nativeRemoteConfigFetchComplete)(JNIEnv* env, jclass) {
    queueCall(env, &CallNativeHandlers::nativeRemoteConfigFetchComplete);
}

CALL_NATIVE(void, nativeDialogCallBack)(JNIEnv* env, jclass, jint button) {
    mainCall(env, &CallNativeHandlers::nativeDialogCallBack, button);
}

CALL_NATIVE(void, nativeSaveSnapshotResult)
(JNIEnv* env, jclass, jboolean succeeded, jstring text1, jlong number1, jboolean flag, jbyteArray data,
 jstring text2, jlong number2, jlong number3, jlong number4) {
    guarded([&] {
        SaveSnapshotResult result;
        // `toBytes` overwrites `result.succeeded` with whether the object could be read as a
        // byte[], so Java's own flag must be combined with it afterwards. With `succeeded` true,
        // null data gives success with no bytes, while an object of another type gives failure.
        result.data = Java::toBytes(env, data, result.succeeded);
        result.succeeded = result.succeeded && succeeded;
        result.text1 = Java::toText(env, text1);
        result.number1 = number1;
        result.flag = flag;
        result.text2 = Java::toText(env, text2);
        result.number2 = number2;
        result.number3 = number3;
        result.number4 = number4;
        mainCall(env, &CallNativeHandlers::nativeSaveSnapshotResult, result);
    });
}

CALL_NATIVE(void, nativeLoadSnapshotResult)
(JNIEnv* env, jclass, jboolean succeeded, jstring text1, jstring text2, jstring text3, jlong number1,
 jlong number2, jbyteArray data) {
    guarded([&] {
        LoadSnapshotResult result;
        // The bytes are read first, as for saving, because this sets the flag that the next line
        // narrows.
        result.data = Java::toBytes(env, data, result.succeeded);
        result.succeeded = result.succeeded && succeeded;
        result.text1 = Java::toText(env, text1);
        result.text2 = Java::toText(env, text2);
        result.text3 = Java::toText(env, text3);
        result.number1 = number1;
        result.number2 = number2;
        mainCall(env, &CallNativeHandlers::nativeLoadSnapshotResult, result);
    });
}

CALL_NATIVE(void, nativeGameServiceLoginStatus)(JNIEnv* env, jclass, jboolean succeeded, jstring message) {
    queueCall(env, &CallNativeHandlers::nativeGameServiceLoginStatus, succeeded, message);
}

}  // extern "C"

}  // namespace engine
