/*
 * Tests how KestroRetained counts logins and seconds of use by day and tells the server on which
 * days the player came back. The tests move the clock between pauses and resumes, run frames until
 * the test server has been asked and has answered, and then look at the query, the getters or the
 * values saved on the phone. Three requests play a part: act=303 fetches the server's date,
 * act=304 carries the days of return, and act=305 tells of the last day of play. The object is a
 * singleton, so the fixture initialises it anew for each test.
 */
#include "sdk/tracking/KestroRetained.h"

#include "engine/events/EventDispatcher.h"
#include "json11/parseOrNull.h"
#include "sdk/bridge/KestroPlatform.h"
#include "sdk/tracking/TrackingTest.h"
#include "storage/UrlEncodeHelper.h"

using json11::Json;

class KestroRetainedTest : public TrackingTest {
protected:
    KestroRetainedTest() {
        Servers::current().retention = host();
        // With a server date already saved, the tests can go straight to the reports;
        // AsksForTheServersClockFirst sets it back to 0 to see it fetched.
        java.setLongForKey("ReturnServerLoginDate2", 1000);
        retained.init();
        retained.setGroup1_10(1);
    }
    // The dispatcher outlives the fixture, so listeners left on these events would still be called
    // during later tests.
    ~KestroRetainedTest() override {
        for (const char* const name :
             {"NetworkOnChange", "resetSendDay", "handSendRequest", "resetSendDayAndhandSendRequest"}) {
            events.removeCustomListeners(name);
        }
    }

    // Listeners get the address of the parameter, which is valid only until the dispatch returns.
    void tell(const char* event, std::string text = "") { events.dispatchCustomEvent(event, &text); }

    void goToDay(int day) {
        clock.now = noon + day * secondsADay;
        ServerSendController::getInstance()->resetAllOnPause();
    }

    // The values of the latest report, once there are so many.
    Json values(size_t count) {
        const std::string text = UrlEncodeHelper::url_decode(waitFor("act=304&data=", count)[count - 1]);
        const Json report = json11::parseOrNull(text.substr(1, text.rfind("]&test=1") - 1));
        EXPECT_EQ(report["p"], Json("a.b")) << text;
        return report["i"];
    }
    // isIntervalSendDayFinished() is true while a report is still due, whatever its name suggests,
    // so a confirmed report shows as false.
    bool waitForConfirmation() {
        return runFramesUntil([&] { return !retained.isIntervalSendDayFinished(); });
    }

    const KestroPlatform& java = *KestroPlatform::getInstance();
    engine::EventDispatcher& events = *engine::Director::getInstance()->getEventDispatcher();
    KestroRetained& retained = *KestroRetained::getInstance();
};

TEST_F(KestroRetainedTest, CountsLoginsAndUseByDay) {
    Servers::current().retention = "";
    EXPECT_EQ(retained.getClientLoginDay(), firstDay);
    retained.applicationOnResume();
    clock.now += 100;
    retained.applicationOnPause();
    // A break of 120 seconds still belongs to the same login; the one of 121 seconds below begins
    // a second.
    clock.now += 120;
    retained.applicationOnResume();
    EXPECT_EQ(retained.getLoginNumForDay(firstDay), 1);
    retained.applicationOnPause();
    clock.now += 121;
    retained.applicationOnResume();
    EXPECT_EQ(retained.getLoginNumForDay(firstDay), 2);
    // This stretch of use is one second short of a day. It is credited whole to the day on which
    // it ends, 19677, and not split at midnight. The stretch of exactly one day after it is not
    // counted at all.
    clock.now += secondsADay - 1;
    retained.applicationOnPause();
    EXPECT_EQ(java.getStringForKey("c2_sfd"), R"({"19676": 100, "19677": 86399})");
    retained.applicationOnResume();
    clock.now += secondsADay;
    retained.applicationOnPause();
    EXPECT_EQ(retained.getUseSecForDay(firstDay + 2), 0);
}

