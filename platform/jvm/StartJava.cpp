#include "jvm/StartJava.h"

#include <dlfcn.h>
#include <langinfo.h>

#include <clocale>
#include <cstdlib>
#include <filesystem>

#include "engine/services/Log.h"
#include "jni/Java.h"

namespace engine {
namespace {

std::string libraryPath() {
    const char* library = std::getenv("GAME_JVM");
    return library && *library ? library : JVM_LIBRARY;
}

std::string jarPath() {
    Dl_info library{};
    dladdr(reinterpret_cast<void*>(&startJava), &library);
    return std::filesystem::absolute(library.dli_fname).replace_filename("phone.jar").string();
}

JNIEnv* goOnWithout(const std::string& reason) {
    Java::setVm(nullptr, nullptr);
    androidLog(LogPriority::Warning, "java", "the game runs without Java: %s", reason.c_str());
    return nullptr;
}

}  // namespace

// Makes sure that the user's locale has UTF-8 as its character set, because the VM reads and writes file
// names in that set. Under the locale "C" it cannot open files whose names are not plain ASCII.
void useUtf8() {
    std::setlocale(LC_ALL, "");
    if (std::string(nl_langinfo(CODESET)) != "UTF-8") setenv("LC_ALL", "C.UTF-8", 1);
    std::setlocale(LC_ALL, "C");
}

JNIEnv* startJava(const std::vector<std::string>& moreOptions) {
    const std::string jar = jarPath();
    if (!std::filesystem::exists(jar)) return goOnWithout(jar + " is missing");
    void* library = dlopen(libraryPath().c_str(), RTLD_NOW);
    if (!library) return goOnWithout(dlerror());
    using Create = jint(JavaVM**, void**, void*);
    const auto create = reinterpret_cast<Create*>(dlsym(library, "JNI_CreateJavaVM"));
    if (!create) return goOnWithout(dlerror());

    std::vector<std::string> texts = {
        "-Djava.class.path=" + jar,
        "-Xrs",              // leaves SIGINT and SIGTERM to the program
        "-XX:-UsePerfData",  // keeps the VM from writing a file of statistics
        "-XX:+UseSerialGC",
        "-Xmx64m",
        "-XX:TieredStopAtLevel=1",
        "-XX:+DisableAttachMechanism",         // avoids a thread that the thread sanitiser would report
        "--enable-native-access=ALL-UNNAMED",  // avoids a warning of newer VMs when the classes load the game
    };
    texts.insert(texts.end(), moreOptions.begin(), moreOptions.end());
    std::vector<JavaVMOption> options;
    for (std::string& text : texts) options.push_back({text.data(), nullptr});

    useUtf8();
    // JNI_TRUE lets an older VM ignore the options that it does not know.
    JavaVMInitArgs arguments{JNI_VERSION_1_6, static_cast<jint>(options.size()), options.data(), JNI_TRUE};
    JavaVM* vm = nullptr;
    void* env = nullptr;
    const jint result = create(&vm, &env, &arguments);
    // Switches back to the locale "C". The VM has switched the process to the user's locale, which may write
    // 1.5 as "1,5".
    std::setlocale(LC_ALL, "C");
    if (result != JNI_OK) return goOnWithout("the VM does not start, error " + std::to_string(result));
    Java::setVm(vm, nullptr);
    return static_cast<JNIEnv*>(env);
}

}  // namespace engine
