#pragma once
// The device's clock, and a second one that a time server sets right.

#include <atomic>
#include <condition_variable>
#include <cstdint>
#include <ctime>
#include <mutex>
#include <thread>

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
    static KestroTime* getInstance();  // first on the main thread

    int64_t getClientTimestamp() const;  // the device's clock, uncorrected
    KestroTimeInfo getTimeInfo();

    // Asks the server, on a thread of its own, unless that is under way.
    void calibrateTime();

    // Fills in all but `isSynced`.
    void updateTimeInfo(KestroTimeInfo& info, int64_t candidate) const;

private:
    KestroTime();
    ~KestroTime();

    void onSchedule();
    void work();
    void query();

    std::mutex lock;  // of all below but the thread
    std::condition_variable wake;
    bool calibrationRequested = false;
    bool running = true;
    std::atomic<bool> busy = false;
    KestroTimeInfo base;        // as of the last answer
    int64_t baseMonotonic = 0;  // nanoseconds, at that moment

    int ticks = 0;  // of the main thread
    std::thread worker;
};
