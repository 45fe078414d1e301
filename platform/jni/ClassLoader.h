#pragma once
// Finds the app's classes from every thread: one that C++ made sees only the system's on a phone.

#include <jni.h>

namespace engine {

// Keeps the one that loads the library. To be called while it does.
void keepClassLoader(JNIEnv* env);

// Null with a pending exception when there is no such class. The name has slashes.
jclass findClass(JNIEnv* env, const char* name);

}  // namespace engine
