#include "_Lib/CompoThenHelper.h"

#include "engine/events/EventDispatcher.h"
#include "engine/scene/Director.h"

CompoThenHelper* CompoThenHelper::GetOrCreateFrom(engine::Node* node, const std::string& label) {
    CompoThenHelper* const helper = Compo::GetOrCreateFrom(node);
    helper->keepLabel(label);
    return helper;
}

void CompoThenHelper::DispatchEvent(const std::string& name, void* data) {
    engine::Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(Name + name, data);
}

// Dispatches an event, but only if `instant` is false: this class keeps no functions that it could call at
// once.
void CompoThenHelper::dispatchEventInstant(const std::string& name, bool instant) {
    if (!instant) DispatchEvent(name, nullptr);
}
