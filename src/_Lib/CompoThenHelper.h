#pragma once

#include <string>

#include "_Lib/Compo.h"
#include "_Lib/NodeEvents.h"

// A component that LibThen adds to nodes. It tests conditions in every frame, and reports when its node is
// destroyed.
class CompoThenHelper : public Compo<CompoThenHelper, NodeEvents> {
public:
    static constexpr const char* Name = "CompoThenHelper_";
    static constexpr const char* ToDeleteEvent = "CompoThenHelper_ToDeleteEvent_";

    // Returns the node's CompoThenHelper, and makes it if it is missing. The component keeps the first label
    // that is not empty.
    static CompoThenHelper* GetOrCreateFrom(engine::Node* node, const std::string& label);

    // Dispatches the custom event whose name is this component's `Name`, followed by `name`.
    static void DispatchEvent(const std::string& name, void* data);
    void dispatchEventInstant(const std::string& name, bool instant);

protected:
    bool ownerEnds() const override { return getOwner()->isBeingDestroyed(); }
    std::string getDeleteEventStem() const override { return ToDeleteEvent; }
};
