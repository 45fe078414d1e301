#pragma once

#include <deque>
#include <string>

namespace ad::event {

// Holds the events for Facebook until they are sent, one by one, also across runs. Main thread only.
class FacebookQueue {
public:
    struct Event {
        int index = 0;  // number of the event, or `customEvent` for an event with a name
        float value = 0;
        std::string name = " ";
    };
    static constexpr int customEvent = 999;

    void read();  // replaces the queue by the stored one
    void add(Event event);
    void sendFirst();

private:
    void save() const;

    std::deque<Event> events;
};

}  // namespace ad::event
