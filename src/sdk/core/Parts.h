#pragma once
// Short ways to what nearly every part of the SDK asks.

#include "engine/files/UserStore.h"
#include "sdk/bridge/KestroPlatform.h"
#include "sdk/core/GameTimeDataMonitor.h"
#include "sdk/core/KestroFile.h"
#include "sdk/core/KestroTool.h"

inline KestroTool& tool() {
    return *KestroTool::getInstance();
}

// The app's Java side, with a store of its own.
inline KestroPlatform& platform() {
    return *KestroPlatform::getInstance();
}

// What the SDK knows of the player, in that store.
inline KestroFile& kept() {
    return *KestroFile::getInstance();
}

// The days on which the game was played.
inline GameTimeDataMonitor& days() {
    return *GameTimeDataMonitor::getInstance();
}

// The store that the game uses as well.
inline engine::UserStore& store() {
    return *engine::UserStore::getInstance();
}
