// The native methods of phone.Phone, the Java class that plays the part of the phone. They do what only C++
// code can do.

#include <jni.h>

#include "engine/scene/Application.h"
#include "jni/Java.h"

extern "C" JNIEXPORT jboolean JNICALL Java_phone_Phone_openByHost(JNIEnv* env, jclass, jstring address) {
    return engine::Application::openByHost(engine::Java::toText(env, address));
}
