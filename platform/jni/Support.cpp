// The engine's own natives.

#include "engine/files/UserStore.h"
#include "jni/ClassLoader.h"
#include "jni/NativeCall.h"

namespace engine {

// The host may tell the activity afterwards.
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

// Where the game is in the process already, the VM asks for this name instead, and then finds all natives in
// the running program: there is one copy of the game. It wants JNI 1.8 for that, which a phone has no name
// for.
JNIEXPORT jint JNICALL JNI_OnLoad_game(JavaVM* vm, void*) {
    meetVm(vm);
    return 0x00010008;
}

// Only Java knows the advertising id; the game looks for it in its own store.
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
