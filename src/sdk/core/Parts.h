#pragma once
// Short names for what nearly every part of the SDK uses.

#include "engine/files/UserStore.h"
#include "sdk/bridge/KestroPlatform.h"
#include "sdk/core/GameTimeDataMonitor.h"
#include "sdk/core/KestroAppConfig.h"
#include "sdk/core/KestroFile.h"
#include "sdk/core/KestroTool.h"

inline KestroTool& tool() {
    return *KestroTool::getInstance();
}

// The app's Java side, which also stores values for the SDK.
inline KestroPlatform& platform() {
    return *KestroPlatform::getInstance();
}

// What the SDK stores about the player on the Java side.
inline KestroFile& kept() {
    return *KestroFile::getInstance();
}

// The days on which the game was played.
inline GameTimeDataMonitor& days() {
    return *GameTimeDataMonitor::getInstance();
}

// The place where the game and the SDK store the player's settings and progress.
inline engine::UserStore& store() {
    return *engine::UserStore::getInstance();
}

// The settings of this build, from "app.txt".
inline KestroAppConfig& appConfig() {
    return *KestroAppConfig::getInstance();
}
