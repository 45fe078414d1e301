/*
 * Follows ad events from their configuration to the calls that arrive at the platform. A case
 * hands events as JSON to readEvents, sets up clock, network and counters, and then brings about a
 * moment, by a tick of the scheduler or by one of the send methods. Analytics and most networks
 * are called at that moment, while events for Facebook go into a stored queue that gives up one
 * with each tick. The recorded calls are taken out as they are read, so a check sees what happened
 * since the one before.
 */
#include "sdk/ads/event/AdWorthEventUtils.h"

#include "sdk/ads/event/AdWorthEventDataUtils.h"
#include "sdk/ads/rules/PlayerTest.h"
#include "sdk/tracking/GTUser.h"

using namespace ad::event;

// The events live as long as the program; an update of their file brings each case its own.
class AdWorthEventUtilsTest : public PlayerTest {
protected:
    // The singleton comes from the case before with its events. An empty list replaces them, the
    // tick lets the change take effect, and the last line throws away the calls recorded so far.
    // The network is switched on first, since nothing is sent without it.
    AdWorthEventUtilsTest() {
        answer("platform.isNetworkAvailable", "true");
        events();
        readEvents("");
        tick();
        calls();
    }

    // The members go into "events" as they are. The ratio config "half" is in each such file
    // because the event Start refers to it by name.
    static void readEvents(const std::string& members) {
        updateFile("ad_worth_event.json", R"({"version": "9.2.2", "extras": {"condition_config": {
            "playTimeRatioOfDay1": {"half": {"4": 0.5}}}}, "events": {)" +
                                              members + "}}");
    }

    // A step of 3 seconds is enough for one round of due events and one event from the Facebook
    // queue.
    static void tick() { engine::Director::getInstance()->getScheduler()->update(3); }

    // The events that analytics got since the last time.
    static std::string sentNames() {
        const std::string start = "platform.SendGoogleAnalyticsEventLog,";
        std::string names;
        for (const std::string& call : calls()) {
            // The name lies between the prefix and the next comma. A space follows each name, so
            // two events read "Start Day ".
            if (call.starts_with(start))
                names += call.substr(start.size(), call.find(',', start.size()) - start.size()) + " ";
        }
        return names;
    }

    // The calls for ad networks since the last time.
    static Texts networkCalls() {
        Texts found;
        for (const std::string& call : calls()) {
            for (const char* const name : {"EventUserAdWorthEventAllIn1", "logFacebookCustomEvent",
                                           "sendTiktokEvent", "sendAdjustAWEEvent", "sendOnAdShowEvent"}) {
                // The 9 characters cut off are "platform.".
                if (call.starts_with(std::string("platform.") + name)) found.push_back(call.substr(9));
            }
        }
        return found;
    }

    // The empty condition holds at any time, so moments and init alone decide about such an event.
    // The text in more has to begin with a comma.
    static std::string makeEvent(const std::string& name, const std::string& more) {
        return R"({"eventName": "", "condition": {}, "sendPlatform": {"firebase": {"name": ")" + name +
               "\"}}" + more + "}";
    }

    static AdWorthEventUtils& events() { return *AdWorthEventUtils::getInstance(); }
    AdWorthEventDataUtils& counters = *AdWorthEventDataUtils::getInstance();
};

