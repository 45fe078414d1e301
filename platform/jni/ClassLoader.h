#pragma once
// Finds the app's Java classes from any thread. On a phone, JNI's own FindClass finds only the system's
// classes if it is called on a thread that C++ has started.

#include <jni.h>

namespace engine {

// Stores the class loader of the app's classes, which `findClass` uses. Call this function while Java loads
// the game's library.
void keepClassLoader(JNIEnv* env);

// Returns a class by its name with slashes, such as "java/lang/String". If there is none, returns null and
// leaves a Java exception pending.
jclass findClass(JNIEnv* env, const char* name);

}  // namespace engine
