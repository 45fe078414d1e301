#include "jni/ClassLoader.h"

#include <algorithm>
#include <atomic>
#include <string>

namespace engine {

// The app's class loader, as a global reference that is never released.
static std::atomic<jobject> theLoader;

// Stores the class loader that has loaded engine.Support, a class that every app has.
void keepClassLoader(JNIEnv* env) {
    const jclass known = env->FindClass("engine/Support");
    if (known) {
        const jmethodID getClassLoader =
            env->GetMethodID(env->GetObjectClass(known), "getClassLoader", "()Ljava/lang/ClassLoader;");
        const jobject loader = env->CallObjectMethod(known, getClassLoader);
        if (!env->ExceptionCheck()) theLoader = env->NewGlobalRef(loader);
    }
    if (env->ExceptionCheck()) env->ExceptionClear();
}

jclass findClass(JNIEnv* env, const char* name) {
    const jclass found = env->FindClass(name);
    const jobject loader = theLoader;
    if (found || !loader) return found;

    env->ExceptionClear();
    const jmethodID loadClass =
        env->GetMethodID(env->GetObjectClass(loader), "loadClass", "(Ljava/lang/String;)Ljava/lang/Class;");
    std::string nameWithDots = name;
    std::replace(nameWithDots.begin(), nameWithDots.end(), '/', '.');
    const jobject loaded = env->CallObjectMethod(loader, loadClass, env->NewStringUTF(nameWithDots.c_str()));
    return env->ExceptionCheck() ? nullptr : static_cast<jclass>(loaded);
}

}  // namespace engine
