/*
 * Checks how AWEDB_TodayLogin counts the logins of a day. A return counts as another login once
 * the pause has lasted 1200 seconds, and a new day starts again at 1. Pause time and count go
 * through the store, so a second object carries on where the first one stopped.
 */
#include "sdk/ads/event/AWEDB_TodayLogin.h"

#include "sdk/tracking/TrackingTest.h"

using ad::event::AWEDB_TodayLogin;

class AWEDB_TodayLoginTest : public TrackingTest {
protected:
    AWEDB_TodayLoginTest() {
        for (const char* const name : {"lastDayIndex", "todayLoginCount", "lastPauseTime"}) {
            store.remove(std::string("awedb_tl_2313_") + name);
        }
    }

    // The count after a pause.
    static int leaveFor(AWEDB_TodayLogin& logins, SetClock& clock, int seconds) {
        logins.onPause();
        clock.now += seconds;
        logins.onResume();
        return logins.getTodayLoginCount();
    }
};

TEST_F(AWEDB_TodayLoginTest, CountsReturnsAfterTwentyMinutes) {
    {
        AWEDB_TodayLogin logins;
        logins.onInit();
        EXPECT_EQ(logins.getTodayLoginCount(), 1);
        EXPECT_EQ(leaveFor(logins, clock, 1199), 1);
        EXPECT_EQ(leaveFor(logins, clock, 1200), 2);
        // This pause is stored before the object goes, so the next one can measure the 1200
        // seconds between the runs.
        logins.onPause();
    }
    clock.now += 1200;
    AWEDB_TodayLogin nextRun;
    nextRun.onInit();
    EXPECT_EQ(nextRun.getTodayLoginCount(), 3);
    EXPECT_EQ(leaveFor(nextRun, clock, secondsADay), 1);
}

TEST_F(AWEDB_TodayLoginTest, StartsAnewWhenADayEndsInPlay) {
    engine::Scheduler& scheduler = *engine::Director::getInstance()->getScheduler();
    AWEDB_TodayLogin logins;
    logins.onInit();
    EXPECT_EQ(leaveFor(logins, clock, 2000), 2);
    scheduler.update(0);
    // The count changes a full 24 hours after noon, not at midnight, so one second before that it
    // is still 2.
    clock.now = noon + secondsADay - 1;  // past midnight
    scheduler.update(60);
    EXPECT_EQ(logins.getTodayLoginCount(), 2);
    clock.now += 1;
    scheduler.update(60);
    EXPECT_EQ(logins.getTodayLoginCount(), 1);
    EXPECT_EQ(store.getInt("awedb_tl_2313_todayLoginCount"), 1);
}

TEST_F(AWEDB_TodayLoginTest, GoesOnWithDamagedNumbers) {
    // INT_MAX logins plus one, or the clock minus INT_MIN, don't fit an int; the count must stay
    // positive all the same.
    for (const int number : {INT_MIN, INT_MAX}) {
        store.setInt("awedb_tl_2313_lastDayIndex", 0);
        store.setInt("awedb_tl_2313_todayLoginCount", INT_MAX);
        store.setInt("awedb_tl_2313_lastPauseTime", number);
        AWEDB_TodayLogin logins;
        logins.onInit();
        EXPECT_GT(leaveFor(logins, clock, 1200), 0) << number;
    }
}
