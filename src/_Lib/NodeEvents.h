#pragma once
// The base of components that call functions in every frame and tell others when their node ends.

#include <functional>
#include <map>
#include <set>
#include <string>

#include "engine/base/Handler.h"
#include "engine/events/Listeners.h"
#include "engine/scene/Component.h"

class NodeEvents : public engine::Component {
public:
    // ---- Calls in every frame.

    // Calls `event` in every frame in which the node is updated, until its key is removed. Replaces the event
    // that has the same key. With `callNow` also calls it at once.
    void addPerFrameEvent(const std::string& key, engine::Handler<void()> event, bool callNow = false);
    // Removes an event, but only after its next call, or after the present one. It is removed even if its key
    // is added again before that.
    void removePerFrameEvent(const std::string& key);
    // Starts the calls. Only needed after a clean-up of the node, which ends them.
    void run();
    void update(float seconds) override;

    // ---- The end of the node.

    // Adds a listener that is called when the node ends. It is removed after `count` calls.
    engine::CustomListener* addDeleteListener(engine::CustomListener::Callback callback, int priority,
                                              int count);
    void removeListener(engine::EventListener* listener);  // does nothing if it is removed already
    void dispatchDeleteEvent();                            // calls the listeners if `ownerEnds` returns true

    void onRemove() override;

protected:
    // Returns whether the node counts as ending. Only then are the listeners called.
    virtual bool ownerEnds() const = 0;
    // Returns the name of the event for the node's end, without the node's address, which is added to it.
    virtual std::string getDeleteEventStem() const = 0;

    void keepLabel(const std::string& text);  // does nothing if there is a label already

    std::map<std::string, engine::Handler<void()>> perFrameEvents;
    std::string getRunningMark() const;  // returns the key of a timer that runs as long as the calls

private:
    std::string getDeleteEvent() const;

    std::string label;
    std::set<std::string> removedPerFrameEvents;
    // The listeners for the node's end, each with the number of calls after which it is removed.
    std::map<engine::RefPtr<engine::EventListener>, int, std::less<>> deleteListeners;
};
