// The native methods of the Java class engine.Support, and what runs when Java loads the game's library.

#include "engine/files/UserStore.h"
#include "jni/ClassLoader.h"
#include "jni/NativeCall.h"

namespace engine {

// Stores the Java VM and the class loader of the app's classes. The host may set the app's activity later.
static void meetVm(JavaVM* vm) {
    Java::setVm(vm, nullptr);
    void* env = nullptr;
    if (vm->GetEnv(&env, JNI_VERSION_1_6) == JNI_OK) keepClassLoader(static_cast<JNIEnv*>(env));
}

extern "C" {

// A phone's VM calls this when Java loads the library "game".
JNIEXPORT jint JNICALL JNI_OnLoad(JavaVM* vm, void*) {
    meetVm(vm);
    return JNI_VERSION_1_6;
}

// The VM calls this function in place of JNI_OnLoad if the game is already part of the process. The VM then
// finds the native methods in the running program and loads no second copy of the game. The function must
// return JNI version 1.8 or later; a phone's jni.h has no name for that version.
JNIEXPORT jint JNICALL JNI_OnLoad_game(JavaVM* vm, void*) {
    meetVm(vm);
    return 0x00010008;
}

// Stores a text under a key in the game's UserStore. Java calls this for the advertising id, which only Java
// knows.
JNIEXPORT void JNICALL Java_engine_Support_nativeSetUserText(JNIEnv* env, jclass, jstring key,
                                                             jstring value) {
    guarded([&] {
        queue([key = Java::toText(env, key), value = Java::toText(env, value)] {
            UserStore::getInstance()->setText(key, value);
            UserStore::getInstance()->flush();
        });
    });
}

}  // extern "C"
}  // namespace engine
