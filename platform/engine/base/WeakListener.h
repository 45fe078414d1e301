#pragma once
// Points to whoever hears of something, without keeping him.

#include "engine/base/WeakPtr.h"

namespace engine {

// Listener classes need not be counted objects, but many of those who implement one are: null once such a one
// is gone. Any other has to take himself out.
template <class Listener>
class WeakListener {
public:
    explicit WeakListener(Listener* listener = nullptr)
        : listener_(listener), object_(dynamic_cast<Ref*>(listener)), counted_(object_) {}

    Listener* get() const { return counted_ && !object_ ? nullptr : listener_; }

private:
    Listener* listener_;
    WeakPtr<Ref> object_;
    bool counted_;
};

}  // namespace engine