TEST_F(AdWorthEventUtilsTest, EventsAreSentAtTheirMoments) {
    // Several of these must stay silent. "01" and "1" are the same number, so Tick is kept and
    // Double is not; "x" is no number; Never has an empty list of moments, and the init of Closed
    // doesn't hold. An event without sendingTime goes with the tick.
    readEvents(R"("01": )" + makeEvent("Tick", "") + R"(, "1": )" + makeEvent("Double", "") +  //
               R"(, "x": )" + makeEvent("Nameless", "") +                                      //
               R"(, "2": )" + makeEvent("Start", R"(, "sendingTime": ["gameStart"],
                                                 "init": {"playTimeRatioOfDay1": {"usedConfig": "half"}})") +  //
               R"(, "3": )" +
               makeEvent("Day", R"(, "sendingTime": ["dayFirstLogin"])") +                      //
               R"(, "4": )" + makeEvent("Wanted", R"(, "sendingTime": ["interShouldShow"])") +  //
               R"(, "5": )" + makeEvent("Shown", R"(, "sendingTime": ["interShow", "adShow"])") +
               R"(, "6": )" + makeEvent("Never", R"(, "sendingTime": [])") +  //
               R"(, "7": )" + makeEvent("Closed", R"(, "init": {"default": {}})"));
    tick();
    EXPECT_EQ(sentNames(), "Tick ");
    events().sendTotalWorthForEventByGame();
    EXPECT_EQ(sentNames(), "Start Day ");
    events().sendWithInterAdShouldShow();
    EXPECT_EQ(sentNames(), "Wanted ");
    // Shown is listed for two moments, but this call sends it once; the moment adShow has to be
    // brought about by itself.
    events().sendWithInterAdShow();
    EXPECT_EQ(sentNames(), "Shown ");
    events().sendEventsInTimePoint(AWESendingTime::adShow);
    EXPECT_EQ(sentNames(), "Shown ");

    clock.now += secondsADay;
    answer("platform.isNetworkAvailable", "false");
    tick();
    events().sendTotalWorthForEventByGame();
    events().sendWithInterAdShow();
    EXPECT_EQ(sentNames(), "");
    answer("platform.isNetworkAvailable", "true");
    // Back online, the tick makes up for the new day's Day. Start and Shown, whose moments passed
    // without a network, are not made up for.
    tick();
    EXPECT_EQ(sentNames(), "Day Tick ");
}

