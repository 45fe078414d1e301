/*
 * Registers, when the layer is created, a swallowing touch listener whose callback decides afresh
 * at each touch, so hiding the layer lets touches through.
 */
#include "engine/widgets/TouchBlockLayer.h"

#include "engine/widgets/TouchArea.h"

namespace engine {

bool TouchBlockLayer::init() {
    if (!Layer::init()) return false;
    TouchListener* listener = TouchListener::create();
    if (!listener) return false;
    listener->setSwallowTouches(true);
    listener->onTouchBegan = [this](Touch*, Event*) { return isShown(this); };
    Director::getInstance()->getEventDispatcher()->addListener(listener, this);
    return true;
}

}  // namespace engine
