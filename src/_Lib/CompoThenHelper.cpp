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

// Dispatches the event `name` without data. With `instant`, does nothing. (In CompoFunc, `instant` calls a
// stored function, but this class stores none.)
void CompoThenHelper::dispatchEventInstant(const std::string& name, bool instant) {
    if (!instant) DispatchEvent(name, nullptr);
}
