#include "engine/base/Ref.h"

#include <vector>

#include "engine/base/ReleasePool.h"

namespace engine {

Ref::~Ref() {
    dying_ = true;
}

void Ref::retain() {
    if (!dying_) ++count_;
}

void Ref::release() {
    if (dying_) return;
    if (--count_ == 0) {
        dying_ = true;
        delete this;
    }
}

Ref* Ref::autorelease() {
    ReleasePool::add(this);
    return this;
}

namespace {

// Never destroyed: static objects may be created and dropped while the process ends.
std::vector<Ref*>& pool() {
    static auto& objects = *new std::vector<Ref*>;
    return objects;
}

}  // namespace

void ReleasePool::add(Ref* object) {
    pool().push_back(object);
}

void ReleasePool::drain() {
    while (!pool().empty()) {
        std::vector<Ref*> round;
        round.swap(pool());
        for (Ref* object : round) object->release();
    }
}

}  // namespace engine
