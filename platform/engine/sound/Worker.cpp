/*
 * Runs jobs one at a time, in the order of `enqueue`, on a thread of its own.
 */
#include "engine/sound/Worker.h"

namespace engine {

Worker::Worker() : thread_([this] { work(); }) {}

Worker::~Worker() {
    {
        std::lock_guard guard(lock_);
        ending_ = true;
    }
    changed_.notify_one();
    thread_.join();
}

void Worker::enqueue(std::function<void()> job) {
    {
        std::lock_guard guard(lock_);
        jobs_.push_back(std::move(job));
    }
    changed_.notify_one();
}

void Worker::work() {
    std::unique_lock guard(lock_);
    while (true) {
        changed_.wait(guard, [this] { return ending_ || !jobs_.empty(); });
        // Jobs still waiting are dropped here, while one already running is finished before the
        // destructor returns.
        if (ending_) return;
        const std::function<void()> job = std::move(jobs_.front());
        jobs_.pop_front();
        // Without this, a job that calls `enqueue` would deadlock.
        guard.unlock();
        job();
        guard.lock();
    }
}

}  // namespace engine
