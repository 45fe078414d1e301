#pragma once
// Lets a node test conditions in every frame and tell others when it is destroyed.

#include <string>

#include "_Lib/Compo.h"
#include "_Lib/NodeEvents.h"

class CompoThenHelper : public Compo<CompoThenHelper, NodeEvents> {
public:
    static constexpr const char* Name = "CompoThenHelper_";
    static constexpr const char* ToDeleteEvent = "CompoThenHelper_ToDeleteEvent_";

    // The first label stays.
    static CompoThenHelper* GetOrCreateFrom(engine::Node* node, const std::string& label);

    // The name without the component's own in front.
    static void DispatchEvent(const std::string& name, void* data);
    void dispatchEventInstant(const std::string& name, bool instant);

protected:
    bool ownerEnds() const override { return getOwner()->isBeingDestroyed(); }
    std::string getDeleteEventStem() const override { return ToDeleteEvent; }
};