TEST_F(AdWorthEventUtilsTest, ADueEventGoesToAllItsPlatforms) {
    gtuser2::GTUser::getInstance()->setup(1);
    const int customInt = gtuser2::GTUser::getInstance()->getCustomInt(7);
    store.remove("facebook_purchase_debug");
    writeFile("adjust_name_token_map.json", R"({"Worth_55": "token"})");
    // An average of 6 puts 55 in the place of LvAvgEcpm, which the token map above relies on with
    // Worth_55.
    counters.pre20InterAvgEcpm = 6;
    // What "send" makes of the waiting 0.75 dollars: normal gives 0.75, interval the condition's
    // own 0.5, x100 gives 75, multiple 3 * 0.75 = 2.25, and fixed the value beside it. For
    // googleARO the 0.002 dollars arrive as 2.0 thousandths. An unknown placeholder repeats the
    // text before it, hence Worth_5555, and is empty when there was none, as in Mine.
    readEvents(R"("10": {
        "condition": {"worthInterval": {"relp": "GE", "value": 0.5, "key": 80},
                      "timeInterval": {"relp": "GE", "value": 0, "key": 81}},
        "sendPlatform": {
            "firebase": {"name": "Worth_${LvAvgEcpm}${x}", "send": "normal"},
            "facebook": {"idx": 8, "send": "interval"},
            "facebookCustom": {"name": "Mine${x}", "send": "x100"},
            "tiktok": {"name": "Tik", "send": "multiple", "value": 3},
            "adJust": {"name": "Worth_${LvAvgEcpm}", "send": "fixed", "value": 2},
            "googleARO": {"send": "fixed", "value": 0.002},
            "customInt": {"pos": 7, "value": 4},
            "worthUpdate": {"key": 80, "update": "minusInterval", "value": 0.5},
            "timeUpdate": {"key": 81, "update": "addInterval", "value": 2}}}
        )");
    counters.updataUnsendWorthUSD(80, 0.75f);
    // One minute has passed, enough for GE 0. The update then adds 2 minutes to this stamp, from
    // 60 seconds behind the play time to 60 seconds ahead.
    counters.updateTimeStampSec(81, counters.totalGameSec - 60);
    calls();
    events().sendEventsInTimePoint(AWESendingTime::update);
    std::string purchase;
    Texts others;
    for (const std::string& call : calls()) {
        if (call.starts_with("platform.SendGoogleAnalyticsEventLog,Worth")) purchase = call;
        // The small s keeps the analytics call out of this list, and Facebook's two events are
        // still in the queue.
        if (call.starts_with("platform.send")) others.push_back(call);
    }
    EXPECT_TRUE(purchase.starts_with("platform.SendGoogleAnalyticsEventLog,Worth_5555,")) << purchase;
    EXPECT_NE(purchase.find(R"("value": 0.75)"), std::string::npos) << purchase;
    EXPECT_EQ(others, Texts({"platform.sendOnAdShowEvent,admob,banner,level_end,2.0",
                             "platform.sendTiktokEvent,Tik,2.25", "platform.sendAdjustAWEEvent,token,2.0"}));
    EXPECT_EQ(gtuser2::GTUser::getInstance()->getCustomInt(7), customInt + 4);
    EXPECT_EQ(gtuser2::GTUser::getInstance()->getCustomInt(25), 500);
    // The interval of 0.5 is taken off and the rest of 0.25 goes on waiting for the next event.
    EXPECT_EQ(counters.getUnsendWorthUSD(80), 0.25f);
    EXPECT_EQ(counters.getLastTimeStampSec(81), counters.totalGameSec + 60);
    EXPECT_TRUE(events().getEventHasBeSent(10));

    // Facebook gets one event with each tick, also after the file was read again.
    readEvents("");
    tick();
    EXPECT_EQ(networkCalls(), Texts({"logFacebookCustomEvent,Mine,75.0,{}"}));
    tick();
    EXPECT_EQ(networkCalls(), Texts({"EventUserAdWorthEventAllIn1,8,0.5"}));
    tick();
    EXPECT_TRUE(networkCalls().empty());
    // A second queue reads the store as the next run would, which shows that sent events are gone
    // from there too.
    FacebookQueue nextRun;
    nextRun.read();
    nextRun.sendFirst();
    EXPECT_EQ(networkCalls(), Texts()) << "each event is sent once";
}

TEST_F(AdWorthEventUtilsTest, ConditionsAskForEarlierSends) {
    // An event's number of sends is stored under its eventName, so old counts have to go. The
    // entry ending in 83 is the waiting worth of key 82.
    for (const char* const key : {"spaced", "limited", "changing", "adwdu_213_oldTotal83"}) store.remove(key);
    const auto make = [](const std::string& name, const std::string& more) {
        return R"({"eventName": ")" + name + R"(", "sendPlatform": {"firebase": {"name": ")" + name +
               "\"}}, " + more + "}";
    };
    // Four kinds of look back: spaced waits 10 seconds between sends, limited may go out twice on
    // day 5, changing takes on another condition and name once it was sent, and event 23 asks for
    // itself, which must come out false and not go round in circles.
    readEvents(R"("20": )" + make("spaced", R"("condition": {}, "minContinuousSendingInterval": 10)") +  //
               R"(, "21": )" +
               make("limited",
                    R"("condition": {"daySendLimit": {"timeType": "UTC", "daySendTimesLimit": {"5": 2}}})") +
               R"(, "22": )" +
               make("changing", R"("condition": {}, "trigger": {"hasBeenSent": {"value": true}},
                "changed": {"condition": {"worthInterval": {"relp": "GE", "value": 1, "key": 82}},
                            "sendPlatform": {"firebase": {"name": "changed"}}})") +
               R"(, "23": {"condition": {"otherEvent": {"value": [23]}}, "sendPlatform": {}})");
    tick();
    EXPECT_EQ(sentNames(), "spaced limited changing ");
    // After 9 seconds spaced has one to go, and limited uses up its second and last send of the
    // day.
    clock.now += 9;
    tick();
    EXPECT_EQ(sentNames(), "limited ");
    clock.now += 1;
    counters.addUserOldTotalIAPPrice(1);  // the changed event has its own counter now
    tick();
    EXPECT_EQ(sentNames(), "spaced changed ");
    EXPECT_FALSE(events().getEventResult(23));
    // Both sends count under the eventName, although the second one went out with the name
    // changed.
    EXPECT_EQ(store.getInt("changing"), 2);
    // The last send of spaced now lies in the future. Without care for that it would wait 1010
    // seconds instead of 10.
    clock.now -= 1000;  // it was ahead
    tick();
    EXPECT_EQ(sentNames(), "spaced changed ");
}

