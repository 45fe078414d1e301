#pragma once

#include <condition_variable>
#include <functional>
#include <future>
#include <memory>
#include <mutex>
#include <queue>
#include <thread>
#include <type_traits>
#include <vector>

namespace KestroSDK {

// Runs tasks on worker threads, the most urgent task first. May be used from any thread. The destructor waits
// until all tasks have run.
class ThreadPool {
public:
    static ThreadPool& shared();  // common pool with two workers; the program's end does not wait for them

    explicit ThreadPool(size_t threadCount);
    ThreadPool(const ThreadPool&) = delete;
    ThreadPool& operator=(const ThreadPool&) = delete;
    ~ThreadPool();

    template <class F, class... Arguments>
    auto submit(int priority, F&& function, Arguments&&... arguments) {
        using Result = std::invoke_result_t<std::decay_t<F>, std::decay_t<Arguments>...>;
        const auto task = std::make_shared<std::packaged_task<Result()>>(
            std::bind(std::forward<F>(function), std::forward<Arguments>(arguments)...));
        std::future<Result> result = task->get_future();
        add({priority, [task] { (*task)(); }});
        return result;
    }

private:
    struct Task {
        int priority;
        std::function<void()> func;

        bool operator<(const Task& other) const { return priority < other.priority; }
    };

    void add(Task task);
    void workerThreadFunc();

    std::mutex _mutex;  // protects `_tasks` and `_stop`
    std::priority_queue<Task> _tasks;
    bool _stop = false;
    std::condition_variable _condition;
    std::vector<std::thread> _workers;
};

}  // namespace KestroSDK
