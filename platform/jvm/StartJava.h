#pragma once
// Starts a Java VM with the app's classes in this process, as a phone would before it loads the game.

#include <jni.h>

#include <string>
#include <vector>

namespace engine {

// Call it on the main thread, before the application object is made. The VM is that of the build, which has
// also made phone.jar beside the game library, unless GAME_JVM names another VM's library. engine::Java knows
// the VM afterwards. Null, with one line in the log, when there is none: the game goes on without Java.
//
// A VM cannot be ended: leave the process with it.
JNIEnv* startJava(const std::vector<std::string>& moreOptions = {});

// The VM needs a character set that knows all files' names. `startJava` sees to it as well, but may change
// the environment for that, which other threads must not read meanwhile.
void useUtf8();

}  // namespace engine

#ifdef __SANITIZE_ADDRESS__
// Every program that starts a VM needs this, so it comes with the call: the VM makes use of SIGSEGV, and
// keeps what looks like leaks.
extern "C" __attribute__((weak, used)) const char* __asan_default_options() {
    return "handle_segv=0:detect_leaks=0";
}
#endif
