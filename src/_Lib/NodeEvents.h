#pragma once
// Calls in every frame, and news of the node's end, for components that offer both.

#include <functional>
#include <map>
#include <set>
#include <string>

#include "engine/base/Handler.h"
#include "engine/events/Listeners.h"
#include "engine/scene/Component.h"

class NodeEvents : public engine::Component {
public:
    // ---- Calls in every frame in which the node is updated, until their key is removed. A new one replaces
    // the one under the same key.
    void addPerFrameEvent(const std::string& key, engine::Handler<void()> event, bool callNow = false);
    // At the end of the next frame's calls, even if the key is added again before that.
    void removePerFrameEvent(const std::string& key);
    void run();  // also after a clean-up of the node has ended them
    void update(float seconds) override;

    // ---- The end of the node. The listener is gone after `count` such events.
    engine::CustomListener* addDeleteListener(engine::CustomListener::Callback callback, int priority,
                                              int count);
    void removeListener(engine::EventListener* listener);  // which may be gone already
    void dispatchDeleteEvent();

    void onRemove() override;

protected:
    // Whether a component that leaves its node, or is asked to tell, has an end to tell of.
    virtual bool ownerEnds() const = 0;
    virtual std::string getDeleteEventStem() const = 0;  // the node's address follows

    void keepLabel(const std::string& text);  // the first one stays

    std::map<std::string, engine::Handler<void()>> perFrameEvents;
    std::string getRunningMark() const;  // the key of a timer that runs as long as the calls do

private:
    std::string getDeleteEvent() const;

    std::string label;
    std::set<std::string> removedPerFrameEvents;
    std::map<engine::RefPtr<engine::EventListener>, int, std::less<>> deleteListeners;  // with the calls left
};
