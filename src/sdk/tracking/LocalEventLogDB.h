#pragma once

namespace db {

enum LOG_EVENT_TYPE : int { LOG_EVENT_GT_LOGIN = 101 };

// Logs in the database when the player came to the game. A run of the game logs nothing if it begins more
// than 90 days after the first launch, or if the log then holds 2000 events. Main thread only.
class LocalEventLogDB {
public:
    static LocalEventLogDB* getInstance();

    // Makes the table of the log if it is missing, and decides whether this run of the game logs events.
    LocalEventLogDB();

    void recordEventLog(LOG_EVENT_TYPE type) const;
    // Returns how often the player came to the game up to this time, in seconds since 1970.
    int countGTLogin(int until) const;

private:
    void _checkIsFull();

    bool isFull = false;
};

}  // namespace db
