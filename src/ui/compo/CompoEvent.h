#pragma once

#include <string>
#include <utility>
#include <vector>

#include "_Lib/Compo.h"
#include "_Lib/NodeEvents.h"
#include "engine/events/Listeners.h"

// Lets a node listen for named events as long as it lives, calls functions in every frame, and tells when the
// node is destroyed.
class CompoEvent : public Compo<CompoEvent, NodeEvents> {
public:
    static inline const std::string Name = "CompoEvent_";

    // ---- Names of events.

    static inline const std::string ToRefreshEvent = "CompoEvent_ToRefreshEvent_";
    static inline const std::string ToBackgroundEvent = "CompoEvent_ToBackgroundEvent_";
    static inline const std::string ToForegroundEvent = "CompoEvent_ToForegroundEvent_";
    static inline const std::string ToPerFrameEvent = "CompoEvent_ToPerFrameEvent_";
    static inline const std::string ToDeleteEvent = "CompoEvent_ToDeleteEvent_";

    // Returns the node's component. The first call makes the component. `label` is only for debuggers; the
    // first one that is not empty is kept.
    static CompoEvent* GetOrCreateFrom(engine::Ref* object, const std::string& label = {});

    void onRemove() override;

    // ---- Events by name.

    // Calls the listeners that all components have for this name.
    static void DispatchEvent(const std::string& name, void* data = nullptr);
    static void applicationDidEnterBackground() { DispatchEvent(ToBackgroundEvent); }
    static void applicationWillEnterForeground() { DispatchEvent(ToForegroundEvent); }

    // A listener for events. `event` is null when the listener is called directly, without an event.
    using EventCallback = engine::Handler<void(engine::Node* owner, engine::CustomEvent* event)>;
    // Listens until the component is removed, even while the owner is not in the running scene. With
    // `dispatchNow` the callback is also called at once, without an event.
    void addOneListener(const std::string& name, EventCallback callback, bool dispatchNow = false);

    // Calls the listeners that all components have for this name. With `onlyThis`, calls only the last
    // listener that this component added for the name, with a null `event`.
    void dispatchEventInstant(const std::string& name, bool onlyThis);

    // ---- Calls in every frame.

    // Stops calling the function of this name in every frame. The function may still be called once more. An
    // empty name stops the calls of all functions.
    void removePerFrameEvent(const std::string& name);
    bool isStop() const;  // whether a clean-up of the owner has stopped the calls in every frame

    // Example code that listens for an event. The game does not call it.
    void ReadMe();

protected:
    // Guesses whether the owner is being destroyed. Returns true if the owner has no user object, no program
    // state and no batch node, even if it never had any.
    bool ownerEnds() const override;
    std::string getDeleteEventStem() const override { return ToDeleteEvent; }

private:
    std::vector<std::pair<engine::RefPtr<engine::CustomListener>, EventCallback>> listenerCallbacks;
};
