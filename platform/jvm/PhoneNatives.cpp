// What the Java class that plays the phone leaves to the program around it.

#include <jni.h>

#include "engine/scene/Application.h"
#include "jni/Java.h"

extern "C" JNIEXPORT jboolean JNICALL Java_phone_Phone_openByHost(JNIEnv* env, jclass, jstring address) {
    return engine::Application::openByHost(engine::Java::toText(env, address));
}
