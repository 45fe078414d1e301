#include <jni.h>

#include "Classes/start/GameApplication.h"
#include "engine/services/Log.h"

// The function that a phone or the desktop program calls to start the game.
extern "C" void gameEntry(JNIEnv* /*env*/) {
    engine::androidLog(engine::LogPriority::Debug, "main", "The game is loaded.");
    static GameApplication application;
}
