#pragma once
// Points to an object without keeping it.

#include <memory>

#include "engine/base/Ref.h"

namespace engine {

// Null from the moment in which the object's destruction begins. For the main thread.
template <class T>
class WeakPtr {
public:
    WeakPtr() = default;
    WeakPtr(T* object) : object_(object) {
        if (object) life_ = static_cast<const Ref*>(object)->getLife();
    }

    T* get() const { return life_.expired() ? nullptr : object_; }
    T* operator->() const { return get(); }
    operator T*() const { return get(); }

private:
    T* object_ = nullptr;
    std::weak_ptr<const void> life_;
};

}  // namespace engine
