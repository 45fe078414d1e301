#pragma once

#include <jni.h>

#include <string>
#include <vector>

namespace engine {

// Starts a Java VM in this process, as a phone would before it loads the game, and hands it to engine::Java.
// The classes come from phone.jar, which lies beside the game's library. Call this before
// `Application::launch`, on any thread, which is then attached to the VM. The environment variable GAME_JVM
// may name the library of another VM than the one that the build has found. If no VM starts, logs why and
// returns null; the game then runs without Java. A VM runs until the process ends.
JNIEnv* startJava(const std::vector<std::string>& moreOptions = {});

// Makes sure that the VM reads and writes file names as UTF-8. `startJava` calls this function by itself. If
// other threads read the environment, call `useUtf8` before they start, because it may change the
// environment.
void useUtf8();

}  // namespace engine

#ifdef __SANITIZE_ADDRESS__
// Tells the address sanitiser to allow what a Java VM does: a VM uses SIGSEGV itself, and keeps memory that
// looks like leaks. The function is in this header because every program that starts a VM needs it.
extern "C" __attribute__((weak, used)) const char* __asan_default_options() {
    return "handle_segv=0:detect_leaks=0";
}
#endif
