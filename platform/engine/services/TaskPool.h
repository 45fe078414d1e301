#pragma once

#include <atomic>
#include <functional>

#include "engine/services/Worker.h"

namespace engine {

// Runs tasks in the background, one after the other.
class TaskPool {
public:
    enum Kind { Other = 2 };

    using Completion = std::function<void(void*)>;

    static TaskPool* getInstance();

    // Runs `task` in the background, after all tasks that were queued before. Then `completion(pointer)` is
    // called on the main thread and sees all that the task wrote. Both functions may be empty. May be called
    // from any thread. The program does not end before all tasks have run.
    void enqueue(Kind kind, Completion completion, void* pointer, std::function<void()> task);

private:
    TaskPool() = default;

    void finish();

    Worker worker_;
    std::atomic<bool> finishesAtExit_ = false;
};

}  // namespace engine
