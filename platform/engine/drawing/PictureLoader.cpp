#include "engine/drawing/PictureLoader.h"

#include <thread>

namespace engine {

void PictureLoader::start(std::shared_ptr<PictureJob> job, std::function<void()> finished, int threadCount) {
    const std::lock_guard lock(mutex_);
    orders_.push_back({std::move(job), std::move(finished)});
    for (; threads_ < threadCount; ++threads_) std::thread([this] { work(); }).detach();
    arrived_.notify_one();
}

bool PictureLoader::isDone(const PictureJob& job) {
    const std::lock_guard lock(mutex_);
    return job.done;
}

void PictureLoader::work() {
    std::unique_lock lock(mutex_);
    while (true) {
        arrived_.wait(lock, [this] { return !orders_.empty(); });
        const Order order = std::move(orders_.front());
        orders_.pop_front();
        lock.unlock();

        auto image = std::make_unique<Image>();
        if (!image->init(order.job->file)) image.reset();

        lock.lock();
        order.job->image = std::move(image);
        order.job->done = true;
        lock.unlock();
        order.finished();
        lock.lock();
    }
}

}  // namespace engine
