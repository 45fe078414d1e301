/*
 * Checks the way of an event through the remote log: queued, uploaded in a batch with a token, or
 * stored until an upload works. Most tests first get a token from the local server or go offline,
 * send events, cause a flush and then look at the uploads and at what is stored. Reading the store
 * through stored() also empties it, so each check covers what came after the one before. Uploads
 * need frames to run, and the settings and flags are static, so a test that changes a flag sets it
 * back.
 */
#include <future>
#include <regex>

#include "engine/services/Log.h"
#include "engine/services/TaskPool.h"
#include "sdk/analytics/log/LogTest.h"
#include "sdk/analytics/log/RsaText.h"
#include "sdk/analytics/log/ZubLogTokenHandle.h"
#include "sdk/core/KestroFile.h"

using zublog::ZubEventLogger;
using zublog::ZubLogTokenHandle;

class RemoteLogTest : public LogTest {
protected:
    static void send(int count, const std::string& name = "e") {
        for (int i = 0; i < count; ++i) zublog::sendEvent(name);
    }
    // Without a network a flush puts the queued events into the store, where stored() can see
    // them.
    static void goOffline() { answer("platform.isNetworkAvailable", "false"); }
    static void goOnline() { answer("platform.isNetworkAvailable", "true"); }
    static bool waitForEnd() {
        return runFramesUntil([] { return !ZubEventLogger::isFlushing; });
    }
    // Lets queued work run without any time passing for the timers.
    static void frames() {
        for (int i = 0; i < 3; ++i) engine::Director::getInstance()->getScheduler()->update(0);
    }
};

TEST_F(RemoteLogTest, IsSwitchedOnByTheSettings) {
    const struct {
        std::string type, isOpen, filter;
        bool open, filtered;
    } cases[] = {
        {"", "", "", false, false},
        {"logging_all", "", "", true, false},
        {"logging_all", "no", "", false, false},
        {"firebase_watch", "yes", "yes", true, true},
        {"misspelt", "yes", "", true, false},
    };
    // An isOpen of "no" closes a type that would be open, and "yes" opens even a misspelt one.
    // Left empty, it leaves the choice to the type.
    for (const auto& test : cases) {
        startLog(test.type, test.isOpen, test.filter);
        EXPECT_EQ(zublog::isLoggingOpen(), test.open) << test.type;
        EXPECT_EQ(zublog::isfiltered, test.filtered) << test.type;
    }
    for (const std::string& call : calls()) EXPECT_FALSE(call.starts_with("platform.showDialog")) << call;
}

TEST_F(RemoteLogTest, OpensTextsOfItsKeyOnly) {
    // The key has 1024 bits, so each piece becomes 128 bytes: 250 letters in pieces of 100 make
    // three pieces and 384 bytes.
    const std::string text(250, 'x'), secret = key().encrypt(text, 100);
    EXPECT_EQ(secret.size(), 3 * 128u);
    EXPECT_EQ(rsaDecrypt(secret, key().pem()), text);
    // 200 bytes are one whole piece and 72 bytes of the next. The result is empty and not the part
    // that could be read.
    EXPECT_EQ(rsaDecrypt(secret.substr(0, 200), key().pem()), "");
    EXPECT_EQ(rsaDecrypt(secret, "damaged"), "");
    EXPECT_EQ(rsaDecrypt("", key().pem()), "");
}

TEST_F(RemoteLogTest, AsksForATokenUntilItHasOne) {
    // This reply has a token but no times, so it is not accepted and a second request has to
    // follow.
    answerWith(answerOf(engine::base64Encode(key().encrypt(R"({"access_token": "T"})", 100))), "");
    const size_t before = requestsTo("/token").size();
    std::string told;
    engine::setLogSink([&](int, const std::string&, const std::string& line) { told = line; });
    const bool askedAgain = runFramesUntil([&] {
        EXPECT_EQ(ZubLogTokenHandle::getToken(), "");
        return requestsTo("/token").size() >= before + 2;
    });
    // The sink writes to a local variable, so it is removed before the ASSERT below can leave the
    // test.
    engine::setLogSink({});
    ASSERT_TRUE(askedAgain);
    EXPECT_NE(told.find("token_key_file"), told.npos) << told;
    const std::string time = std::to_string(static_cast<int>(clock.now));
    const std::string user = KestroFile::getInstance()->getRandomUUID();
    const std::string request = requestsTo("/token").back();
    // The validation is the MD5 of user and time between the marks from token_marks, "[", "-" and
    // "]".
    EXPECT_TRUE(request.ends_with("\r\n\r\n{\"timestamp\": \"" + time + "\", \"user_id\": \"" + user +
                                  "\", \"validation\": \"" + engine::md5Hex("[" + user + "-" + time + "]") +
                                  "\"}"))
        << request;
}

