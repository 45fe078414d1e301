/*
 * Checks that native code reaches Java classes which a separate class loader has brought in, even
 * from a thread that Java did not start. The order matters: the same call must first find nothing,
 * then succeed once loadApp has run.
 */
#include <gtest/gtest.h>

#include <string>
#include <thread>

#include "jni/Java.h"
#include "jvm/StartJava.h"
#include "support/testFolder.h"

using engine::Java;

// Starts the app's classes by a class loader of their own, as a phone does.
static void loadApp(JNIEnv* env, const std::string& jar) {
    const jclass url = env->FindClass("java/net/URL"), loaders = env->FindClass("java/net/URLClassLoader");
    const jmethodID makeUrl = env->GetMethodID(url, "<init>", "(Ljava/lang/String;)V");
    const jobject place = env->NewObject(url, makeUrl, env->NewStringUTF(("file:" + jar).c_str()));
    const jmethodID makeLoader = env->GetMethodID(loaders, "<init>", "([Ljava/net/URL;)V");
    const jobject loader = env->NewObject(loaders, makeLoader, env->NewObjectArray(1, url, place));
    const jclass classes = env->FindClass("java/lang/Class");
    const jmethodID forName = env->GetStaticMethodID(
        classes, "forName", "(Ljava/lang/String;ZLjava/lang/ClassLoader;)Ljava/lang/Class;");
    // JNI_TRUE also runs the class's static initialisers, not just its loading.
    env->CallStaticObjectMethod(classes, forName, env->NewStringUTF("phone.Phone"), JNI_TRUE, loader);
    // Describing the exception also clears it; most JNI calls are not allowed while one is
    // pending.
    if (env->ExceptionCheck()) env->ExceptionDescribe();
}

TEST(ClassLoaderTest, FindsTheAppsClassesFromEveryThread) {
    JNIEnv* const env = engine::startJava({"-Djava.class.path="});
    ASSERT_NE(env, nullptr);
    const auto packageName = [] { return Java::call<std::string>("engine/Support", "getPackageName"); };
    // This miss must not be remembered, or the later call would fail too.
    EXPECT_EQ(packageName(), std::nullopt);
    loadApp(env, std::string(programFolder) + "/phone.jar");
    // On a native thread without Java frames, FindClass asks the system loader, which does not
    // know the loader made above.
    std::thread([&] { EXPECT_EQ(packageName(), "game.blocks"); }).join();
}
