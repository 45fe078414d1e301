// The door through which a phone or the desktop program starts the game.

#include <jni.h>

#include "Classes/start/GameApplication.h"

extern "C" void gameEntry(JNIEnv* /*env*/) {
    static GameApplication application;
}
