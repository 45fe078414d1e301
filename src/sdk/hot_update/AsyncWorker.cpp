#include "sdk/hot_update/AsyncWorker.h"

AsyncWorker::AsyncWorker() : thread([this] { run(); }) {}

AsyncWorker::~AsyncWorker() {
    cancelPendingTasks();
}

void AsyncWorker::submitTask(const std::function<void()>& task) {
    const std::lock_guard guard(mutex);
    queue.push_back(task);
    busy = !stopRequested;
    condition.notify_one();
}

void AsyncWorker::run() {
    std::unique_lock lock(mutex);
    for (;;) {
        condition.wait(lock, [this] { return stopRequested || !queue.empty(); });
        if (stopRequested) return;
        std::function<void()> task = std::move(queue.front());
        queue.pop_front();
        lock.unlock();
        task();
        task = nullptr;
        lock.lock();
        if (queue.empty()) busy = false;
    }
}

void AsyncWorker::cancelPendingTasks() {
    std::deque<std::function<void()>> dropped;
    {
        const std::lock_guard guard(mutex);
        dropped.swap(queue);
        busy = false;
        stopRequested = true;
    }
    condition.notify_one();
    if (thread.joinable()) thread.join();
}
