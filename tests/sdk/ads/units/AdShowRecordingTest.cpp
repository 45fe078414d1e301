#include "platform/engine/net/Frames.h"
#include "platform/engine/net/TestServer.h"
#include "sdk/ads/AdsTest.h"
#include "sdk/ads/event/AdWorthEventDataUtils.h"
#include "sdk/ads/shows/AdWorthStatistic.h"
#include "sdk/ads/shows/KestroAdStatistics.h"
#include "sdk/ads/units/AdShowRecording.h"
#include "sdk/core/Servers.h"

using namespace ad;

class AdShowRecordingTest : public AdsTest {
protected:
    AdShowRecordingTest() {
        counters.clearAdShowInfoInMins();
        answer("platform.getPackageName", "game.blocks");
        calls();
    }
    ~AdShowRecordingTest() override { Servers::current() = {}; }

    // What the app's Java side passes on.
    static Texts passedOn() {
        Texts list;
        for (const std::string& call : calls()) {
            if (call.find("sendOnAdShowEvent") != call.npos ||
                call.find("sendFacebookIAAEvent") != call.npos) {
                list.push_back(call);
            }
        }
        return list;
    }

    event::AdWorthEventDataUtils& counters = *event::AdWorthEventDataUtils::getInstance();
    AdWorthUtils& worth = *AdWorthUtils::getInstance();
    AdWorthDataUtils& totals = emptyTotals();
};

TEST_F(AdShowRecordingTest, AllWhoCountAdsHearOfAShow) {
    makeUnit(AdShowType::BANNER, "rec b");
    AdWorthStatistic::getInstance()->insertValueToMap(
        "rec b", {"rec b", AdShowType::BANNER, AdType_Banner_Admob, "admob", 0});
    worth.setEcpmForAdKey("rec b", 2.5f);
    counters.initAllWorthKey({1});
    counters.updataWorthClear(1);
    const int inDatabase = KestroAdStatistics::getInstance()->queryAdShowCount(AdShowType::BANNER);
    calls();
    AdShowRecording::hasDisplayPlacement("rec b", AdType_Banner_Admob, "name");
    AdShowRecording::hasDisplayPlacementWithPrice("rec b", AdType_Banner_Admob, "name", 4);
    EXPECT_EQ(totals.getUserTotalAdShowForKey("rec b"), 2);
    EXPECT_EQ(totals.getUserTotalAdWorthForAdKey("rec b"), 6.5f);
    EXPECT_EQ(counters.adShowInfoTotal, 2);
    EXPECT_FLOAT_EQ(counters.getUnsendWorthUSD(1), 0.0065f) << "dollars, for the events that ad networks get";
    EXPECT_EQ(KestroAdStatistics::getInstance()->queryAdShowCount(AdShowType::BANNER), inDatabase + 2);
    EXPECT_EQ(
        passedOn(),
        Texts({"platform.sendOnAdShowEvent,admob,banner,banner,2.5", "platform.sendFacebookIAAEvent,0.0025",
               "platform.sendOnAdShowEvent,admob,banner,banner,4.0", "platform.sendFacebookIAAEvent,0.004"}));

    AdShowRecording::hasDisplayPlacement("stranger", AdType_Unknown, "");
    EXPECT_EQ(totals.getUserTotalAdShowForKey("stranger"), 1);
    EXPECT_EQ(passedOn()[0], "platform.sendOnAdShowEvent,,unknown,Unknown,0.0");

    // A price that nobody pays counts as none, also that of a unit which the server no longer lists.
    for (const float price : {1e38f, INFINITY, -INFINITY, NAN, -999.0f}) {
        AdShowRecording::hasDisplayPlacementWithPrice("rec b", AdType_Banner_Admob, "name", price);
    }
    EXPECT_EQ(totals.getUserTotalAdShowForKey("rec b"), 7);
    EXPECT_EQ(totals.getUserTotalAdWorth(), 6.5f);
    EXPECT_EQ(counters.getAdShowInfoInMins()["b_value"], "6.500");
}

// Only the network can read them.
TEST_F(AdShowRecordingTest, HiddenPricesGoToTheCompany) {
    TestServer server{[](const std::string&) { return answerOf(""); }};
    Servers::current().adLog = server.address("/port/");
    AdBidder* const bidder = makeBidder(AdShowType::VIDEO, "facebook", "rec f");
    AdShowRecording::hasDisplayPlacement("rec f", bidder->_adapter->_adType, "name");
    bidder->nativeCallbackOnGotEncryptCPM("h1dden");
    AdShowRecording::hasDisplayPlacement("rec f", bidder->_adapter->_adType, "name");
    ASSERT_TRUE(runFramesUntil([&] { return !server.requests().empty(); }));
    const std::string request = server.requests()[0];
    EXPECT_TRUE(request.starts_with("POST /port:8981/favr.log ")) << request;
    EXPECT_NE(request.find(R"({"cpm": "h1dden", "local_time": )"), std::string::npos) << request;
    EXPECT_NE(request.find(R"("pkg": "game.blocks", "uuid": ")"), std::string::npos) << request;
}
