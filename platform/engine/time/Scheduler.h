#pragma once
// Timers, per-frame updates and functions posted to the main thread.

#include <climits>
#include <functional>
#include <memory>
#include <string>
#include <type_traits>

namespace engine {

class Node;

// An entry is named by its target and its key together; scheduling under a name in use replaces the entry.
// A target is any address. It is compared, and read only to call its member function or `update`.
class Scheduler {
public:
    using Callback = std::function<void(float)>;

    static constexpr unsigned forever = UINT_MAX - 1;
    // The smallest priority open to users; the one below belongs to the action manager.
    static constexpr int firstUserPriority = INT_MIN + 1;

    Scheduler();
    ~Scheduler();

    // Calls `repeat` + 1 times: first after `delay` when that is above 0, else after one interval.
    void schedule(const Callback& callback, const void* target, float interval, unsigned repeat, float delay,
                  bool paused, const std::string& key);
    void schedule(const Callback& callback, const void* target, float interval, bool paused,
                  const std::string& key);

    template <class Base, class Target>
    void schedule(void (Base::*method)(float), Target* target, float interval, unsigned repeat, float delay,
                  bool paused) {
        schedule([target, method](float seconds) { (target->*method)(seconds); }, target, interval, repeat,
                 delay, paused, methodKey(method));
    }
    template <class Base, class Target>
    void schedule(void (Base::*method)(float), Target* target, float interval, bool paused) {
        schedule(method, target, interval, forever, 0, paused);
    }

    // Calls `target->update(seconds)` in every pass. On a scheduled target it only changes priority and
    // pause.
    template <class Target>
    void scheduleUpdate(Target* target, int priority, bool paused) {
        scheduleUpdateCall([target](float seconds) { target->update(seconds); }, target, priority, paused);
    }

    void unschedule(const std::string& key, const void* target);
    template <class Base>
    void unschedule(void (Base::*method)(float), const void* target) {
        unschedule(methodKey(method), target);
    }
    void unscheduleUpdate(const void* target);
    void unscheduleAll(const void* target);

    bool isScheduled(const std::string& key, const void* target) const;
    template <class Base>
    bool isScheduled(void (Base::*method)(float), const void* target) const {
        return isScheduled(methodKey(method), target);
    }

    void pauseTarget(const void* target);
    void resumeTarget(const void* target);
    bool isTargetPaused(const void* target) const;

    void setTimeScale(float scale);
    float getTimeScale() const;

    // From any thread. The function runs once, in order of posting, at the start of a later pass.
    void runOnMainThread(std::function<void()> function);

    // One pass: posted functions, then per-frame updates by priority, then timers in order of scheduling.
    void update(float seconds);

    // The key under which a member function's timer stands; no text key begins with its first byte.
    template <class Method>
    static std::string methodKey(Method method) {
        return std::string(1, '\0') + std::string(reinterpret_cast<const char*>(&method), sizeof method);
    }

private:
    friend class Node;
    struct Data;

    void scheduleUpdateCall(Callback update, const void* target, int priority, bool paused);

    std::unique_ptr<Data> data_;
};

}  // namespace engine
