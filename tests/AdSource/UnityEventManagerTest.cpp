/*
 * Checks how session and ad revenue events are recorded, saved, sent and taken off the list. A
 * record lives in memory and in the store, goes out when a scan runs and is dropped only once the
 * server confirms it, so it may be sent several times. A second `UnityEventManager` reads the
 * store afresh, which shows what would survive a restart.
 */
#include "AdSource/UnityEventManager.h"

#include "AdSource/AttributionTest.h"
#include "engine/scene/Director.h"

using namespace adsource;
using Texts = std::vector<std::string>;

class UnityEventManagerTest : public AttributionTest {
protected:
    UnityEventManagerTest() {
        // Records are kept for this channel only, so without it the tests would find none.
        setChannel("unityads");
        store.setText("adsource_idfa_real", "id");
        store.setInt("UnityEventsSaveKey_InstallTime", 77);
        Servers::current().unityConversions = server.address("");
    }
    ~UnityEventManagerTest() override {
        // The scheduler may still hold timers for `manager`, which would call it after it is gone.
        engine::Director::getInstance()->getScheduler()->unscheduleAll(&manager);
    }

    void setChannel(const std::string& channel) {
        hub.debugSetAdSource({FROM_S2S, channel, "", "", "", 0, "", ""});
    }

    static std::string session(const std::string& ts) {
        // The second argument of `SaveActData` ends up in `gamer_id`, the third in `game_id`.
        return "aid=id&tracking_enabled=1&campaign_id=c&game_id=g&platform=android&store_id=a.b"
               "&event=session&ts=" +
               ts + "&install_ts=77&was_conversion_attributed=1&gamer_id=r";
    }

    UnityEventManager manager;
};

TEST_F(UnityEventManagerTest, SendsSessionsUntilTheyAreConfirmed) {
    manager.SendSessionEventByAuto();
    const std::string now = std::to_string(noon);
    EXPECT_EQ(manager.getSessionRecords(), Texts({now}));
    manager.SaveActData("c", "r", "g");
    // 204 is a success in HTTP but no confirmation here; the record stays until a 200 comes.
    server.answerWith([](const std::string&) { return answerOf("", "204 No Content"); });
    manager.scanUnityEventLogSend();
    // The record is already on its way, so this scan must not send it again.
    manager.scanUnityEventLogSend();
    EXPECT_EQ(waitFor("/v1/events?", 1), Texts({session(now)}));
    server.answerWith([](const std::string&) { return answerOf(""); });
    EXPECT_TRUE(runFramesUntil([&] {
        manager.scanUnityEventLogSend();
        return manager.getSessionRecords().empty();
    }));
    EXPECT_EQ(reports("/v1/events?"), Texts({session(now), session(now)}));
    EXPECT_EQ(store.getText("UnityEventsSaveKey_SessionTsLog"), "");
}

TEST_F(UnityEventManagerTest, ReportsWhatAdsEarnEveryFiveMinutes) {
    manager.SaveActData("c", "r", "g");
    manager.scanUnityEventRevenue();
    frame(3);
    EXPECT_TRUE(manager.getAdRevenueRecords().empty());

    // Without an address nothing is sent, so the records pile up and can be counted.
    Servers::current().unityConversions = "";
    // Each round adds 1.2 and 1.3, which makes 2.5 per thousand views and is reported as 0.0025.
    const auto earn = [&](int seconds) {
        clock.now += seconds;
        manager.UnityPurchaseEventCountEcpm(1.2f);
        manager.UnityPurchaseEventCountEcpm(1.3f);
        frame(3);
        return manager.getAdRevenueRecords().size();
    };
    EXPECT_EQ(earn(0), 1u);
    // After 299 seconds the sum is only carried on; at 300 two rounds become one record of 0.005.
    EXPECT_EQ(earn(299), 1u);
    EXPECT_EQ(earn(1), 2u);
    EXPECT_EQ(UnityEventManager().getAdRevenueRecords(), manager.getAdRevenueRecords());
    EXPECT_EQ(store.getFloat("UnityEventsSaveKey_AdRevenueEcmpCount"), 0);

    Servers::current().unityConversions = server.address("");
    // Records leave one at a time, the oldest first.
    for (const size_t left : {1, 0}) {
        frame(3);
        frame(3);
        EXPECT_TRUE(runFramesUntil([&] { return manager.getAdRevenueRecords().size() == left; }));
    }
    const auto report = [](const char* value, int ts) {
        return "aid=id&tracking_enabled=1&campaign_id=c&game_id=g&platform=android&store_id=a.b"
               "&event=ad_revenue&value=" +
               std::string(value) + "&currency=USD&ts=" + std::to_string(ts) +
               "&install_ts=77&was_conversion_attributed=1&gamer_id=r";
    };
    EXPECT_EQ(reports("/v1/events?"), Texts({report("0.0025", noon), report("0.005", noon + 300)}));

    Servers::current().unityConversions = "";
    // The time since the last record is negative here; waiting for it to reach 300 seconds would
    // hold earnings back for a day.
    EXPECT_EQ(earn(-secondsADay), 1u);  // the clock was ahead
    frame(0);                           // the refusal comes while the manager still lives
}

