/*
 * Worker threads sleep until a task is queued or the pool stops, then take the task with the
 * highest priority and run it. Tasks of equal priority have no fixed order.
 */
#include "sdk/ads/units/ThreadPool.h"

#include <exception>
#include <iostream>

namespace KestroSDK {

ThreadPool& ThreadPool::shared() {
    static auto& only = *new ThreadPool(2);
    return only;
}

ThreadPool::ThreadPool(size_t threadCount) {
    for (size_t i = 0; i < threadCount; ++i) _workers.emplace_back([this] { workerThreadFunc(); });
}

ThreadPool::~ThreadPool() {
    {
        const std::lock_guard guard(_mutex);
        _stop = true;
    }
    _condition.notify_all();
    for (std::thread& worker : _workers) worker.join();
}

void ThreadPool::add(Task task) {
    {
        const std::lock_guard guard(_mutex);
        _tasks.push(std::move(task));
    }
    _condition.notify_one();
}

void ThreadPool::workerThreadFunc() {
    for (;;) {
        std::unique_lock lock(_mutex);
        _condition.wait(lock, [this] { return _stop || !_tasks.empty(); });
        // The queue can be empty here only after `_stop` was set, so a stopping pool first runs
        // what is still queued.
        if (_tasks.empty()) return;
        const std::function<void()> run = _tasks.top().func;
        _tasks.pop();
        // If the lock were held during the task, `add` and the other workers would have to wait
        // for its end.
        lock.unlock();
        try {
            run();
        } catch (const std::exception& problem) {
            std::cerr << "Task threw an exception: " << problem.what() << std::endl;
        } catch (...) {
            std::cerr << "Task threw an unknown exception." << std::endl;
        }
    }
}

}  // namespace KestroSDK
