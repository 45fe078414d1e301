/*
 * Records logins through LocalEventLogDB while the clock jumps between days, and checks where the
 * count stops growing: 90 days after the first login and at 2000 rows.
 */
#include "sdk/tracking/LocalEventLogDB.h"

#include "sdk/tracking/TrackingTest.h"

using db::LocalEventLogDB;

TEST_F(TrackingTest, LogsWhenThePlayerComesUntilTheLogIsFull) {
    SQLiteManager& database = *SQLiteManager::getInstance();
    LocalEventLogDB();
    database.deleteData("DELETE FROM event_log;");
    const auto login = [&](int day) {
        clock.now = noon + (day - 1) * secondsADay;
        LocalEventLogDB().recordEventLog(db::LOG_EVENT_GT_LOGIN);
        return LocalEventLogDB().countGTLogin(noon + 100 * secondsADay);
    };
    EXPECT_EQ(login(1), 1);
    EXPECT_EQ(login(90), 2);
    EXPECT_EQ(login(91), 2);
    EXPECT_EQ(LocalEventLogDB().countGTLogin(noon), 1);
    EXPECT_EQ(LocalEventLogDB().countGTLogin(noon - 1), 0);

    // With the two logins these rows make 1999, so one more login fits and the one after it is not
    // counted.
    database.insertData(
        "WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 1997) "
        "INSERT INTO event_log (time_stamp, type) SELECT 1, 7 FROM n;");
    EXPECT_EQ(login(2), 3);
    EXPECT_EQ(login(2), 3);
    database.deleteData("DELETE FROM event_log;");
}