TEST_F(KestroRetainedTest, GoesOnWithDamagedNumbers) {
    Servers::current().retention = "";
    java.setIntForKey("ReturnFirstVersionCode", 100);
    for (const char* const key : {"ReturnClientLoginDay2", "ReturnLastLoginDay", "ReturnExitGameSec"}) {
        // A distance to INT_MIN does not fit an int: 19676 - INT_MIN is 2147503324. The 3000000000
        // below is beyond int as well. Counting for the current day must still come out above
        // zero.
        java.setLongForKey(key, INT_MIN);
    }
    java.setIntForKey("ReturnIntervalLoginDay2", INT_MIN);
    java.setStringForKey("c1_nfd", R"({"19676": 3000000000})");
    java.setStringForKey("c2_sfd", R"({"19676": 3000000000})");
    retained.init();
    retained.applicationOnResume();
    clock.now += 100;
    retained.applicationOnPause();
    EXPECT_GT(retained.getLoginNumForDay(firstDay), 0);
    EXPECT_GT(retained.getUseSecForDay(firstDay), 0);
}

TEST_F(KestroRetainedTest, ReportsOnWhichDaysThePlayerCameBack) {
    answer("platform.getDeviceName", "phone");
    file.setDeviceId("id");
    retained.setGroup1_10(6);
    retained.handSendRequest();
    Json sent = values(1);
    ASSERT_EQ(sent.array_items().size(), 76u);
    EXPECT_EQ(sent[0], Json(file.getRandomUUID()));
    EXPECT_EQ(sent[1], Json(1000));
    EXPECT_EQ(sent[2], Json(0));
    EXPECT_EQ(sent[13], Json(129));
    EXPECT_EQ(sent[14], Json("phone"));
    EXPECT_EQ(sent[20], Json("id"));
    EXPECT_EQ(sent[75], Json(6));
    EXPECT_TRUE(waitForConfirmation());
    // This day is confirmed, so nothing is sent here, and the second report is the one of day 1.
    retained.handSendRequest();

    goToDay(1);
    retained.handSendRequest();
    sent = values(2);
    // Places 2 to 11 are ten ints with one bit for each day after the first: day d sets bit d - 1.
    // Day 1 gives 1; day 3 adds 4, which makes 5.
    EXPECT_EQ(sent[2], Json(1));
    // The device's name and id stood in the first report and are left empty once that one is
    // confirmed.
    EXPECT_EQ(sent[14], Json(""));
    EXPECT_EQ(sent[20], Json(""));
    EXPECT_TRUE(waitForConfirmation());
    goToDay(3);
    // Both network events together lead to one report, and it does not have the bit of day 3 yet.
    // The request after it brings the bit.
    tell("NetworkOnChange", "0");
    tell("NetworkOnChange", "1");
    EXPECT_EQ(values(3)[2], Json(1));
    clock.now += 300;  // sooner it would be too often
    tell("handSendRequest");
    EXPECT_EQ(values(4)[2], Json(5));
    EXPECT_TRUE(waitForConfirmation());
    goToDay(400);
    retained.handSendRequest();
    // Day 400 would be bit 399, but ten ints end at bit 319. The day goes into that last bit,
    // which alone in an int reads as INT32_MIN.
    EXPECT_EQ(values(5)[11], Json(INT32_MIN));
    EXPECT_EQ(java.getStringForKey("ZUBReturnArray"), "5,0,0,0,0,0,0,0,0,-2147483648");
    EXPECT_TRUE(waitForConfirmation());

    goToDay(401);
    // A status of 0 is no confirmation. endReports() lets the answer and further tries run out
    // before the test looks whether the day is still due.
    server.answerWith([](const std::string&) { return answerOf(R"({"status": 0})"); });
    retained.handSendRequest();
    values(6);
    endReports();
    EXPECT_TRUE(retained.isIntervalSendDayFinished());  // still due
    file.setDeviceId("");
}

