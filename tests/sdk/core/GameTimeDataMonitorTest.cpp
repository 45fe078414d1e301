/*
 * Checks how play time, login days and sessions are counted, stored and picked up again by the
 * next run. Time comes from a set clock and from scheduler ticks, and both have to move together.
 * The numbers are kept on two calendars, one of which turns at midnight UTC and stores its values
 * under keys ending in _UTC. Tests put texts into the store before they build a monitor, since it
 * reads them when it starts.
 */
#include "sdk/core/GameTimeDataMonitor.h"

#include "SetClock.h"
#include "engine/files/UserStore.h"
#include "platform/jni/JavaTest.h"
#include "sdk/core/KestroFile.h"

// Each monitor plays one run of the program. The first launch was at 18:00 UTC on a day.
class GameTimeDataMonitorTest : public JavaTest {
protected:
    static constexpr int day = 86400, hour = 3600;
    // At 18:00 UTC midnight is 6 hours away, so the two calendars change days at different
    // moments.
    static constexpr int firstLaunch = 19676 * day + 18 * hour;

    GameTimeDataMonitorTest() {
        KestroFile::getInstance()->setFirstLaunchSec(firstLaunch);
        KestroFile::getInstance()->setFirstLaunchMin(firstLaunch / 60);
        for (const char* key :
             {"GameLoginAndPlayTimeVector", "GameLoginAndPlayTimeVector_UTC", "GameLoginAndSessionNum",
              "GameDataTimeMonitorTodayPlayTime", "GameDataTimeMonitorTodayPlayTime_UTC", "GDTM_LastLoginSec",
              "GDTM_LastGameTime", "GDTM_CurrentSessionStartTime"}) {
            // The store outlives a test, and a monitor would take leftover values for those of an
            // earlier run.
            store.remove(key);
        }
    }

    // Plays in steps of 5 seconds, so the length should be a multiple of 5: 7 would play 10. The
    // clock moves before each tick, so the monitor sees the time at the end of the step.
    void play(int seconds) {
        engine::Scheduler& scheduler = *engine::Director::getInstance()->getScheduler();
        scheduler.update(0);  // a new timer counts from here
        for (int i = 0; i < seconds; i += 5) {
            clock.now += 5;
            scheduler.update(5);
        }
    }

    engine::UserStore& store = *engine::UserStore::getInstance();
    SetClock clock{firstLaunch};
};

TEST_F(GameTimeDataMonitorTest, StartsWithOneDayAndOneSession) {
    GameTimeDataMonitor monitor;
    EXPECT_EQ(store.getText("GameLoginAndPlayTimeVector"), "[0]");
    EXPECT_EQ(monitor.getTotalLoginDays(false), 1);
    EXPECT_EQ(monitor.getTotalLoginDays(true), 1);
    EXPECT_EQ(monitor.getRankPercentForLastDay(false), 100);
    EXPECT_EQ(monitor.getCurrentSessionId(), "0_1");
    EXPECT_EQ(monitor.getCurrentSessionStartTime(), firstLaunch);
    // No earlier login is stored, so the answer lies far before the first launch instead of being
    // 0.
    EXPECT_LT(monitor.getLastLoginDay(true), -1000);
    monitor.onApplicationPause();
    EXPECT_EQ(store.getText("GameLoginAndSessionNum"), "[1]");
}

