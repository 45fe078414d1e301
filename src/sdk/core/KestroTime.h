#pragma once

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <cstdint>
#include <ctime>
#include <mutex>

struct KestroTimeInfo {
    int64_t timestamp = 0;  // seconds since 1970
    std::tm utcTime{};
    std::tm localTime{};
    int64_t deviceTimestamp = 0;
    bool isSynced = false;  // whether the time server has answered in this run
    // Whether `timestamp` differs from the device's time, because the device's clock is wrong by more than 3
    // seconds.
    bool isCorrected = false;
    int64_t calibratedTimestamp = 0;  // the same as `timestamp`
};

// The device's clock, and a second clock that is set right by a time server.
class KestroTime {
public:
    static KestroTime* getInstance();     // the first call must be on the main thread
    static int64_t getClientTimestamp();  // the device's time, uncorrected
    KestroTimeInfo getTimeInfo();

    // Asks the time server, on another thread, unless a request is already under way.
    void calibrateTime();

    // Fills in all fields but `isSynced`. `candidate` is the time according to the time server. If the
    // device's time differs from `candidate` by at most 3 seconds, the device's time is used instead.
    void updateTimeInfo(KestroTimeInfo& info, int64_t candidate) const;

private:
    KestroTime();

    void onSchedule();
    void work();

    std::mutex lock;  // guards `calibrationRequested`, `base` and `baseMoment`
    std::condition_variable wake;
    bool calibrationRequested = false;
    // The time at `baseMoment`, from the time server's last answer. Before the first answer it is the
    // device's time.
    KestroTimeInfo base;
    std::chrono::nanoseconds baseMoment;  // time since the device was started

    std::atomic<bool> busy = false;
    // Counts the calls of `onSchedule` since the time server was last asked, including the call that asked.
    // Main thread only.
    int ticks = 0;
};
