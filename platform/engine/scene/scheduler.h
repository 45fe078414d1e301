#pragma once
// A short name for the scheduler of the main thread.

#include "engine/scene/Director.h"
#include "engine/time/Scheduler.h"

namespace engine {

inline Scheduler& scheduler() {
    return *Director::getInstance()->getScheduler();
}

}  // namespace engine