TEST_F(UnityEventManagerTest, ARefusedRecordDoesNotHoldUpTheYoungerOnes) {
    manager.SaveActData("c", "r", "g");
    manager.setNewEventRecordAdRevenue(5, 1);
    manager.setNewEventRecordAdRevenue(6, 1);
    server.answerWith([](const std::string& request) {
        return answerOf("", request.find("&ts=5&") == request.npos ? "200 OK" : "500 No");
    });
    manager.scanUnityEventRevenue();
    const auto triesOf = [&](const std::string& ts) {
        const Texts sent = reports("event=ad_revenue");
        return std::count_if(sent.begin(), sent.end(), [&](const std::string& text) {
            return text.find("&ts=" + ts + "&") != text.npos;
        });
    };
    const auto checkOften = [] {
        // Each round lets the timer fire, waits for running requests and runs a frame to deliver
        // their replies, so the next round sees the outcome.
        for (int check = 0; check < 40; ++check) {
            frame(3);
            engine::HttpClient::getInstance()->finish(std::chrono::minutes(1));
            frame(0);
        }
    };
    checkOften();
    EXPECT_EQ(manager.getAdRevenueRecords(), (std::map<int64_t, float>{{5, 1}}));
    EXPECT_EQ(triesOf("6"), 1);
    EXPECT_GE(triesOf("5"), 3);
    EXPECT_LE(triesOf("5"), 7);  // the gaps grow

    // A service that takes nothing is not asked more often for many.
    server.answerWith([](const std::string&) { return answerOf("", "500 No"); });
    // Eleven records now wait, counting the one left over, yet 40 checks may bring three requests
    // at most.
    for (int ts = 7; ts < 17; ++ts) manager.setNewEventRecordAdRevenue(ts, 1);
    const size_t before = reports("event=ad_revenue").size();
    checkOften();
    EXPECT_LE(reports("event=ad_revenue").size(), before + 3);
}

TEST_F(UnityEventManagerTest, KeepsNoMoreEarningsThanItCanRead) {
    // Written out, a record takes at least 20 characters, so 200 of them pass the 3000 at which
    // stored text is no longer read. The oldest are dropped, in memory as in the store.
    for (int ts = 1700000001; ts <= 1700000200; ++ts) manager.setNewEventRecordAdRevenue(ts, 0.0012f);
    const UnityEventManager next;
    EXPECT_GT(next.getAdRevenueRecords().size(), 50u);
    EXPECT_EQ(next.getAdRevenueRecords().rbegin()->first, 1700000200);
    EXPECT_EQ(next.getAdRevenueRecords(), manager.getAdRevenueRecords());
}

TEST_F(UnityEventManagerTest, KeepsRecordsOfItsOwnPlayersOnly) {
    // Differs in case alone, and that is enough for records to be refused.
    setChannel("UnityAds");
    manager.setNewEventRecordSession("5");
    manager.setNewEventRecordAdRevenue(5, 1);
    EXPECT_TRUE(manager.getSessionRecords().empty());
    EXPECT_TRUE(manager.getAdRevenueRecords().empty());
    setChannel("unityads");
    manager.setNewEventRecordSession("5");
    manager.setNewEventRecordSession("6");
    manager.setNewEventRecordAdRevenue(5, 1);
    // A second value for the same time replaces the first; it is not added.
    manager.setNewEventRecordAdRevenue(5, 0.5f);
    EXPECT_EQ(store.getText("UnityEventsSaveKey_SessionTsLog"), "5*6*");
    EXPECT_EQ(store.getText("UnityEventsSaveKey_AdRevenueTsLog"), "[[5, 0.5]]");
    EXPECT_EQ(UnityEventManager().getSessionRecords(), Texts({"5", "6"}));
}

TEST_F(UnityEventManagerTest, ReadsStoredEarningsWithCare) {
    const auto read = [&](std::string text, size_t length) {
        // Blanks fill the text to an exact length, to hit the limit: 2999 characters are read,
        // 3000 are not.
        text.resize(length, ' ');
        store.setText("UnityEventsSaveKey_AdRevenueTsLog", text);
        return UnityEventManager().getAdRevenueRecords();
    };
    const std::map<int64_t, float> one = {{5, 0.25f}};
    // Entries that are not pairs are skipped, and the later of two with the same time wins.
    EXPECT_EQ(read("[[5, 0.5], 7, [8], [5, 0.25]]", 2999), one);
    EXPECT_TRUE(read("[[5, 0.5]]", 3000).empty());
    EXPECT_TRUE(read("damaged", 7).empty());
}

TEST_F(UnityEventManagerTest, NamesTheAdvertisingIdByPlatform) {
    // An empty id is left out altogether. For `ios` it is called `ifa`, while the Android reports
    // use `aid`.
    SessionEvent_st event;
    EXPECT_TRUE(manager.FormatSessionUrl(event).starts_with("/v1/events?tracking_enabled=1&"));
    event.ifa = "id";
    event.platform = "ios";
    EXPECT_TRUE(manager.FormatSessionUrl(event).starts_with("/v1/events?ifa=id&tracking_enabled=1&"));
}
