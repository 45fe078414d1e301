#include "engine/time/Scheduler.h"

#include <cmath>
#include <mutex>
#include <unordered_map>
#include <vector>

#include "engine/time/PassList.h"

namespace engine {
namespace {

// A wait is over when less than this is missing, so that float steps of 1/60 s add up as meant.
constexpr double tolerance = 0.00001;

struct Entry : PassEntry {
    Scheduler::Callback callback;
    Ref* kept = nullptr;
    const void* target = nullptr;
};

struct Timer : Entry {
    double waited = 0;
    float wait = 0;  // 0: over in every pass
    float interval = 0;
    unsigned callsLeft = 0;  // Scheduler::forever is never counted down
    std::string key;
};

// Who asked for a per-frame update. It runs once a pass while one of the requests stands.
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

// What is no number, or lies below 0, is no wait at all.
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
        const auto found = byTarget.find(timer->target);
        found->second.timers.erase(timer->key);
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
            auto update = std::make_unique<Update>();
            update->callback = std::move(callback);
            update->kept = kept;
            update->target = target;
            entries.update = updates.add(std::move(update));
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
    unschedule(key, target);
    interval = waitOf(interval);
    delay = waitOf(delay);
    if (key == nodeUpdateKey() && interval == 0 && delay == 0 && repeat >= forever) {
        data_->request(std::move(callback), target.address(), kept, ByMethod, paused);
        return;
    }
    auto timer = std::make_unique<Timer>();
    timer->callback = std::move(callback);
    timer->kept = kept;
    timer->target = target.address();
    timer->paused = paused;
    timer->wait = delay > 0 ? delay : interval;
    timer->interval = interval;
    timer->callsLeft = repeat >= forever ? forever : repeat + 1;
    timer->key = key;
    data_->byTarget[target.address()].timers[key] = data_->timers.add(std::move(timer));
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
        const float time = std::exchange(update.fresh, false) ? 0 : passTime;
        kept.hold(update.kept);
        update.callback(time);
        kept.hold(nullptr);
    });
    timers.each([&](Timer& timer) {
        const float time = std::exchange(timer.fresh, false) ? 0 : passTime;
        timer.waited += time;
        if (timer.waited < timer.wait - tolerance) return;
        kept.hold(timer.kept);
        data.ring(timer, time);
        kept.hold(nullptr);
    });
}

// Time left over counts towards the next call, but whole missed intervals are dropped: a stall brings no
// burst.
void Scheduler::Data::ring(Timer& timer, float passTime) {
    const float given = timer.wait > 0 ? timer.wait : passTime;
    timer.waited -= timer.wait;
    timer.wait = timer.interval;
    if (timer.interval == 0) {
        timer.waited = 0;
    } else if (timer.waited >= timer.interval - tolerance) {
        timer.waited -= timer.interval * std::floor((timer.waited + tolerance) / timer.interval);
    }
    // The last call finds the key free and may take it again.
    if (timer.callsLeft != forever && --timer.callsLeft == 0) remove(&timer);
    timer.callback(given);
}

}  // namespace engine
