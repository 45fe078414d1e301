#include "engine/base/Ref.h"

#include <vector>

#include "engine/base/ReleasePool.h"

namespace engine {

constinit thread_local KeepAlive* KeepAlive::innermost = nullptr;

Ref::~Ref() {
    ignoreReferences();
    for (KeepAlive* keeper = KeepAlive::innermost; keeper; keeper = keeper->outer_) {
        if (keeper->object_ == this) keeper->object_ = nullptr;
    }
}

// Destroys the object, unless it has been retained again since its last release.
void KeepAlive::destroy() {
    released_ = false;
    Ref* object = std::exchange(object_, nullptr);
    if (object && object->count_ == 0) object->destroy();
}

void Ref::destroy() {
    for (KeepAlive* keeper = KeepAlive::innermost; keeper; keeper = keeper->outer_) {
        if (keeper->object_ != this) continue;
        keeper->released_ = true;
        return;
    }
    ignoreReferences();
    delete this;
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

// Returns the objects in the release pool. The list is never destroyed, because static objects may add to it
// while the process ends.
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
