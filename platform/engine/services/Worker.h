#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

namespace engine {

// A thread that runs functions in the order given.
class Worker {
public:
    Worker();

    // Waits for the function that is running. Functions that have not begun are dropped.
    ~Worker();

    // Adds a function to the queue. May be called from any thread.
    void enqueue(std::function<void()> job);

    // Waits until all functions have run.
    void finish();

private:
    void work();

    std::mutex lock_;
    std::condition_variable changed_;
    std::deque<std::function<void()>> jobs_;  // the functions to run; the first may be running
    bool ending_ = false;
    std::thread thread_;  // declared last, since it uses the other members
};

}  // namespace engine
