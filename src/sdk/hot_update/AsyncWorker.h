#pragma once
// A thread that does one task after the other.

#include <atomic>
#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

class AsyncWorker {
public:
    AsyncWorker();
    AsyncWorker(const AsyncWorker&) = delete;
    ~AsyncWorker();  // cancels what is pending

    // From any thread. Tasks run in the order in which they came.
    void submitTask(const std::function<void()>& task);

    // Forgets all tasks that wait, lets the running one finish and ends the thread for good. Not for tasks of
    // this worker.
    void cancelPendingTasks();

    // While tasks run or wait.
    bool isBusy() const { return busy; }

private:
    void run();

    std::mutex mutex;  // of the queue and `stopRequested`
    std::condition_variable condition;
    std::deque<std::function<void()>> queue;
    bool stopRequested = false;
    std::atomic<bool> busy = false;
    std::thread thread;  // last, as it uses all of the above
};
