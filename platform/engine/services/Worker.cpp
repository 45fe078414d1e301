/*
 * Runs queued functions on one thread, with one lock for the queue and one condition that signals
 * both new and finished work.
 */
#include "engine/services/Worker.h"

namespace engine {

Worker::Worker() : thread_([this] { work(); }) {}

Worker::~Worker() {
    {
        std::lock_guard guard(lock_);
        ending_ = true;
    }
    changed_.notify_all();
    thread_.join();
}

void Worker::enqueue(std::function<void()> job) {
    {
        std::lock_guard guard(lock_);
        jobs_.push_back(std::move(job));
    }
    changed_.notify_all();
}

void Worker::finish() {
    std::unique_lock guard(lock_);
    changed_.wait(guard, [this] { return jobs_.empty(); });
}

void Worker::work() {
    std::unique_lock guard(lock_);
    while (true) {
        changed_.wait(guard, [this] { return ending_ || !jobs_.empty(); });
        // Checked before the queue is used, so functions still waiting are dropped.
        if (ending_) return;
        // The reference stays valid without the lock: `push_back` on a deque moves no elements,
        // and only this thread removes them.
        std::function<void()>& job = jobs_.front();
        guard.unlock();
        job();
        // The function is destroyed while the lock is free, because its destructor may queue other functions.
        job = nullptr;
        guard.lock();
        // Removed only after it has run, so that `finish` also waits for the running function.
        jobs_.pop_front();
        changed_.notify_all();
    }
}

}  // namespace engine
