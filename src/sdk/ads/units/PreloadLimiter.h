#pragma once

#include <queue>

#include "engine/base/Handler.h"

namespace ad {

// Spaces out calls that keep the app's Java side busy: runs tasks in the order in which they were added, each
// 0.6 seconds after the one before. Main thread only.
class PreloadLimiter {
public:
    using Task = engine::Handler<void()>;

    static PreloadLimiter* getInstance();

    void addTask(const Task& task);

private:
    void processTask();

    std::queue<Task> tasks;
};

}  // namespace ad
