#pragma once
// Decodes pictures on threads of its own.

#include <condition_variable>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>

namespace engine {

class LatePicture;

class PictureLoader {
public:
    // Calls `finished` on a loader thread when the picture is decoded.
    void start(std::shared_ptr<LatePicture> picture, std::function<void()> finished, int threadCount);

private:
    struct Order {
        std::shared_ptr<LatePicture> picture;
        std::function<void()> finished;
    };
    void work();

    std::mutex mutex_;
    std::condition_variable arrived_;
    std::deque<Order> orders_;
    int threads_ = 0;
};

}  // namespace engine