TEST_F(KestroRetainedTest, ReportsOnAfterAClockThatWasAhead) {
    // The clock is at day 40 first and then goes back to day 2. A confirmation for the later day
    // must not silence the earlier one, and both bits stay: bit 39 is bit 7 of the second int,
    // 128, and bit 1 of the first is 2.
    for (const int day : {40, 2}) {
        goToDay(day);
        EXPECT_TRUE(retained.isIntervalSendDayFinished());
        retained.handSendRequest();
        EXPECT_TRUE(waitForConfirmation());
    }
    EXPECT_EQ(java.getStringForKey("ZUBReturnArray"), "2,128,0,0,0,0,0,0,0,0");
}

TEST_F(KestroRetainedTest, AsksForTheServersClockFirst) {
    java.setLongForKey("ReturnServerLoginDate2", 0);
    server.answerWith([](const std::string&) { return answerOf("{}"); });
    retained.applicationOnResume();
    waitFor("act=303", 1);
    server.answerWith([](const std::string&) { return answerOf(R"({"data": 2000})"); });
    // Asks again at each try, because the date has to arrive before a report can carry it.
    EXPECT_TRUE(runFramesUntil([&] {
        retained.handSendRequest();
        return !reports("act=304").empty();
    }));
    EXPECT_EQ(values(1)[1], Json(2000));
}

TEST_F(KestroRetainedTest, ReportsTheLastDayOnTheNextOne) {
    retained.applicationOnResume();
    clock.now += 60;
    retained.applicationOnPause();
    goToDay(3);
    server.answerWith([](const std::string&) { return answerOf(R"({"status": 0})"); });
    retained.applicationOnResume();
    retained.applicationOnResume();  // after an ad, and before the server has answered
    waitFor("act=305&data=", 1);
    // After this the refusal has come in, so the next resume sends the day again.
    endReports();
    EXPECT_EQ(reports("act=305&data=").size(), 1u);
    server.answerWith([](const std::string&) { return answerOf(R"({"status": 1})"); });
    retained.applicationOnResume();
    const std::string query = waitFor("act=305&data=", 2)[1];
    // The day of sending is 19676 + 3, while the 60 seconds and the login after the server's date
    // belong to day 0, the last day of play.
    EXPECT_EQ(UrlEncodeHelper::url_decode(query), R"([{"i": [19679, 1000, 60, 1, 1], "p": "a.b"}]&test=1)");
    EXPECT_TRUE(runFramesUntil([&] { return java.getLongForKey("ReturnLastLoginDay", 0) == firstDay + 3; }));
}

TEST_F(KestroRetainedTest, ReportsADayAlthoughItEndedBeforeTheAnswerAboutTheDayBefore) {
    retained.applicationOnResume();
    goToDay(1);
    retained.applicationOnResume();
    goToDay(2);
    retained.applicationOnResume();  // no frame has run since the first report
    const std::vector<std::string> queries = waitFor("act=305&data=", 2);
    EXPECT_TRUE(UrlEncodeHelper::url_decode(queries[0]).starts_with(R"([{"i": [19677, 1000, )"))
        << queries[0];
    // The answer about day 1 was still open when day 2 came, yet this report starts from day 1:
    // 1000 + 86400 = 87400.
    EXPECT_TRUE(UrlEncodeHelper::url_decode(queries[1]).starts_with(R"([{"i": [19678, 87400, )"))
        << queries[1];
    endReports();
    EXPECT_EQ(reports("act=305&data=").size(), 2u);
    EXPECT_EQ(java.getLongForKey("ReturnLastLoginDay", 0), firstDay + 2);
}

