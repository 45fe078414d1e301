#pragma once
// A pointer to a listener that does not keep it alive.

#include "engine/base/WeakPtr.h"

namespace engine {

// If the listener is a `Ref`, `get` returns null as soon as it is destroyed. Any other listener must remove
// itself before it is destroyed.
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
