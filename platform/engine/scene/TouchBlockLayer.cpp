/*
 * Registers a listener that claims a beginning touch, wherever it lands, if the layer's whole
 * ancestor chain is visible.
 */
#include "engine/scene/TouchBlockLayer.h"

#include "engine/events/EventDispatcher.h"
#include "engine/scene/Director.h"

namespace engine {

bool TouchBlockLayer::init() {
    if (!Layer::init()) return false;
    TouchListener* listener = TouchListener::create();
    if (!listener) return false;
    listener->setSwallowTouches(true);
    listener->onTouchBegan = [this](Touch*, Event*) {
        const Node* node = this;
        while (node && node->isVisible()) node = node->getParent();
        // Null means the walk passed the root without meeting a hidden node.
        return !node;
    };
    Director::getInstance()->getEventDispatcher()->addListener(listener, this);
    return true;
}

}  // namespace engine
