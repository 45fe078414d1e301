#pragma once
// Named events for a node: listeners that go with it, calls in every frame, and news of its end.

#include <map>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "_Lib/Compo.h"
#include "engine/events/Listeners.h"

class CompoEvent : public Compo<CompoEvent> {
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

    void update(float seconds) override;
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

    // ---- The end of the owner, or of this component when nothing else hangs on the node.

    // The listener is gone after so many events.
    engine::EventListener* addDeleteListener(engine::CustomListener::Callback callback, int priority,
                                             int count);
    void removeListener(engine::EventListener* listener);  // which may be gone already
    void dispatchDeleteEvent();

    // ---- Calls in every frame, by name, while the owner is on stage.
    void addPerFrameEvent(const std::string& name, engine::Handler<void()> callback, bool runNow = false);
    void removePerFrameEvent(const std::string& name);  // after the next frame's call; all for an empty name
    void run();
    bool isStop() const;  // there are calls, but a clean-up of the owner has ended them

    // An example of use.
    void ReadMe();

private:
    std::string deleteEventName() const;

    std::vector<std::pair<engine::RefPtr<engine::CustomListener>, EventCallback>> listenerCallbacks;

    // How many events each outlives.
    std::map<engine::RefPtr<engine::EventListener>, int, std::less<>> deleteListeners;

    std::map<std::string, engine::Handler<void()>> perFrameEvents;
    std::set<std::string> perFrameRemovals;
    std::string label;
};
