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

// Dispatches the event `name` without data. With `instant`, does nothing: only CompoFunc stores functions
// that can be called without an event.
void CompoThenHelper::dispatchEventInstant(const std::string& name, bool instant) {
    if (!instant) DispatchEvent(name, nullptr);
}
