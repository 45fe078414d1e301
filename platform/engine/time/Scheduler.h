#pragma once

#include <climits>
#include <functional>
#include <memory>
#include <string>
#include <type_traits>
#include <utility>

#include "engine/base/Ref.h"

namespace engine {

class Node;

// Calls functions after a time, at intervals or in every pass, and those that are posted to the main thread.
// Each timer has a target and a key: a new timer with the same target and key replaces the old one. A target
// is the address of any object, used only to tell targets apart and to call their member functions.
class Scheduler {
public:
    using Callback = std::function<void(float)>;

    static constexpr unsigned forever = UINT_MAX - 1;
    // The smallest priority for users of the scheduler. INT_MIN itself belongs to the action manager.
    static constexpr int firstUserPriority = INT_MIN + 1;

    // The object that a timer or an update belongs to, known by its address. A node is always the same
    // target, no matter which of its base classes the pointer names.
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

    // Calls the function `repeat` + 1 times, or without end if `repeat` is `forever`. The first call comes
    // after `delay` seconds, or after one interval if `delay` is 0. An interval of 0 means every pass. The
    // function receives the length of its wait in seconds or, if it did not have to wait, the time of the
    // pass.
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

    // Calls `target->update(seconds)` in every pass, lower priorities first. If the target is already
    // scheduled, only changes its priority and whether it is paused.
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

    // Lets time pass faster or slower for timers, updates and actions: 2 is twice as fast. A scale below 0
    // counts as 0.
    void setTimeScale(float scale);
    float getTimeScale() const;

    // Calls the function once, at the start of the next pass, after all functions posted before. May be
    // called from any thread.
    void runOnMainThread(std::function<void()> function);

    // Runs one pass: first posted functions, then per-frame updates by priority, then timers in the order of
    // scheduling.
    void update(float seconds);

private:
    friend class Node;
    struct Data;

    // Adds a timer. `kept` is an object to keep alive during each call of the function, or null.
    void add(Callback callback, Target target, Ref* kept, float interval, unsigned repeat, float delay,
             bool paused, const std::string& key);
    void addUpdate(Callback callback, Target target, Ref* kept, int priority, bool paused);

    // Returns the key for the timer of a member function. It begins with a zero byte, which no text key does.
    // The function `update` has the same key for all classes of nodes, since a timer for it means the node's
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
