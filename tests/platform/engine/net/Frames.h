#pragma once

#include <chrono>
#include <functional>
#include <thread>

#include "engine/scene/Director.h"
#include "engine/time/Scheduler.h"

// Runs frames until something has come true that is delivered on the main thread. Returns false when that
// takes longer than a minute.
inline bool runFramesUntil(const std::function<bool()>& isOver) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(1);
    while (!isOver()) {
        if (std::chrono::steady_clock::now() > end) return false;
        engine::Director::getInstance()->getScheduler()->update(0);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}
