#pragma once
// The device's clock, and a second one that a time server sets right.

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
    bool isSynced = false;     // the server has answered in this run
    bool isCorrected = false;  // `timestamp` is not the device's time, which is off by more than 3 seconds
    int64_t calibratedTimestamp = 0;  // the same as `timestamp`
};

class KestroTime {
public:
    static KestroTime* getInstance();     // first on the main thread
    static int64_t getClientTimestamp();  // the device's clock, uncorrected
    KestroTimeInfo getTimeInfo();

    // Asks the server, on a thread of its own, unless that is under way.
    void calibrateTime();

    // Fills in all but `isSynced`.
    void updateTimeInfo(KestroTimeInfo& info, int64_t candidate) const;

private:
    KestroTime();

    void onSchedule();
    void work();

    std::mutex lock;  // of the next four
    std::condition_variable wake;
    bool calibrationRequested = false;
    KestroTimeInfo base;  // as of the last answer
    std::chrono::steady_clock::time_point baseMoment;

    std::atomic<bool> busy = false;
    int ticks = 0;  // of the main thread
};
