#pragma once

#include <string>
#include <utility>

namespace engine {

// An event that is handed to listeners. A listener can stop it, so that the listeners after it are not
// called.
class Event {
public:
    virtual ~Event() = default;

    // Keeps the event from all listeners that have not been called yet.
    void stopPropagation() { stopped_ = true; }
    bool isStopped() const { return stopped_; }

private:
    bool stopped_ = false;
};

class CustomEvent : public Event {
public:
    CustomEvent(std::string name, void* data) : name_(std::move(name)), data_(data) {}

    const std::string& getEventName() const { return name_; }

    // The data that was given to `dispatchCustomEvent`. Valid only during the dispatch.
    void* getUserData() const { return data_; }

private:
    std::string name_;
    void* data_;
};

}  // namespace engine
