#pragma once
// Work in the background, one task after the other.

#include <atomic>
#include <functional>

#include "engine/services/Worker.h"

namespace engine {

class TaskPool {
public:
    enum Kind { Other = 2 };

    using Completion = std::function<void(void*)>;

    static TaskPool* getInstance();

    // From any thread. Tasks of a kind run in the order given on one worker. When a task has run,
    // `completion(pointer)` is called on the main thread and sees all that the task wrote. Either may be
    // empty. Nothing is cancelled; tasks still waiting when the program ends are finished first.
    void enqueue(Kind kind, Completion completion, void* pointer, std::function<void()> task);

private:
    TaskPool() = default;

    void finish();

    Worker worker_;
    std::atomic<bool> finishesAtExit_ = false;
};

}  // namespace engine
