#include "engine/time/Scheduler.h"

#include <cmath>
#include <limits>
#include <mutex>
#include <unordered_map>
#include <vector>

#include "engine/time/PassList.h"

namespace engine {
namespace {

// A timer is due when fewer than this many seconds of its wait are left, because frame times such as 1/60 s
// do not add up exactly.
constexpr double tolerance = 0.00001;

struct Entry : PassEntry {
    Scheduler::Callback callback;
    Ref* kept = nullptr;
};

// The value of `Timer::missing` for timers that are called in every pass without end.
constexpr double everyPass = -std::numeric_limits<double>::infinity();

struct Plan {
    const void* target;
    std::string key;
    float wait;  // seconds to wait for the next call: first the delay, if any, then the interval
    float interval;
    unsigned callsLeft;  // calls still to come; stays `forever` for a timer without end

    // Returns the seconds until the next call. Returns `everyPass` for a timer that is called once in every
    // pass, for ever.
    double getMissing() const { return wait == 0 && callsLeft == Scheduler::forever ? everyPass : wait; }
};

// The part of a timer that every pass reads. It fits into one cache line, at least where a std::function has
// 32 bytes. `plan` holds the rest, which is needed only when the timer's function is called.
struct alignas(64) Timer : Entry {
    double missing = 0;  // seconds until the next call, or `everyPass`
    std::unique_ptr<Plan> plan;
};

// Who has asked for a target's per-frame update: scheduleUpdate, or a timer for its method `update`. The
// update runs once a pass while at least one of these requests stands.
enum Request : unsigned { ByUpdate = 1, ByMethod = 2 };

struct Update : Entry {
    int priority = 0;
    unsigned requests = 0;
};

struct Entries {
    std::unordered_map<std::string, Timer*> timers;
    Update* update = nullptr;

    bool empty() const { return timers.empty() && !update; }
    template <class Visit>
    void each(Visit visit) const {
        if (update) visit(*update);
        for (const auto& [key, timer] : timers) visit(*timer);
    }
};

// Returns the seconds, or 0 when they are below 0 or NaN.
float waitOf(float seconds) {
    return seconds > 0 ? seconds : 0;
}

}  // namespace

struct Scheduler::Data {
    PassList<Timer> timers;
    PassList<Update> updates;
    bool updatesSorted = true;
    std::unordered_map<const void*, Entries> byTarget;
    float timeScale = 1;

    std::mutex postedLock;
    std::vector<std::function<void()>> posted;

    Update* findUpdate(const void* target) const {
        const auto found = byTarget.find(target);
        return found == byTarget.end() ? nullptr : found->second.update;
    }
    Timer* findTimer(const void* target, const std::string& key) const {
        const auto found = byTarget.find(target);
        if (found == byTarget.end()) return nullptr;
        const auto timer = found->second.timers.find(key);
        return timer == found->second.timers.end() ? nullptr : timer->second;
    }

    void remove(Timer* timer) {
        const auto found = byTarget.find(timer->plan->target);
        found->second.timers.erase(timer->plan->key);
        if (found->second.empty()) byTarget.erase(found);
        timers.remove(timer);
    }
    void withdraw(const void* target, Request request) {
        Update* update = findUpdate(target);
        if (!update) return;
        update->requests &= ~request;
        if (update->requests) return;
        const auto found = byTarget.find(target);
        found->second.update = nullptr;
        if (found->second.empty()) byTarget.erase(found);
        updates.remove(update);
    }
    void request(Callback callback, const void* target, Ref* kept, Request request, bool paused) {
        Entries& entries = byTarget[target];
        if (!entries.update) {
            entries.update = updates.add();
            entries.update->callback = std::move(callback);
            entries.update->kept = kept;
            updatesSorted = false;
        }
        entries.update->requests |= request;
        entries.update->pause(paused);
    }

