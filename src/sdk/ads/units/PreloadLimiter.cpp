#include "sdk/ads/units/PreloadLimiter.h"

#include "engine/scene/scheduler.h"

namespace ad {

namespace {

constexpr char timerKey[] = "PreloadLimiterTask";
constexpr float gap = 0.6f;  // seconds between two tasks

}  // namespace

PreloadLimiter* PreloadLimiter::getInstance() {
    static auto* const only = new PreloadLimiter;
    return only;
}

void PreloadLimiter::addTask(const Task& task) {
    tasks.push(task);
    if (engine::scheduler().isScheduled(timerKey, this)) return;
    engine::scheduler().schedule([this](float) { processTask(); }, this, gap, false, timerKey);
}

// Runs the next task, which may add others. Stops the timer after the last task, so that a task that is added
// later waits for the whole gap.
void PreloadLimiter::processTask() {
    if (!tasks.empty()) {
        const Task task = tasks.front();
        tasks.pop();
        task();
    }
    if (tasks.empty()) engine::scheduler().unschedule(timerKey, this);
}

}  // namespace ad
