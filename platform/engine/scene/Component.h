#pragma once

#include <string>

#include "engine/base/Ref.h"

namespace engine {

class Node;

// A named piece of behaviour that is attached to a node.
class Component : public Ref {
public:
    // Called once a frame while the component is enabled and the owner's `update` is scheduled.
    virtual void update(float /*seconds*/) {}

    // Called when the component is removed from its node. `getOwner` still returns the node then.
    virtual void onRemove() {}

    const std::string& getName() const { return name_; }
    void setName(std::string name) { name_ = std::move(name); }

    bool isEnabled() const { return enabled_; }
    void setEnabled(bool enabled) { enabled_ = enabled; }

    Node* getOwner() const { return owner_; }  // the node that has this component; not retained

private:
    friend class Node;

    std::string name_;
    bool enabled_ = true;
    Node* owner_ = nullptr;
};

}  // namespace engine