    void runPosted();
    void ring(Timer& timer, float passTime);
};

Scheduler::Scheduler() : data_(std::make_unique<Data>()) {}
Scheduler::~Scheduler() = default;

void Scheduler::schedule(Callback callback, Target target, float interval, unsigned repeat, float delay,
                         bool paused, const std::string& key) {
    add(std::move(callback), target, nullptr, interval, repeat, delay, paused, key);
}

void Scheduler::schedule(Callback callback, Target target, float interval, bool paused,
                         const std::string& key) {
    add(std::move(callback), target, nullptr, interval, forever, 0, paused, key);
}

void Scheduler::add(Callback callback, Target target, Ref* kept, float interval, unsigned repeat, float delay,
                    bool paused, const std::string& key) {
    if (!callback) callback = [](float) {};
    unschedule(key, target);
    interval = waitOf(interval);
    delay = waitOf(delay);
    if (key == nodeUpdateKey() && interval == 0 && delay == 0 && repeat >= forever) {
        data_->request(std::move(callback), target.address(), kept, ByMethod, paused);
        return;
    }
    const float wait = delay > 0 ? delay : interval;
    const unsigned calls = repeat >= forever ? forever : repeat + 1;
    Timer* timer = data_->timers.add();
    timer->callback = std::move(callback);
    timer->kept = kept;
    timer->paused = paused;
    timer->plan = std::make_unique<Plan>(Plan{target.address(), key, wait, interval, calls});
    timer->missing = timer->plan->getMissing();
    data_->byTarget[target.address()].timers[key] = timer;
}

void Scheduler::addUpdate(Callback callback, Target target, Ref* kept, int priority, bool paused) {
    data_->request(std::move(callback), target.address(), kept, ByUpdate, paused);
    Update* update = data_->findUpdate(target.address());
    if (update->priority == priority) return;
    update->priority = priority;
    data_->updatesSorted = false;
}

void Scheduler::unschedule(const std::string& key, Target target) {
    if (Timer* timer = data_->findTimer(target.address(), key)) {
        data_->remove(timer);
    } else if (key == nodeUpdateKey()) {
        data_->withdraw(target.address(), ByMethod);
    }
}

void Scheduler::unscheduleUpdate(Target target) {
    data_->withdraw(target.address(), ByUpdate);
}

void Scheduler::unscheduleAll(Target target) {
    const auto found = data_->byTarget.find(target.address());
    if (found == data_->byTarget.end()) return;
    const Entries entries = std::move(found->second);
    data_->byTarget.erase(found);
    if (entries.update) data_->updates.remove(entries.update);
    for (const auto& [key, timer] : entries.timers) data_->timers.remove(timer);
}

bool Scheduler::isScheduled(const std::string& key, Target target) const {
    if (data_->findTimer(target.address(), key)) return true;
    const Update* update = key == nodeUpdateKey() ? data_->findUpdate(target.address()) : nullptr;
    return update && (update->requests & ByMethod);
}

void Scheduler::pauseTarget(Target target) {
    const auto found = data_->byTarget.find(target.address());
    if (found != data_->byTarget.end()) found->second.each([](Entry& entry) { entry.pause(true); });
}

void Scheduler::resumeTarget(Target target) {
    const auto found = data_->byTarget.find(target.address());
    if (found != data_->byTarget.end()) found->second.each([](Entry& entry) { entry.pause(false); });
}

bool Scheduler::isTargetPaused(Target target) const {
    const auto found = data_->byTarget.find(target.address());
    if (found == data_->byTarget.end()) return false;
    bool paused = true;
    found->second.each([&](const Entry& entry) { paused = paused && entry.paused; });
    return paused;
}

void Scheduler::setTimeScale(float scale) {
    data_->timeScale = scale;
}

float Scheduler::getTimeScale() const {
    return data_->timeScale;
}

void Scheduler::runOnMainThread(std::function<void()> function) {
    if (!function) return;
    std::lock_guard guard(data_->postedLock);
    data_->posted.push_back(std::move(function));
}

void Scheduler::Data::runPosted() {
    std::vector<std::function<void()>> functions;
    {
        std::lock_guard guard(postedLock);
        functions.swap(posted);
    }
    for (auto& function : functions) {
        function();
        function = nullptr;
    }
}

void Scheduler::update(float seconds) {
    Data& data = *data_;
    if (!data.updatesSorted && !data.updates.isWalked()) {
        data.updates.stableSort([](const Update& a, const Update& b) { return a.priority < b.priority; });
        data.updatesSorted = true;
    }
    PassList<Update>::Walk updates(data.updates);
    PassList<Timer>::Walk timers(data.timers);
    data.runPosted();

    const float passTime = seconds * waitOf(data.timeScale);
    KeepAlive kept;
    updates.each([&](Update& update) {
        kept.begin(update.kept);
        update.callback(update.timeOf(passTime));
        kept.end();
    });
    timers.each([&](Timer& timer) {
        const float time = timer.timeOf(passTime);
        timer.missing -= time;
        if (timer.missing >= tolerance) return;
        kept.begin(timer.kept);
        timer.missing == everyPass ? timer.callback(time) : data.ring(timer, time);
        kept.end();
    });
}

// Calls the timer's function and begins the next wait. A call that comes late makes the next wait shorter.
// But whole missed intervals are dropped, so that no burst of calls follows when the game has stood still.
void Scheduler::Data::ring(Timer& timer, float passTime) {
    Plan& plan = *timer.plan;
    const float given = plan.wait > 0 ? plan.wait : passTime;
    double surplus = 0;
    if (plan.interval > 0) {
        surplus = -timer.missing;
        if (surplus >= plan.interval - tolerance)
            surplus -= plan.interval * std::floor((surplus + tolerance) / plan.interval);
    }
    plan.wait = plan.interval;
    // The timer is removed before its last call, so that the function may start a new timer with the same
    // key.
    if (plan.callsLeft != forever && --plan.callsLeft == 0) remove(&timer);
    timer.missing = plan.getMissing() - surplus;
    timer.callback(given);
}

}  // namespace engine
