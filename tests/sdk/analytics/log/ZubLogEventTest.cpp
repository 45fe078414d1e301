/*
 * Pins down how a log event gets its number, becomes text, is rebuilt from text and waits in the
 * queue. The text of an event is its number, a bar and a JSON object. Numbers go on from a count
 * in the store, so a test that expects fixed numbers sets that count before initInSingleThread.
 */
#include "sdk/analytics/log/ZubLogEvent.h"

#include "sdk/analytics/log/LogTest.h"
#include "sdk/analytics/log/ZubEventQueue.h"

using zublog::ZubLogEvent;

class ZubLogEventTest : public LogTest {};

TEST_F(ZubLogEventTest, NumbersEventsAcrossRuns) {
    logStore().setUInt32("zub_google_log_count", 41);
    ZubLogEvent::initInSingleThread();
    EXPECT_EQ(ZubLogEvent::makeEvent("a")->id(), 42u);
    EXPECT_EQ(ZubLogEvent::makeEvent("b")->id(), 43u);
    EXPECT_EQ(logStore().getUInt32("zub_google_log_count"), 43u);
}

TEST_F(ZubLogEventTest, TurnsAllValuesIntoTexts) {
    logStore().setUInt32("zub_google_log_count", 6);
    ZubLogEvent::initInSingleThread();
    // A whole double such as 7.0 loses its decimals, while 0.1 and 3e9, which is too large for an
    // int, get six. True becomes 1 and an array an empty text.
    const auto event = ZubLogEvent::makeEventFromFirebase(
        "n",
        {{"a", 7.0}, {"b", 0.1}, {"c", true}, {"d", Json::array{1}}, {"e", 3e9}, {"event_name", "\"值\""}});
    EXPECT_EQ(event->toString(), R"(7|{"event_name":"n","zub_idx":"7","a":"7","b":"0.100000","c":"1","d":"",)"
                                 R"("e":"3000000000.000000","event_name":"\"值\""})");
}

TEST_F(ZubLogEventTest, TellsAboutPlayerAndAppInEventsOfItsOwn) {
    answer("platform.getPackageName", "a.b");
    ZubLogEvent::initInSingleThread();
    const std::string text = ZubLogEvent::makeEvent("n", {{"k", "v"}})->toString();
    EXPECT_NE(text.find(R"({"event_name":"n","k":"v","local_time":")"), text.npos) << text;
    EXPECT_NE(text.find(R"("time":")" + std::to_string(static_cast<int>(clock.now)) + R"(","user_id":")"),
              text.npos)
        << text;
    EXPECT_TRUE(text.ends_with(R"("ver":"129","pkg_n":"a.b","group":"0","plt":"Android"})")) << text;
}

TEST_F(ZubLogEventTest, SurvivesDamagedTexts) {
    // The bar inside the JSON string must not split the text again. A cut-off object loses its
    // content but keeps its number.
    const struct {
        const char *text, *rebuilt;
    } cases[] = {
        {"42|{\"a\":[1,\"|\"]}", "42|{\"a\":[1,\"|\"]}"}, {"abc", "0|null"}, {"7|{\"a\":", "7|null"}};
    for (const auto& test : cases) {
        EXPECT_EQ(ZubLogEvent::makeEventFromString(test.text)->toString(), test.rebuilt);
    }
}

TEST_F(ZubLogEventTest, WaitsInOrder) {
    const auto event = [](const char* id) { return ZubLogEvent::makeEventFromString(id); };
    zublog::ZubEventQueue queue;
    queue.addEvent(event("7"));
    queue.addEvent(zublog::Events{event("9"), event("5"), event("7"), event("7|{}")});  // one waits already
    std::string ids;
    for (const auto& waiting : queue.getNowEventList()) ids += std::to_string(waiting->id());
    // The second bare 7 equals the waiting one and is dropped, but 7|{} differs in text and stays
    // beside it.
    EXPECT_EQ(ids, "5779");
    queue.clearEvents({7, 8});
    EXPECT_EQ(queue.size(), 2);
}
