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
inline KestroPlatform& platform() {
    return *KestroPlatform::getInstance();
}
inline KestroFile& kept() {
    return *KestroFile::getInstance();
}
inline GameTimeDataMonitor& days() {
    return *GameTimeDataMonitor::getInstance();
}
inline engine::UserStore& store() {
    return *engine::UserStore::getInstance();
}
