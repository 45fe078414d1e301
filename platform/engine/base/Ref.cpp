#include "engine/base/Ref.h"

#include <vector>

#include "engine/base/ReleasePool.h"

namespace engine {

thread_local KeepAlive* KeepAlive::innermost = nullptr;

KeepAlive::KeepAlive(Ref* object) : outer_(innermost) {
    innermost = this;
    hold(object);
}

KeepAlive::~KeepAlive() {
    hold(nullptr);
    innermost = outer_;
}

Ref::~Ref() {
    ignoreReferences();
    for (KeepAlive* keeper = KeepAlive::innermost; keeper; keeper = keeper->outer_) {
        if (keeper->object_ == this) keeper->object_ = nullptr;
    }
}

void Ref::retain() {
    if (!dying_) ++count_;
}

void Ref::release() {
    if (dying_) return;
    if (--count_ == 0) {
        ignoreReferences();
        delete this;
    }
}

std::shared_ptr<const void> Ref::getLife() const {
    if (!life_ && !dying_) life_ = std::make_shared<char>();
    return life_;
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
