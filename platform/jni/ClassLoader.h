#pragma once
// Finds the app's Java classes from any thread. Without this, threads that C++ has started find only the
// system's classes on a phone.

#include <jni.h>

namespace engine {

// Keeps the class loader that loads the game's library. Call it while Java loads the library.
void keepClassLoader(JNIEnv* env);

// Returns a class by its name with slashes, such as "java/lang/String". If there is none, returns null and
// leaves a Java exception pending.
jclass findClass(JNIEnv* env, const char* name);

}  // namespace engine
