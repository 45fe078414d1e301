/*
 * Takes decoding orders into a queue under a mutex and lets detached threads, started as `start`
 * asks for them, work them off in order of arrival without ever ending.
 */
#include "engine/drawing/PictureLoader.h"

#include <thread>
#include <utility>

#include "engine/drawing/LatePicture.h"

namespace engine {

void PictureLoader::start(std::shared_ptr<LatePicture> picture, std::function<void()> finished,
                          int threadCount) {
    const std::lock_guard lock(mutex_);
    orders_.push_back({std::move(picture), std::move(finished)});
    for (; threads_ < threadCount; ++threads_) std::thread([this] { work(); }).detach();
    arrived_.notify_one();
}

void PictureLoader::work() {
    while (true) {
        std::unique_lock lock(mutex_);
        arrived_.wait(lock, [this] { return !orders_.empty(); });
        const Order order = std::move(orders_.front());
        orders_.pop_front();
        // Decoding runs without the lock, so other threads can take orders meanwhile and
        // `finished` may call `start`.
        lock.unlock();
        order.picture->decode();
        order.finished();
    }
}

}  // namespace engine
