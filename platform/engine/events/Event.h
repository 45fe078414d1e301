#pragma once
// What listeners are handed besides the touch or key itself.

#include <string>
#include <utility>

namespace engine {

class Event {
public:
    virtual ~Event() = default;

    // Keeps the listeners behind from hearing it.
    void stopPropagation() { stopped_ = true; }
    bool isStopped() const { return stopped_; }

private:
    bool stopped_ = false;
};

class CustomEvent : public Event {
public:
    CustomEvent(std::string name, void* data) : name_(std::move(name)), data_(data) {}

    const std::string& getEventName() const { return name_; }

    // Valid during the dispatch only.
    void* getUserData() const { return data_; }

private:
    std::string name_;
    void* data_;
};

}  // namespace engine