TEST_F(KestroRetainedTest, ReportsADayAgainWhenItsRefusalComesOneDayLater) {
    server.answerWith([](const std::string& request) {
        // Refuses just the requests that name day 1, 19677, and confirms the others.
        return answerOf(request.find("19677") == request.npos ? R"({"status": 1})" : R"({"status": 0})");
    });
    for (const int day : {0, 1, 2}) {
        goToDay(day);
        retained.applicationOnResume();
    }
    const std::string query = waitFor("act=305&data=", 2)[1];
    // The refused day does not count as reported, so this starts from day 0 again, with 1000 where
    // the test above has 87400.
    EXPECT_TRUE(UrlEncodeHelper::url_decode(query).starts_with(R"([{"i": [19678, 1000, )")) << query;
    EXPECT_TRUE(runFramesUntil([&] { return java.getLongForKey("ReturnLastLoginDay", 0) == firstDay + 2; }));
}

TEST_F(KestroRetainedTest, ReportsADayOnceWithAClockTooFarAheadForItsNumbers) {
    retained.applicationOnResume();
    clock.now = 2'250'000'000;  // in the year 2041; more seconds than an int can hold
    retained.applicationOnResume();
    waitFor("act=305&data=", 1);
    // Each round moves the scheduler on by ten steps of five seconds, 150 seconds in all, in which
    // a repeated report would show.
    for (int i = 0; i < 3; ++i) endReports();
    EXPECT_EQ(reports("act=305&data=").size(), 1u);
}

TEST_F(KestroRetainedTest, IsDueAgainAfterChanges) {
    const auto isDueAfter = [&](const std::function<void()>& change) {
        // Marks today as reported, so that only the change itself can make a report due.
        java.setLongForKey("ReturnIntervalSendDay2", firstDay);
        change();
        return retained.isIntervalSendDayFinished();
    };
    EXPECT_TRUE(isDueAfter([&] { retained.setIntSpare(2, 7); }));
    EXPECT_FALSE(isDueAfter([&] { retained.setIntSpare(2, 7); }));
    // There are five places, 0 to 4. Writing to 5 changes nothing, and reading it further down
    // gives -1.
    EXPECT_FALSE(isDueAfter([&] { retained.setIntSpare(5, 7); }));
    EXPECT_TRUE(isDueAfter([&] { retained.setStringSpare(3, "a,b"); }));
    EXPECT_TRUE(isDueAfter([&] { retained.setLevelType(2); }));
    EXPECT_FALSE(isDueAfter([&] { retained.setLevelType(2); }));
    EXPECT_TRUE(isDueAfter([&] { tell("resetSendDay"); }));
    EXPECT_EQ(java.getStringForKey("ZUBIntSpare"), "0,0,7,0,0");

    retained.init();
    EXPECT_EQ(retained.getIntSpare(2), 7);
    EXPECT_EQ(retained.getIntSpare(5), -1);
    // Setting the same text again is no change, so the text came back from its saved form with the
    // comma intact.
    EXPECT_FALSE(isDueAfter([&] { retained.setStringSpare(3, "a,b"); }));
}

TEST_F(KestroRetainedTest, TakesOverDataOfEarlierVersionsOnce) {
    startPhone("");
    java.setIntForKey("ReturnFirstVersionCode", 100);
    java.setLongForKey("ReturnClientLoginDay2", firstDay - 50);
    java.setIntForKey("ReturnUseTime_19600", 30);
    java.setIntForKey("ReturnLoginDay_19600", 2);
    java.setIntForKey("ReturnUnitLoginDay2_1", 9);
    java.setIntForKey("Return_IntSpareList_4", 5);
    // In the second round the old key holds 40, but 30 must still come back, since old data are
    // taken over only once. `seconds` just names the round when a check fails.
    for (const int seconds : {30, 40}) {
        retained.init();
        EXPECT_EQ(retained.getFirstVersionCode(), 100);
        EXPECT_EQ(retained.getClientLoginDay(), firstDay - 50);
        EXPECT_EQ(retained.getUseSecForDay(19600), 30) << seconds;
        EXPECT_EQ(retained.getLoginNumForDay(19600), 2);
        EXPECT_EQ(retained.getIntSpare(4), 5);
        EXPECT_EQ(java.getStringForKey("ZUBReturnArray"), "0,9,0,0,0,0,0,0,0,0");
        java.setIntForKey("ReturnUseTime_19600", 40);
    }
}
