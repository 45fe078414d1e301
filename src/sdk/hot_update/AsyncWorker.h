#pragma once

#include <atomic>
#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

// A thread that does one task after the other.
class AsyncWorker {
public:
    AsyncWorker();
    AsyncWorker(const AsyncWorker&) = delete;
    ~AsyncWorker();  // does the same as `cancelPendingTasks`

    // Adds a task. Tasks run in the order in which they were added. From any thread.
    void submitTask(const std::function<void()>& task);

    // Removes all waiting tasks, lets the running one finish and ends the thread for good. No task of this
    // worker may call this function.
    void cancelPendingTasks();

    // True while tasks run or wait. Always false after `cancelPendingTasks`.
    bool isBusy() const { return busy; }

private:
    void run();

    std::mutex mutex;  // guards `queue` and `stopRequested`
    std::condition_variable condition;
    std::deque<std::function<void()>> queue;
    bool stopRequested = false;
    std::atomic<bool> busy = false;
    std::thread thread;  // declared last, because it uses all members above
};