// The device's clock may be wrong.
TEST_F(RemoteLogTest, RenewsItsTokenInTime) {
    // The server's clock is two hours ahead, two hours behind, or right. The token must last
    // equally long in all three cases, so its times have to be counted from the device's own
    // clock.
    for (const int ahead : {7200, -7200, 0}) {
        getToken(ahead);
        // Renewals fail from here on, so the old token has to serve until it runs out.
        answerWith(answerOf("", "500 Oh"), "");
        const size_t before = requestsTo("/token").size();
        clock.now += 1799;
        EXPECT_EQ(ZubLogTokenHandle::getToken(), "T");
        clock.now += 1;
        // Half of the hour is over after 1799 + 1 seconds. This call starts the renewal but still
        // gives the old token, and the next one must not ask a second time.
        EXPECT_EQ(ZubLogTokenHandle::getToken(), "T");
        EXPECT_EQ(ZubLogTokenHandle::getToken(), "T");
        ASSERT_TRUE(runFramesUntil([&] { return requestsTo("/token").size() > before; }));
        EXPECT_EQ(requestsTo("/token").size(), before + 1);
        // Now 3601 seconds have passed, one more than the 3600 for which the token is valid.
        clock.now += 1801;
        EXPECT_EQ(ZubLogTokenHandle::getToken(), "");
    }
}

TEST_F(RemoteLogTest, ReplacesATokenThatIsRefused) {
    getToken();
    // The token is still fresh by its times, so only the 401 can lead to the request that brings
    // the new one.
    answerWith(tokenReply("new"), answerOf("", "401 Unauthorized"));
    send(1);
    ZubEventLogger::getInstance()->forcedFlush();
    EXPECT_TRUE(runFramesUntil([] { return ZubLogTokenHandle::getToken() == "new"; }));
}

TEST_F(RemoteLogTest, UploadsTwentyEventsAtOnce) {
    getToken();
    // Holds back the server's answers, so that the first upload is still under way when "later" is
    // sent. If an ASSERT leaves the test early, the promise's destructor ends the wait.
    std::promise<void> more;
    const std::shared_future<void> isMore = more.get_future().share();
    server.answerWith([isMore](const std::string&) {
        isMore.wait();
        return answerOf("{}");
    });
    // The stored count of uploads goes up by one, so this upload is told as number 8.
    logStore().setInt32("zub_google_send_count", 7);
    send(19);
    frames();
    EXPECT_FALSE(ZubEventLogger::isFlushing);
    // The twentieth event starts the upload without a forced flush. Its type is not one that is
    // flushed at once.
    zublog::sendFirebaseEvent("last", zubAnalytics::ANA_kLevelStart,
                              {{"insertId", "i"}, {"timestamp", "t"}, {"a", 1}});
    ASSERT_TRUE(runFramesUntil([&] { return !uploads().empty(); }));
    send(1, "later");
    frames();
    more.set_value();
    ASSERT_TRUE(waitForEnd());

    const std::string upload = uploads()[0];
    EXPECT_EQ(namesIn(upload).size(), 20u);
    EXPECT_NE(upload.find("\r\nAuthorization: Bearer T\r\n"), upload.npos);
    EXPECT_NE(upload.find("\r\nContent-Type: application/json\r\n"), upload.npos);
    EXPECT_NE(upload.find(R"({"resource":{"type":"generic_node","labels":{"project_id":"p"}},)"
                          R"("entries":[{"jsonPayload":{"event_name":"e",)"),
              upload.npos);
    // The values of insertId and timestamp stand in the payload and again beside it, where the
    // logging service reads them. The number 1 has become a text.
    EXPECT_TRUE(
        std::regex_search(upload, std::regex(R"(\{"jsonPayload":\{"event_name":"last","zub_idx":"\d+",)"
                                             R"("a":"1","insertId":"i","timestamp":"t"\},)"
                                             R"("timestamp":"t","insertId":"i"\})")));
    // The size counts the twenty events and one about the upload itself, which namesIn() leaves
    // out.
    EXPECT_NE(upload.find(R"("zubctm_idx":"8","zubctm_size":"21")"), upload.npos);
    EXPECT_TRUE(upload.ends_with(R"(],"logName":"projects/p/logs/events"})"));

    // What came later still waits.
    goOffline();
    zublog::onPause();
    EXPECT_EQ(stored(), Names({"later"}));
}

