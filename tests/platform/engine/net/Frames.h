#pragma once
// Frames for what is delivered on the main thread.

#include <chrono>
#include <functional>
#include <thread>

#include "engine/scene/Director.h"
#include "engine/time/Scheduler.h"

// False when that does not come true within a minute.
inline bool runFramesUntil(const std::function<bool()>& isOver) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(1);
    while (!isOver()) {
        if (std::chrono::steady_clock::now() > end) return false;
        engine::Director::getInstance()->getScheduler()->update(0);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}
