/*
 * Registers each function as a listener for one event name that all nodes share, so a single
 * dispatch can reach the functions of many nodes. Besides that, a component remembers its newest
 * function per event, which can be called directly without the dispatcher.
 */
#include "_Lib/debug/CompoFunc.h"

#include "engine/events/EventDispatcher.h"
#include "engine/scene/Director.h"

using namespace engine;

namespace libdebug {

static EventDispatcher& dispatcher() {
    return *Director::getInstance()->getEventDispatcher();
}

void CompoFunc::addFunc(const Handler<void()>& function, bool runNow) {
    const std::string event = std::string(Name) + FuncEvent;
    dispatcher().addListener(CustomListener::create(event, [function](CustomEvent*) { function(); }),
                             getOwner());
    latest_[event] = function;
    // Calls the new function alone, because latest_ has just been set to it.
    if (runNow) dispatchEventInstant(FuncEvent, true);
}

void CompoFunc::dispatchEventInstant(const std::string& name, bool instant) {
    const std::string event = Name + name;
    if (!instant) return dispatcher().dispatchCustomEvent(event);
    const auto found = latest_.find(event);
    if (found != latest_.end()) found->second();
}

void CompoFunc::triggerAllFunc() {
    dispatcher().dispatchCustomEvent(std::string(Name) + FuncEvent);
}

}  // namespace libdebug