TEST_F(RemoteLogTest, KeepsWhatTheServiceDoesNotTake) {
    getToken();
    const struct {
        // A batch is kept when a later try may work, as after 503 or 401. After 400 it is dropped,
        // since the same content would be refused again.
        const char* status;
        Names kept;
    } cases[] = {{"503 Oh", {"e", "e"}}, {"401 Unauthorized", {"e", "e"}}, {"400 Bad Request", {}}};
    for (const auto& test : cases) {
        // The 401 makes the log ask for another token, so the token server has to keep answering
        // for the next round.
        answerWith(tokenReply("T"), answerOf("", test.status));
        send(2);
        ZubEventLogger::getInstance()->forcedFlush();
        ASSERT_TRUE(waitForEnd());
        EXPECT_EQ(namesIn(uploads().back()), Names({"e", "e"})) << test.status;
        goOffline();
        zublog::onPause();
        EXPECT_EQ(stored(), test.kept) << test.status;
        goOnline();
    }
}

// A damaged event would have the service refuse the whole batch.
TEST_F(RemoteLogTest, StoredEventsStayUntilTheServiceHasThem) {
    constexpr char listKey[] = "ZubGoogleLogEventsV2";
    // Stored events have the form id|payload. The second one is cut off in the middle of its JSON.
    logStore().setTextList(listKey, {R"(1|{"event_name":"whole"})", R"(2|{"event_name":)"});
    Names keptMeanwhile;
    server.answerWith([&, token = tokenReply("T")](const std::string& request) {
        if (request.starts_with("POST /token ")) return token;
        // Reads the store at the moment the upload arrives, before the service has confirmed it.
        keptMeanwhile = logStore().getTextList(listKey);
        return answerOf("{}");
    });
    ZubLogTokenHandle::updateToken();
    ASSERT_TRUE(runFramesUntil([&] { return !uploads().empty() && !ZubEventLogger::isFlushing; }));
    EXPECT_EQ(namesIn(uploads()[0]), Names({"whole"}));
    // The whole event is still stored during the upload, and the damaged one is already gone.
    EXPECT_EQ(keptMeanwhile.size(), 1u);
    EXPECT_EQ(stored(), Names());
}

TEST_F(RemoteLogTest, StoresEventsOnceWhileItCannotUpload) {
    send(3, "early");
    zublog::onPause();  // without a token
    // The new token is enough to upload what was stored without one.
    getToken();
    EXPECT_EQ(namesIn(uploads().back()), Names({"early", "early", "early"}));

    answerWith(tokenReply("T"), answerOf("", "503 Oh"));
    send(2, "a");
    // Each pause tries the same two events again. They must neither pile up in the upload nor be
    // stored more than once.
    for (int i = 0; i < 3; ++i) {
        zublog::onPause();
        ASSERT_TRUE(waitForEnd());
        EXPECT_EQ(namesIn(uploads().back()), Names({"a", "a"}));
    }
    EXPECT_EQ(stored(), Names({"a", "a"}));
}

