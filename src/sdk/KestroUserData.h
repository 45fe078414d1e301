#pragma once
// What the company's services know of the player.

#include <cstdint>

namespace KestroUserData {

int32_t getFirstLaunchSec();  // since 1970; the first call ever sets it
int32_t getMaxLevel();        // the highest that was played; 0 before any

}  // namespace KestroUserData
