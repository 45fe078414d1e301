#pragma once

#include "engine/base/WeakPtr.h"

namespace engine {

// Points to a listener without keeping it alive. When a listener that is a `Ref` has been destroyed, `get`
// returns null. Any other listener must be taken out before it is destroyed, because `get` would still
// return it.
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
