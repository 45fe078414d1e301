#pragma once
// How the game's node components are found, made and taken off: what all of them share.

#include <set>

#include "engine/scene/Component.h"
#include "engine/scene/Node.h"

// A node carries at most one component of a class, under `Self::Name`. `Base` brings operations that several
// classes have in common.
template <class Self, class Base = engine::Component>
class Compo : public Base {
public:
    // Null when the object is no node or has no such component.
    static Self* GetFrom(const engine::Ref* object) {
        const auto* const node = dynamic_cast<const engine::Node*>(object);
        return node ? dynamic_cast<Self*>(node->getComponent(Self::Name)) : nullptr;
    }

    // Null when the object is no node.
    static Self* GetOrCreateFrom(engine::Ref* object) {
        auto* const node = dynamic_cast<engine::Node*>(object);
        return node ? Self::create(node) : nullptr;
    }

    // The one that the node has already, or a new one.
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
