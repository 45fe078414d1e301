#include "sdk/core/KestroTime.h"

#include <cstdlib>
#include <optional>
#include <system_error>
#include <thread>

#include "engine/base/Clock.h"
#include "engine/scene/scheduler.h"
#include "sdk/core/Servers.h"
#include "sdk/core/TimeServer.h"

namespace {

// Returns how long ago the device was started. `std::chrono::steady_clock` leaves out the time for which a
// phone has slept.
std::chrono::nanoseconds sinceBoot() {
    timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time);
    return std::chrono::seconds(time.tv_sec) + std::chrono::nanoseconds(time.tv_nsec);
}

}  // namespace

// The object is never destroyed, because its thread may still wait for the time server when the program ends.
KestroTime* KestroTime::getInstance() {
    static auto* const only = new KestroTime;
    return only;
}

KestroTime::KestroTime() : baseMoment(sinceBoot()) {
    updateTimeInfo(base, getClientTimestamp());
    try {
        std::thread([this] { work(); }).detach();
    } catch (const std::system_error&) {
        busy = true;  // stays true: without the thread, `calibrateTime` can do nothing
    }
    engine::scheduler().schedule([this](float) { onSchedule(); }, this, 100, false,
                                 "KestroTimeCalibrateTime");
}

int64_t KestroTime::getClientTimestamp() {
    return static_cast<int64_t>(engine::Clock::seconds());
}

void KestroTime::updateTimeInfo(KestroTimeInfo& info, int64_t candidate) const {
    const int64_t now = getClientTimestamp();
    info.isCorrected = std::abs(candidate - now) > 3;
    info.timestamp = info.calibratedTimestamp = info.isCorrected ? candidate : now;
    const std::time_t chosen = info.timestamp;
    gmtime_r(&chosen, &info.utcTime);
    localtime_r(&chosen, &info.localTime);
    info.deviceTimestamp = getClientTimestamp();
}

// Returns the time of the server's last answer plus the time that has passed since, measured by a clock that
// nobody can set.
KestroTimeInfo KestroTime::getTimeInfo() {
    std::unique_lock guard(lock);
    const auto passed = std::chrono::floor<std::chrono::seconds>(sinceBoot() - baseMoment);
    const int64_t estimate = base.timestamp + passed.count();
    KestroTimeInfo info;
    info.isSynced = base.isSynced;
    guard.unlock();
    updateTimeInfo(info, estimate);
    return info;
}

// Called every 100 seconds. Asks the time server at each call until it has answered, and from then on at
// every fifth call.
void KestroTime::onSchedule() {
    std::unique_lock guard(lock);
    if (base.isSynced && ticks < 5) {
        ++ticks;
        return;
    }
    guard.unlock();
    calibrateTime();
    ticks = 1;
}

void KestroTime::calibrateTime() {
    if (busy) return;
    std::lock_guard guard(lock);
    calibrationRequested = true;
    wake.notify_one();
}

void KestroTime::work() {
    std::unique_lock guard(lock);
    while (true) {
        wake.wait(guard, [this] { return calibrationRequested; });
        busy = true;
        calibrationRequested = false;
        guard.unlock();
        const std::optional<int64_t> answer = askTimeServer(Servers::current().time);
        guard.lock();
        if (answer) {
            baseMoment = sinceBoot();
            updateTimeInfo(base, *answer);
            base.isSynced = true;
        }
        busy = false;
    }
}
