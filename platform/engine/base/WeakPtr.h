#pragma once

#include <memory>

#include "engine/base/Ref.h"

namespace engine {

// Points to an object without keeping it alive. The pointer becomes null when the destruction of the object
// begins. For the main thread only.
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
