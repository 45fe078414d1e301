#pragma once

#include <set>
#include <utility>
#include <vector>

#include "engine/base/WeakPtr.h"
#include "ui/compo/CompoEvent.h"

// Removes an event listener as soon as one of several nodes is destroyed. Until then this object keeps itself
// alive.
class Event2CMPT : public engine::Ref {
public:
    // Ties the listener to these nodes and the main node. Never returns null.
    static Event2CMPT* create(std::set<engine::Node*> nodes, engine::Node* mainNode,
                              engine::EventListener* listener) {
        return engine::createObject<Event2CMPT>(std::move(nodes), mainNode, listener);
    }
    bool init(std::set<engine::Node*> nodes, engine::Node* mainNode, engine::EventListener* listener);

    bool isValid() const { return hitCount == 0; }

private:
    void nodeEnded(CompoEvent* component, const engine::Node* node);

    int hitCount = 0;
    // The main node given to `create`. It may be gone, so this pointer is only compared with others.
    const engine::Node* mainNode = nullptr;
    bool finished = false;
    engine::RefPtr<engine::EventListener> listener;
    // For each node, its component and the listener that is called when the node is destroyed.
    std::vector<std::pair<engine::WeakPtr<CompoEvent>, engine::EventListener*>> bindings;
};
