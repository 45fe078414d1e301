#pragma once
// Named events for a node: listeners that go with it, calls in every frame, and news of its end.

#include <string>
#include <utility>
#include <vector>

#include "_Lib/Compo.h"
#include "_Lib/NodeEvents.h"
#include "engine/events/Listeners.h"

class CompoEvent : public Compo<CompoEvent, NodeEvents> {
public:
    static inline const std::string Name = "CompoEvent_";

    // ---- Names of events.
    static inline const std::string ToRefreshEvent = "CompoEvent_ToRefreshEvent_";
    static inline const std::string ToBackgroundEvent = "CompoEvent_ToBackgroundEvent_";
    static inline const std::string ToForegroundEvent = "CompoEvent_ToForegroundEvent_";
    static inline const std::string ToPerFrameEvent = "CompoEvent_ToPerFrameEvent_";
    static inline const std::string ToDeleteEvent = "CompoEvent_ToDeleteEvent_";

    // The label stays with the component; the first one counts.
    static CompoEvent* GetOrCreateFrom(engine::Ref* object, const std::string& label = {});

    void onRemove() override;

    // ---- Events by name.

    // Reaches every component that listens for the name.
    static void DispatchEvent(const std::string& name, void* data = nullptr);
    static void applicationDidEnterBackground() { DispatchEvent(ToBackgroundEvent); }
    static void applicationWillEnterForeground() { DispatchEvent(ToForegroundEvent); }

    // Listens until the component goes, whether or not the owner is on stage. On request it is also called at
    // once, without an event.
    using EventCallback = engine::Handler<void(engine::Node* owner, engine::CustomEvent* event)>;
    void addOneListener(const std::string& name, EventCallback callback, bool dispatchNow = false);

    // Only this component's last listener for the name, without an event; or everybody's.
    void dispatchEventInstant(const std::string& name, bool onlyThis);

    // ---- Calls in every frame: an empty name removes all.
    void removePerFrameEvent(const std::string& name);
    bool isStop() const;  // there are calls, but a clean-up of the owner has ended them

    // An example of use.
    void ReadMe();

protected:
    // A node under destruction has let go of these three before its components leave it. One that holds any
    // of them lives on; one that never had any tells its end when this component leaves it, too.
    bool ownerEnds() const override;
    std::string getDeleteEventStem() const override { return ToDeleteEvent; }

private:
    std::vector<std::pair<engine::RefPtr<engine::CustomListener>, EventCallback>> listenerCallbacks;
};
