#pragma once
// Lets a node test conditions in every frame and tell others when it is destroyed.

#include <functional>
#include <map>
#include <set>
#include <string>

#include "_Lib/Compo.h"
#include "engine/base/Handler.h"
#include "engine/events/Listeners.h"

class CompoThenHelper : public Compo<CompoThenHelper> {
public:
    static constexpr const char* Name = "CompoThenHelper_";
    static constexpr const char* ToDeleteEvent = "CompoThenHelper_ToDeleteEvent_";

    // The first label stays.
    static CompoThenHelper* GetOrCreateFrom(engine::Node* node, const std::string& label);

    // Called in every frame in which the node is updated, until its key is removed. A new event replaces the
    // one under the same key.
    void addPerFrameEvent(const std::string& key, const std::function<void()>& event, bool callNow);
    void removePerFrameEvent(const std::string& key);  // at the end of the next frame's calls
    void update(float seconds) override;

    // Hears `count` times that the node is destroyed.
    engine::CustomListener* addDeleteListener(engine::CustomListener::Callback callback, int priority,
                                              int count);
    void removeListener(engine::CustomListener* listener);

    // The name without the component's own in front.
    static void DispatchEvent(const std::string& name, void* data);
    void dispatchEventInstant(const std::string& name, bool instant);

    void onRemove() override;

private:
    std::string getDeleteEvent() const;
    void run();
    void dispatchDeleteEvent();

    std::string label;
    std::map<std::string, engine::Handler<void()>> perFrameEvents;
    std::set<std::string> removedPerFrameEvents;
    std::map<engine::CustomListener*, int> deleteListeners;  // with the calls that are left
};