// If such texts counted as 0, each event would be due again and again.
TEST_F(AdWorthEventUtilsTest, NumbersInQuotesSendNoEventWithEachTick) {
    const auto make = [](const char* name, const char* condition, const char* update) {
        return engine::format(R"({"condition": {%s}, "sendPlatform": {"firebase": {"name": "%s"}, %s}})",
                              condition, name, update);
    };
    // In the first event the condition's limit is text, so it doesn't hold although 0.75 is
    // waiting. In the other two the update is text; they go out once, and the update must still
    // leave the counter short of its limit.
    readEvents(R"("30": )" +
               make("never", R"("worthInterval": {"relp": "GE", "value": "0.5", "key": 84})",
                    R"("worthUpdate": {"key": 84, "update": "minusInterval", "value": 0.5})") +
               R"(, "31": )" +
               make("worth", R"("worthInterval": {"relp": "GE", "value": 0.5, "key": 85})",
                    R"("worthUpdate": {"key": 85, "update": "minusInterval", "value": "0.5"})") +
               R"(, "32": )" +
               make("time", R"("timeInterval": {"relp": "GE", "value": 1, "key": 86})",
                    R"("timeUpdate": {"key": 86, "update": "addInterval", "value": "1"})"));
    for (const int key : {84, 85}) counters.updataUnsendWorthUSD(key, 0.75f);
    // 70 seconds are more than the one minute asked for.
    counters.updateTimeStampSec(86, counters.totalGameSec - 70);
    tick();
    EXPECT_EQ(sentNames(), "worth time ");
    tick();
    EXPECT_EQ(sentNames(), "");

    readEvents(
        R"("33": {"condition": {}, "sendPlatform": {"googleARO": {"send": "fixed", "value": "0.05"}}})");
    tick();
    EXPECT_EQ(networkCalls(), Texts());  // no revenue of a dollar
}

TEST_F(AdWorthEventUtilsTest, RepairsAnOldQueueForFacebook) {
    // The three lists belong together by position, and the index list sets the length. Here it has
    // three entries, the worths have one and the names are missing, so read() fills up with 0 and
    // with a blank, and writes all three back.
    store.setText("eventIndexVectorSaveKey_list", "8*3*8*");
    store.setText("eventSendWorthFloatSaveKey_list", "0.5*");
    store.remove("eventCustomEventName_list");
    FacebookQueue queue;
    queue.read();
    EXPECT_EQ(store.getText("eventIndexVectorSaveKey_list"), "8*3*8");
    EXPECT_EQ(store.getText("eventSendWorthFloatSaveKey_list"), "0.5*0*0");
    EXPECT_EQ(store.getText("eventCustomEventName_list"), " * * ");
    // The fourth round finds the queue empty and must send nothing.
    for (int i = 0; i < 4; ++i) queue.sendFirst();
    EXPECT_EQ(networkCalls(), Texts({"EventUserAdWorthEventAllIn1,8,0.5", "EventUserAdWorthEventAllIn1,3,0.0",
                                     "EventUserAdWorthEventAllIn1,8,0.0"}));
}
