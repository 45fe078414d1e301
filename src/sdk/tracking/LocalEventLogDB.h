#pragma once
// A short log of events in the database: when the player came.

namespace db {

enum LOG_EVENT_TYPE : int { LOG_EVENT_GT_LOGIN = 101 };

// Main thread only. The log takes no more events from the 91st day on, or when it has 2000.
class LocalEventLogDB {
public:
    static LocalEventLogDB* getInstance();

    // Finds out whether the log is full. Later this is not checked again.
    LocalEventLogDB();

    void recordEventLog(LOG_EVENT_TYPE type) const;
    int countGTLogin(int until) const;  // `until`: seconds since 1970, included

private:
    void _checkIsFull();

    bool isFull = false;
};

}  // namespace db