TEST_F(GameTimeDataMonitorTest, CountsPlayTimeOnBothCalendars) {
    GameTimeDataMonitor monitor;
    play(100);
    EXPECT_EQ(monitor.getPlayTimeInDaySec(0, false), 100);
    EXPECT_EQ(monitor.getTodayPlayTimeSecUTC(), 100);
    // The getters already count the 100 seconds, but the stored list does not have them yet.
    EXPECT_EQ(store.getText("GameLoginAndPlayTimeVector"), "[0]");

    // The first tick ends at midnight and still belongs to the old UTC day, 100 + 5 = 105. The
    // other 45 seconds go to the new one, while the other calendar has all 150 on day 0.
    clock.now = firstLaunch + 6 * hour - 5;  // midnight in 5 seconds
    play(50);
    EXPECT_EQ(monitor.getPlayTimeInDaySec(0, false), 150);
    EXPECT_EQ(monitor.getPlayTimeInDaySec(0, true), 105);
    EXPECT_EQ(monitor.getTodayPlayTimeSecUTC(), 45);
    EXPECT_EQ(monitor.getTotalLoginDays(true), 2);
    EXPECT_EQ(monitor.getTotalSessionCount(), 1);

    clock.now = firstLaunch + 3 * day;  // awake for days without a frame
    play(20);
    monitor.onLeverStartOrEnd();
    // The first tick after the gap goes to the day that was still open, 150 + 5 here and 45 + 5 on
    // the UTC calendar. The other three ticks make 15 on day 3, and the days between are filled
    // with 0.
    EXPECT_EQ(store.getText("GameLoginAndPlayTimeVector"), "[155, 0, 0, 15]");
    EXPECT_EQ(store.getText("GameLoginAndPlayTimeVector_UTC"), "[105, 50, 0, 15]");
    EXPECT_EQ(monitor.getTodayIndex(), 3);
    EXPECT_EQ(monitor.getCurrentSessionId(), "3_1");
    EXPECT_EQ(monitor.getIntervalDayForLastSession(), 3);
}

TEST_F(GameTimeDataMonitorTest, ADayBeginsWithoutATick) {
    GameTimeDataMonitor monitor;
    play(700);
    clock.now += day;
    // No tick has run since the clock moved, so the getter itself has to notice the new day.
    EXPECT_EQ(monitor.getTodayIndex(), 1);
    EXPECT_EQ(monitor.getTodayPlayTimeSecUTC(), 0);
    EXPECT_EQ(monitor.getTotalLoginDays(true), 2);
}

TEST_F(GameTimeDataMonitorTest, AKilledRunLosesNothing) {
    // The run of day 1 is killed, and the game comes back on the same or on a later day.
    for (const int gap : {0, 2 * day}) {
        for (const std::string calendar : {"", "_UTC"}) {
            store.setText("GameLoginAndPlayTimeVector" + calendar, "[200, 10]");
            // This counter holds the whole day and not an addition, so day 1 ends up with 300 and
            // not with 10 + 300.
            store.setInt("GameDataTimeMonitorTodayPlayTime" + calendar, 300);
        }
        // Tells which day the counter belongs to. With a gap of two days the 300 seconds must
        // still go to day 1 and not to the day of the new start.
        store.setInt("GDTM_LastGameTime", firstLaunch + day + 500);
        clock.now = firstLaunch + day + 600 + gap;
        const GameTimeDataMonitor monitor;
        EXPECT_EQ(monitor.getPlayTimeInDaySec(0, false), 200);
        EXPECT_EQ(monitor.getPlayTimeInDaySec(1, false), 300);
        EXPECT_EQ(monitor.getPlayTimeInDaySec(1, true), 300);
        EXPECT_EQ(store.getInt("GameDataTimeMonitorTodayPlayTime", -1), 0);
    }
    // Nothing tells the day: the last one with play.
    store.remove("GDTM_LastGameTime");
    // The clock stands on day 3, so its 50 seconds are today's. The last earlier day with play is
    // day 0, whose 200 becomes 300.
    store.setText("GameLoginAndPlayTimeVector", "[200, 0, 0, 50]");
    store.setInt("GameDataTimeMonitorTodayPlayTime", 300);
    EXPECT_EQ(GameTimeDataMonitor().getPlayTimeInDaySec(0, false), 300);
}

