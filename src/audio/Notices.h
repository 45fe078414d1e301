#pragma once
// Carries notices of the sound engine to the main thread.

#include <functional>
#include <memory>

#include "engine/services/TaskPool.h"

// Belongs to the main thread. What still waits when it closes or is destroyed is dropped.
class Notices {
public:
    using Work = std::function<void()>;

    // Hands work over from any thread, at any time.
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
