// The engine's own natives.

#include "engine/files/UserStore.h"
#include "jni/NativeCall.h"

namespace engine {
extern "C" {

// The VM asks the running program for this name when Java loads the library "game", and then finds all
// natives in it: there is one copy of the game in the process.
JNIEXPORT jint JNICALL JNI_OnLoad_game(JavaVM*, void*) {
    return 0x00010008;  // JNI 1.8, for which a phone has no name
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
