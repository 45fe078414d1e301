#pragma once
// Timers, per-frame updates and functions posted to the main thread.

#include <climits>
#include <functional>
#include <memory>
#include <string>
#include <type_traits>
#include <utility>

#include "engine/base/Ref.h"

namespace engine {

class Node;

// A timer is known by its target and its key together: scheduling again with the same two replaces it. A
// target is any address. It is compared with others, and read only to call its member function or `update`.
class Scheduler {
public:
    using Callback = std::function<void(float)>;

    static constexpr unsigned forever = UINT_MAX - 1;
    // The smallest priority for users of the scheduler; the one below belongs to the action manager.
    static constexpr int firstUserPriority = INT_MIN + 1;

    // The address of an object. A node has one address, whichever of its base classes the caller knows it by.
    class Target {
    public:
        template <class T>
        Target(T* object) : address_(addressOf(object)) {}
        Target(std::nullptr_t) {}
        const void* address() const { return address_; }

    private:
        template <class T>
        static const void* addressOf(const T* object) {
            if constexpr (std::is_convertible_v<const T*, const Node*>) {
                return static_cast<const Node*>(object);
            } else {
                return object;
            }
        }
        const void* address_ = nullptr;
    };

    Scheduler();
    ~Scheduler();

    // Calls the function `repeat` + 1 times: first after `delay` when that is above 0, else after one
    // interval. An interval of 0 means every pass, `forever` calls without end. The function receives the
    // delay or interval that it has waited for, or the time of the pass when that is 0.
    void schedule(Callback callback, Target target, float interval, unsigned repeat, float delay, bool paused,
                  const std::string& key);
    void schedule(Callback callback, Target target, float interval, bool paused, const std::string& key);

    template <class Base, class T>
    void schedule(void (Base::*method)(float), T* target, float interval, unsigned repeat, float delay,
                  bool paused) {
        add([target, method](float seconds) { (target->*method)(seconds); }, target, counted(target),
            interval, repeat, delay, paused, methodKey(method));
    }
    template <class Base, class T>
    void schedule(void (Base::*method)(float), T* target, float interval, bool paused) {
        schedule(method, target, interval, forever, 0, paused);
    }

    // Calls the function once, after `delay` seconds.
    void scheduleOnce(Callback callback, Target target, float delay, const std::string& key) {
        schedule(std::move(callback), target, 0, 0, delay, false, key);
    }
    template <class Base, class T>
    void scheduleOnce(void (Base::*method)(float), T* target, float delay) {
        schedule(method, target, 0, 0, delay, false);
    }

    // Calls `target->update(seconds)` in every pass, lower priorities first. For a target that is already
    // scheduled, only changes priority and pause.
    template <class T>
    void scheduleUpdate(T* target, int priority, bool paused) {
        addUpdate([target](float seconds) { target->update(seconds); }, target, counted(target), priority,
                  paused);
    }

    void unschedule(const std::string& key, Target target);
    template <class Base>
    void unschedule(void (Base::*method)(float), Target target) {
        unschedule(methodKey(method), target);
    }
    void unscheduleUpdate(Target target);
    void unscheduleAll(Target target);

    bool isScheduled(const std::string& key, Target target) const;
    template <class Base>
    bool isScheduled(void (Base::*method)(float), Target target) const {
        return isScheduled(methodKey(method), target);
    }

    // Pauses all timers and updates of a target.
    void pauseTarget(Target target);
    void resumeTarget(Target target);
    bool isTargetPaused(Target target) const;

    // Multiplies the time of timers, updates and actions; below 0 counts as 0.
    void setTimeScale(float scale);
    float getTimeScale() const;

    // Calls the function once, at the start of the next pass, after those posted before it. May be called
    // from any thread.
    void runOnMainThread(std::function<void()> function);

    // Runs one pass: first posted functions, then per-frame updates by priority, then timers in the order of
    // scheduling.
    void update(float seconds);

private:
    friend class Node;
    struct Data;

    // `kept` may be null. Otherwise it is kept alive during each call of the function.
    void add(Callback callback, Target target, Ref* kept, float interval, unsigned repeat, float delay,
             bool paused, const std::string& key);
    void addUpdate(Callback callback, Target target, Ref* kept, int priority, bool paused);

    // Returns the key of a member function's timer. It begins with a zero byte, which no text key does. The
    // `update` of a node has one key, whichever class it is named by, since scheduling it asks for the node's
    // per-frame update.
    template <class Base>
    static std::string methodKey(void (Base::*method)(float)) {
        if constexpr (std::is_convertible_v<Base*, Node*> &&
                      requires { static_cast<void (Base::*)(float)>(&Base::update); }) {
            if (method == static_cast<void (Base::*)(float)>(&Base::update)) return nodeUpdateKey();
        }
        return std::string(1, '\0') + std::string(reinterpret_cast<const char*>(&method), sizeof method);
    }
    static std::string nodeUpdateKey() { return std::string(1, '\0'); }

    template <class T>
    static Ref* counted(T* target) {
        if constexpr (std::is_convertible_v<T*, Ref*>) {
            return target;
        } else {
            return nullptr;
        }
    }

    std::unique_ptr<Data> data_;
};

}  // namespace engine
