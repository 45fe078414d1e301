#pragma once
// Decodes picture files on threads of its own.

#include <condition_variable>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <utility>

#include "engine/drawing/Image.h"

namespace engine {

// A file being decoded. The loader threads set `image`, then `done`; afterwards only the main thread reads
// it.
struct PictureJob {
    explicit PictureJob(std::string file) : file(std::move(file)) {}

    const std::string file;
    std::unique_ptr<Image> image;  // null when the file cannot be decoded
    bool done = false;
};

class PictureLoader {
public:
    // Calls `finished` on a loader thread when the job is done.
    void start(std::shared_ptr<PictureJob> job, std::function<void()> finished, int threadCount);
    bool isDone(const PictureJob& job);

private:
    struct Order {
        std::shared_ptr<PictureJob> job;
        std::function<void()> finished;
    };
    void work();

    std::mutex mutex_;
    std::condition_variable arrived_;
    std::deque<Order> orders_;
    int threads_ = 0;
};

}  // namespace engine
