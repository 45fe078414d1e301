#pragma once
// Where events and their conditions read the player's figures, and keep their own.

#include "engine/files/UserStore.h"
#include "sdk/ads/event/AdWorthEventDataUtils.h"
#include "sdk/core/GameTimeDataMonitor.h"

namespace ad::event {

inline AdWorthEventDataUtils& counters() {
    return *AdWorthEventDataUtils::getInstance();
}
inline const GameTimeDataMonitor& days() {
    return *GameTimeDataMonitor::getInstance();
}
inline engine::UserStore& store() {
    return *engine::UserStore::getInstance();
}

}  // namespace ad::event
