#pragma once
// A short log of events in the database: when the player came.

namespace db {

enum LOG_EVENT_TYPE : int { LOG_EVENT_GT_LOGIN = 101 };

// On the main thread. The log takes nothing more from the 91st day on, or with 2000 events in it.
class LocalEventLogDB {
public:
    static LocalEventLogDB* getInstance();

    // An object finds out once whether the log is full.
    LocalEventLogDB();

    void recordEventLog(LOG_EVENT_TYPE type) const;
    int countGTLogin(int until) const;  // seconds since 1970, included

private:
    void _checkIsFull();

    bool isFull = false;
};

}  // namespace db
