#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>

#include "engine/base/Handler.h"
#include "engine/events/Listeners.h"
#include "engine/scene/Component.h"

// The base of components that call functions in every frame and tell others when their node ends.
class NodeEvents : public engine::Component {
public:
    // ---- Calls in every frame.

    // Calls `event` in every frame in which the node is updated, until its key is removed. Replaces an older
    // event with this key. With `callNow`, also calls the new event at once.
    void addPerFrameEvent(const std::string& key, engine::Handler<void()> event, bool callNow = false);
    // Removes the event with this key. The removal takes place at the end of an `update`, so the event may
    // still be called once. If a new event gets the same key before then, the new event is removed, too.
    void removePerFrameEvent(const std::string& key);
    // Starts to call the events in every frame. `addPerFrameEvent` does this by itself. The node's `cleanup`
    // ends the calls; call `run` to start them again after that.
    void run();
    void update(float seconds) override;

    // ---- The end of the node.

    // Adds a listener that is called when the node ends. The listener is removed after `count` calls.
    engine::CustomListener* addDeleteListener(engine::CustomListener::Callback callback, int priority,
                                              int count);
    void removeListener(engine::EventListener* listener);
    void dispatchDeleteEvent();  // calls the listeners if `ownerEnds` returns true

    void onRemove() override;

protected:
    // Returns whether the node is ending. Only then does `dispatchDeleteEvent` call the listeners.
    virtual bool ownerEnds() const = 0;
    // Returns the first part of the name of the event that tells the node's end. The second part is the
    // node's address.
    virtual std::string getDeleteEventStem() const = 0;

    void keepLabel(const std::string& text);  // sets this component's label, unless it has one already

    std::map<std::string, engine::Handler<void()>> perFrameEvents;
    // Returns the key of an empty timer, by which `run` sees that the calls have already been started.
    std::string getRunningMark() const;

private:
    std::string getDeleteEvent() const;

    std::string label;
    std::set<std::string> removedPerFrameEvents;
    // The listeners for the node's end, each with the number of calls that are left until it is removed.
    std::map<engine::RefPtr<engine::EventListener>, int, std::less<>> deleteListeners;
};
