#pragma once

#include <functional>
#include <memory>

#include "engine/services/TaskPool.h"

// Passes work from the threads of the sound engine to the main thread. Work that still waits is dropped when
// `close` is called or the object is destroyed. Only the main thread may use the object.
class Notices {
public:
    using Work = std::function<void()>;

    // A function that passes a piece of work to the main thread. Any thread may call it, even after the
    // Notices object is gone.
    using Carrier = std::function<void(Work)>;

    Carrier carrier() const {
        return [life = std::weak_ptr<const int>(life_)](Work work) {
            const auto deliver = [life, work = std::move(work)](void*) {
                if (!life.expired()) work();
            };
            engine::TaskPool::getInstance()->enqueue(engine::TaskPool::Other, deliver, nullptr, {});
        };
    }

    void close() { life_.reset(); }

private:
    std::shared_ptr<const int> life_ = std::make_shared<int>();
};
