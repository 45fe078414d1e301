#pragma once
// A short log of the times at which the player came to the game. It is kept in the database.

namespace db {

enum LOG_EVENT_TYPE : int { LOG_EVENT_GT_LOGIN = 101 };

// Logs events in the database, each with its time. Takes no events in a run that begins after the player's
// 90th day, or when the log already has 2000 events. Main thread only.
class LocalEventLogDB {
public:
    static LocalEventLogDB* getInstance();

    // Finds out whether the log is full. Later this is not checked again.
    LocalEventLogDB();

    void recordEventLog(LOG_EVENT_TYPE type) const;
    // Returns how often the player came to the game up to this time, in seconds since 1970.
    int countGTLogin(int until) const;

private:
    void _checkIsFull();

    bool isFull = false;
};

}  // namespace db
