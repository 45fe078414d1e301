#pragma once

#include "engine/scene/Director.h"
#include "engine/time/Scheduler.h"

namespace engine {

// A short name for the scheduler of the main thread.
inline Scheduler& scheduler() {
    return *Director::getInstance()->getScheduler();
}

}  // namespace engine
