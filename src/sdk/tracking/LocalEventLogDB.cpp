/*
 * Logs events with time and type in the table `event_log`, and counts logins from it. The
 * constructor creates the table if needed and then decides whether it is full; from then on
 * `recordEventLog` drops new events, while counting still works.
 */
#include "sdk/tracking/LocalEventLogDB.h"

#include "engine/services/Log.h"
#include "sdk/core/Parts.h"
#include "sdk/core/TextFunctions.h"
#include "storage/SQLiteManager.h"

using engine::format;

namespace db {

namespace {

constexpr int lastDay = 90;
constexpr int mostEvents = 2000;

constexpr char tableStatement[] =
    "CREATE TABLE event_log (id INTEGER PRIMARY KEY AUTOINCREMENT, time_stamp INTEGER NOT NULL, "
    "type INTEGER NOT NULL, i_1 INTEGER, i_2 INTEGER, i_3 INTEGER, f_1 REAL, f_2 REAL, f_3 REAL, s_1 TEXT, "
    "s_2 TEXT, s_3 TEXT);";

}  // namespace

LocalEventLogDB* LocalEventLogDB::getInstance() {
    static LocalEventLogDB only;
    return &only;
}

LocalEventLogDB::LocalEventLogDB() {
    SQLiteManager& database = *SQLiteManager::getInstance();
    if (!database.tableIsExist("event_log")) database.createTable(tableStatement, "event_log");
    _checkIsFull();
}

// Either limit is enough: day 90 after the first launch still records, day 91 does not, and
// neither does a table with 2000 rows.
void LocalEventLogDB::_checkIsFull() {
    isFull = tool().getIntervalDayForFirstLaunch() > lastDay ||
             SQLiteManager::getInstance()->getOneLineOneInt("SELECT COUNT(*) FROM event_log") >= mostEvents;
}

void LocalEventLogDB::recordEventLog(LOG_EVENT_TYPE type) const {
    if (isFull) return;
    // The columns not named here stay NULL.
    SQLiteManager::getInstance()->insertData(
        format("INSERT INTO event_log (time_stamp, type) VALUES (%d, %d);", getTime(), type));
}

// An event at exactly `until` is counted too.
int LocalEventLogDB::countGTLogin(int until) const {
    return SQLiteManager::getInstance()->getOneLineOneInt(format(
        "SELECT count(*) FROM event_log WHERE type == %d AND time_stamp <= %d;", LOG_EVENT_GT_LOGIN, until));
}

}  // namespace db
