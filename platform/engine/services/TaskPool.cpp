#include "engine/services/TaskPool.h"

#include <cstdlib>

#include "engine/scene/Director.h"
#include "engine/time/Scheduler.h"

namespace engine {

TaskPool* TaskPool::getInstance() {
    static TaskPool* const only = new TaskPool;
    return only;
}

void TaskPool::enqueue(Kind, Completion completion, void* pointer, std::function<void()> task) {
    worker_.enqueue([task = std::move(task), completion = std::move(completion), pointer]() mutable {
        if (task) task();
        task = nullptr;
        if (!completion) return;
        Director::getInstance()->getScheduler()->runOnMainThread(
            [completion = std::move(completion), pointer] { completion(pointer); });
    });
    if (!finishesAtExit_.exchange(true)) std::atexit([] { getInstance()->finish(); });
}

// Waits for all tasks at the end of the program. If the destructor of a static object queues another task,
// `enqueue` makes sure that this function runs again.
void TaskPool::finish() {
    finishesAtExit_ = false;
    worker_.finish();
}

}  // namespace engine