TEST_F(RemoteLogTest, SendsNothingTwiceWhileTheBackgroundIsBusy) {
    getToken();
    std::promise<void> idle;
    // This task blocks its queue in the pool, so background work there has to wait. The upload of
    // "second" must still not contain "first" again.
    engine::TaskPool::getInstance()->enqueue(engine::TaskPool::Other, {}, nullptr,
                                             [isIdle = idle.get_future().share()] { isIdle.wait(); });
    for (const std::string name : {"first", "second"}) {
        send(1, name);
        zublog::onPause();
        ASSERT_TRUE(waitForEnd());
        EXPECT_EQ(namesIn(uploads().back()), Names({name}));
    }
    idle.set_value();
    EXPECT_EQ(stored(), Names());
}

// 10 + 380 + 20 events are 410, and the store keeps 400, so exactly the ten old ones fall out.
TEST_F(RemoteLogTest, LosesTheOldestOfTooMany) {
    goOffline();
    send(10, "old");
    send(380, "e");
    ZubEventLogger::getInstance()->forcedFlush();
    send(20, "new");
    ZubEventLogger::getInstance()->forcedFlush();
    const Names all = stored();
    ASSERT_EQ(all.size(), 400u);
    EXPECT_EQ(all.front(), "e");
    EXPECT_EQ(all.back(), "new");
}

TEST_F(RemoteLogTest, FlushesImportantEventsAtOnce) {
    using namespace zubAnalytics;
    const struct {
        bool isFiltered;
        ANA_LOG_EVENT_TYPE type;
        bool isKept, isFlushed;
    } cases[] = {
        {false, ANA_kUpdateUser, true, true},
        {false, ANA_kLevelStart, true, false},
        {true, ANA_kUpdateCountry, false, false},
        {true, ANA_kZubGeneralEvent_5Mins_Ad_Shows, true, true},
    };
    goOffline();
    for (const auto& test : cases) {
        zublog::isfiltered = test.isFiltered;
        zublog::sendFirebaseEvent("e", test.type, {});
        // An event that is flushed at once is in the store without a forced flush, and stored()
        // takes it out, so the second check then finds nothing. One that only waits shows up after
        // the forced flush, and one that is filtered out in neither place.
        EXPECT_EQ(stored().size(), test.isFlushed ? 1u : 0u) << test.type;
        ZubEventLogger::getInstance()->forcedFlush();
        EXPECT_EQ(stored().size(), test.isKept && !test.isFlushed ? 1u : 0u) << test.type;
    }
    zublog::isfiltered = false;
}

TEST_F(RemoteLogTest, FlushesOnceAMinute) {
    goOffline();
    send(1);
    engine::Scheduler& scheduler = *engine::Director::getInstance()->getScheduler();
    frames();
    // 59 seconds are still too few; the 2 after them make 61 and bring the flush.
    scheduler.update(59);
    frames();
    EXPECT_EQ(stored(), Names());
    scheduler.update(2);
    frames();
    EXPECT_EQ(stored(), Names({"e"}));
}

TEST_F(RemoteLogTest, TakesCustomEventsFromTheJavaSideUnlessItLeavesThemOut) {
    goOffline();
    for (const bool isFiltered : {false, true}) {
        zublog::isfiltered = isFiltered;
        zubAnalytics::ZubGoogleAnalytics::getInstance()->onZubANACustomEvent("own", Json::object{});
        int told = 0;
        for (const std::string& call : calls()) told += call.find("AnalyticsEventLog,own,") != call.npos;
        // The event goes to exactly one side: to Java when the remote log filters it out,
        // otherwise to the remote log alone.
        EXPECT_EQ(told, isFiltered);
        zublog::onPause();
        EXPECT_EQ(stored(), isFiltered ? Names() : Names({"own"}));
    }
    zublog::isfiltered = false;
}

TEST_F(RemoteLogTest, WritesTimesAndIds) {
    // This is the last second of 2025 in UTC, so a local time zone would show up in the date.
    clock.now = 1767225599;
    EXPECT_EQ(zublog::generateZuluTimeStamp(), "2025-12-31T23:59:59Z");
    // The id is the same time without punctuation, then a number from 10000 to 99999.
    EXPECT_TRUE(std::regex_match(zublog::generateEventId(), std::regex("20251231T235959-[1-9]\\d{4}")));
}
