// The native methods of the Java class phone.Phone, which plays the phone: what only the program can do for
// it.

#include <jni.h>

#include "engine/scene/Application.h"
#include "jni/Java.h"

extern "C" JNIEXPORT jboolean JNICALL Java_phone_Phone_openByHost(JNIEnv* env, jclass, jstring address) {
    return engine::Application::openByHost(engine::Java::toText(env, address));
}
