#pragma once
// Finds the app's classes from any thread. On a phone, threads that C++ has started see only the system's.

#include <jni.h>

namespace engine {

// Keeps the class loader that loads the game's library. Call it while Java loads the library.
void keepClassLoader(JNIEnv* env);

// Returns a class by its name with slashes, such as "java/lang/String". If there is none, returns null and
// leaves a Java exception pending.
jclass findClass(JNIEnv* env, const char* name);

}  // namespace engine
