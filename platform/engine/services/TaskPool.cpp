#include "engine/services/TaskPool.h"

#include <condition_variable>
#include <cstdlib>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/scene/Director.h"
#include "engine/time/Scheduler.h"

namespace engine {

struct TaskPool::State {
    struct Job {
        std::function<void()> task;
        Completion completion;
        void* pointer;
    };

    std::mutex lock;
    std::condition_variable changed;
    std::deque<Job> jobs;  // the first one is running
    bool finishedAtExit = false;

    void work() {
        std::unique_lock guard(lock);
        while (true) {
            changed.wait(guard, [this] { return !jobs.empty(); });
            Job& job = jobs.front();
            guard.unlock();
            run(job);
            guard.lock();
            jobs.pop_front();
            changed.notify_all();
        }
    }

    static void run(Job& job) {
        if (job.task) job.task();
        job.task = nullptr;
        if (!job.completion) return;
        Director::getInstance()->getScheduler()->runOnMainThread(
            [completion = std::move(job.completion), pointer = job.pointer] { completion(pointer); });
    }

    void finish() {
        std::unique_lock guard(lock);
        changed.wait(guard, [this] { return jobs.empty(); });
        finishedAtExit = false;
    }
};

TaskPool* TaskPool::getInstance() {
    static TaskPool* const only = new TaskPool;
    return only;
}

TaskPool::TaskPool() : state_(std::make_unique<State>()) {
    std::thread([state = state_.get()] { state->work(); }).detach();
}

void TaskPool::enqueue(Kind, Completion completion, void* pointer, std::function<void()> task) {
    std::lock_guard guard(state_->lock);
    state_->jobs.push_back({std::move(task), std::move(completion), pointer});
    state_->changed.notify_all();
    // Asked for anew once it has run: static objects may queue further tasks in their destructors.
    if (!std::exchange(state_->finishedAtExit, true)) std::atexit([] { getInstance()->state_->finish(); });
}

}  // namespace engine