TEST_F(GameTimeDataMonitorTest, GoesOnWithDamagedNumbers) {
    // 3000000000 does not fit into an int. Play time is held to the 86400 seconds of a day, also
    // after 5 more are played, and each day's session count is held to the same number, which
    // makes 2 * day in total.
    store.setText("GameLoginAndPlayTimeVector", "[3000000000, 3000000000]");
    store.setText("GameLoginAndSessionNum", "[3000000000, 3000000000]");
    store.setInt("GDTM_LastGameTime", INT_MIN);
    clock.now = firstLaunch + day;
    GameTimeDataMonitor monitor;
    play(5);
    EXPECT_EQ(monitor.getPlayTimeInDaySec(1, false), day);
    EXPECT_EQ(monitor.getTotalSessionCount(), 2 * day);
}

TEST_F(GameTimeDataMonitorTest, AnHourWithoutPlayEndsASession) {
    { GameTimeDataMonitor().onApplicationPause(); }
    // A pause of exactly 3600 seconds still continues the session. One second more starts the
    // next.
    clock.now += hour;
    {
        GameTimeDataMonitor monitor;
        EXPECT_EQ(monitor.getTodaySessionCount(), 1);
        EXPECT_EQ(monitor.getCurrentSessionStartTime(), firstLaunch);
        clock.now += 1;
        monitor.onApplicationResume();
        EXPECT_EQ(monitor.getTodaySessionCount(), 2);
        EXPECT_EQ(monitor.getCurrentSessionStartTime(), firstLaunch + hour + 1);
    }
    EXPECT_EQ(GameTimeDataMonitor().getLastLoginDay(true), 0);

    clock.now -= 1800;  // it was ahead
    // The stored start lies 1800 seconds in the future now, so the session starts anew at the
    // current time.
    EXPECT_EQ(GameTimeDataMonitor().getCurrentSessionStartTime(), clock.now);
}

TEST_F(GameTimeDataMonitorTest, AnswersQuestionsAboutDays) {
    store.setText("GameLoginAndPlayTimeVector", "[600, 0, 5, 900, 1200, 601, 0]");
    // A list that cannot be read must not stop the monitor. The UTC calendar goes on without play
    // on earlier days.
    store.setText("GameLoginAndPlayTimeVector_UTC", "damaged");
    clock.now = firstLaunch + 6 * day;
    const GameTimeDataMonitor monitor;
    // Five days have play, and today, day 6, counts although it has none yet.
    EXPECT_EQ(monitor.getTotalLoginDays(false), 6);
    EXPECT_EQ(monitor.getActiveLoginDays(false), 4);
    // Over 10 minutes means more than 600 seconds: 900, 1200 and 601 count, 600 does not.
    EXPECT_EQ(monitor.getDaysOverMinutes(10, false), 3);
    EXPECT_DOUBLE_EQ(monitor.getRankPercentForLastDay(false), 200.0 / 3);
    EXPECT_EQ(monitor.getTheDayAndTimeBeforeToday(), std::pair(5, 601));
    // With no earlier play to report, the answer is today's index and 0.
    EXPECT_EQ(monitor.getTheDayAndTimeBeforeTodayUTC(), std::pair(6, 0));
    EXPECT_TRUE(monitor.isLoginDay(0));
    EXPECT_FALSE(monitor.isLoginDay(7));
    EXPECT_FALSE(monitor.isLoginDayUTC(-1));
    EXPECT_EQ(monitor.getPlayTimeInDaySec(7, true), -1);

    const struct {
        // From 0 to 6, five days have play, the longest run is days 2 to 5, and the longest run
        // over 10 minutes is days 3 to 5. A range that ends before it starts gives 0, and one that
        // leaves days 0 to 6 gives -1.
        int first, last, days, run, longRun;
    } cases[] = {{0, 6, 5, 4, 3}, {1, 2, 1, 1, 0}, {3, 2, 0, 0, 0}, {-1, 2, -1, -1, -1}, {0, 7, -1, -1, -1}};
    for (const auto& test : cases) {
        EXPECT_EQ(monitor.loginDaysBetween(test.first, test.last, false), test.days) << test.first;
        EXPECT_EQ(monitor.continuousLoginDayBetween(test.first, test.last), test.run) << test.first;
        EXPECT_EQ(monitor.continuousLoginDayOverTimeBetween(test.first, test.last, 10), test.longRun);
    }
}
