#pragma once

#include <set>

#include "engine/scene/Component.h"
#include "engine/scene/Node.h"

// The base of the component class `Self`, which derives from it. Finds, makes and removes the component of a
// node. A node has at most one component of each such class, under the name `Self::Name`. `Base` may add
// functions that several classes have in common.
template <class Self, class Base = engine::Component>
class Compo : public Base {
public:
    // Returns the node's component of this class. Returns null if the node has none, or if the object is not
    // a node.
    static Self* GetFrom(const engine::Ref* object) {
        const auto* const node = dynamic_cast<const engine::Node*>(object);
        return node ? dynamic_cast<Self*>(node->getComponent(Self::Name)) : nullptr;
    }

    // Returns the node's component of this class, and makes the component if it is missing. Returns null if
    // the object is not a node.
    static Self* GetOrCreateFrom(engine::Ref* object) {
        auto* const node = dynamic_cast<engine::Node*>(object);
        return node ? Self::create(node) : nullptr;
    }

    // Returns the component of a node, and makes it if it is missing.
    static Self* create(engine::Node* node) {
        Self* const found = GetFrom(node);
        return found ? found : engine::createObject<Self>(node);
    }
    virtual bool init(engine::Node* node) {
        this->setName(Self::Name);
        node->addComponent(this);
        return true;
    }

    static bool RemoveFrom(engine::Node* node) { return node->removeComponent(Self::Name); }
    static void RemoveFrom(const std::set<engine::Node*>& nodes) {
        for (engine::Node* node : nodes) RemoveFrom(node);
    }
};
