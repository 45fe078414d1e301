/*
 * Hooks nodeEnded to the delete event of each node, so that the first one to end takes the
 * listener and the hooks away.
 */
#include "ui/compo/Event2CMPT.h"

#include <climits>

#include "engine/events/EventDispatcher.h"
#include "engine/scene/Director.h"

using namespace engine;

bool Event2CMPT::init(std::set<Node*> nodes, Node* main, EventListener* bound) {
    mainNode = main;
    listener = bound;
    nodes.insert(main);
    for (Node* node : nodes) {
        CompoEvent* const component = CompoEvent::GetOrCreateFrom(node);
        const auto ended = [this, component, node](CustomEvent*) { nodeEnded(component, node); };
        bindings.emplace_back(component, component->addDeleteListener(ended, -1, INT_MAX));
    }
    retain();
    return true;
}

void Event2CMPT::nodeEnded(CompoEvent* component, const Node* node) {
    if (finished) return;
    ++hitCount;
    if (node == mainNode) {
        // Set before the dispatch, because this node's hook is still bound and would otherwise run
        // the whole method a second time.
        finished = true;
        component->dispatchDeleteEvent();
    }
    for (const auto& [bound, deleteListener] : bindings) {
        if (!bound) continue;
        bound->removeListener(listener);
        bound->removeListener(deleteListener);
    }
    Director::getInstance()->getEventDispatcher()->removeListener(listener);
    // Balances the retain in init and may delete this object, so no member may be used after it.
    release();
}
