/*
 * Records shows of ads and checks what reaches those who count them. The fixture catches the
 * rules' calls in a list, starts from emptied totals and filters the calls to the Java side. One
 * test follows a plain price through the totals, the rules, the database and the Java side. The
 * other follows an encrypted price to a log server that runs inside the test.
 */
#include "Classes_Ad/AdWorthStatistic.h"
#include "Classes_Ad/LoadingTest.h"
#include "platform/engine/net/Frames.h"
#include "platform/engine/net/TestServer.h"
#include "sdk/core/Servers.h"
#include "sdk/tracking/KestroAdStatistics.h"

using namespace ad;

class AdShowRecordingTest : public LoadingTest {
protected:
    AdShowRecordingTest() {
        AdServices::connected().rules.addAdShow = [this](AdType type, float price) {
            // The type is written as its number and the price without trailing zeros, so 4.0 reads
            // "400 4" for a banner of type 400.
            rules.push_back(engine::format("%d %g", type, price));
        };
        answer("platform.getPackageName", "game.blocks");
        calls();
    }
    ~AdShowRecordingTest() override { Servers::inUse() = {}; }

    // What the app's Java side passes on.
    static Texts passedOn() {
        // Reading calls() also empties the record, so a second passedOn() tells only of shows
        // since the first.
        Texts list;
        for (const std::string& call : calls()) {
            if (call.find("sendOnAdShowEvent") != call.npos ||
                call.find("sendFacebookIAAEvent") != call.npos) {
                list.push_back(call);
            }
        }
        return list;
    }

    Texts rules;
    AdWorthUtils& worth = *AdWorthUtils::getInstance();
    AdWorthDataUtils& totals = emptyTotals();
};

TEST_F(AdShowRecordingTest, AllWhoCountAdsHearOfAShow) {
    makeUnit(AdShowType::BANNER, "rec b");
    AdServices::connected().worth.addAdId({"rec b", AdShowType::BANNER, AdType_Banner_Admob, "admob", 0});
    worth.setEcpmForAdKey("rec b", 2.5f);
    // The database can hold shows from before this test, so only the difference of two is
    // compared.
    const int inDatabase = KestroAdStatistics::getInstance()->queryAdShowCount(AdShowType::BANNER);
    calls();
    const auto& record = AdServices::connected().worth.hasDisplayPlacement;
    // With -1 the price set for the unit counts, 2.5, while the 4 of the next show replaces it:
    // together 6.5. These are prices of a thousand shows, so Facebook is told 2.5 / 1000 = 0.0025.
    record("rec b", AdType_Banner_Admob, "name", -1);
    record("rec b", AdType_Banner_Admob, "name", 4);
    EXPECT_EQ(totals.getUserTotalAdShowForKey("rec b"), 2);
    EXPECT_EQ(totals.getUserTotalAdWorthForAdKey("rec b"), 6.5f);
    EXPECT_EQ(rules, Texts({"400 2.5", "400 4"}));
    EXPECT_EQ(KestroAdStatistics::getInstance()->queryAdShowCount(AdShowType::BANNER), inDatabase + 2);
    EXPECT_EQ(
        passedOn(),
        Texts({"platform.sendOnAdShowEvent,admob,banner,banner,2.5", "platform.sendFacebookIAAEvent,0.0025",
               "platform.sendOnAdShowEvent,admob,banner,banner,4.0", "platform.sendFacebookIAAEvent,0.004"}));

    // A unit that was not registered is still counted and passed on, with an empty network and a
    // price of 0.
    record("stranger", AdType_Unknown, "", 0);
    EXPECT_EQ(totals.getUserTotalAdShowForKey("stranger"), 1);
    EXPECT_EQ(passedOn()[0], "platform.sendOnAdShowEvent,,unknown,Unknown,0.0");
}

// Only the network can read them.
TEST_F(AdShowRecordingTest, HiddenPricesGoToTheCompany) {
    TestServer server{[](const std::string&) { return answerOf(""); }};
    // The program appends a port and a file to this address. Ending it in "/port" makes them part
    // of the path, which is why the request below begins with "/port:8981".
    Servers::inUse().adLog = server.address("/port");
    AdBidder* const bidder =
        AdBidderFactory::getInstance()->getOrCreateAdapter(AdShowType::VIDEO, "facebook", "rec f");
    // This show comes before the encrypted price is known. The first request has to carry
    // "h1dden", so this show must not send one ahead of it.
    worth.hasDisplayPlacement("rec f", bidder->_adapter->_adType, "name");
    bidder->nativeCallbackOnGotEncryptCPM("h1dden");
    worth.hasDisplayPlacement("rec f", bidder->_adapter->_adType, "name");
    ASSERT_TRUE(runFramesUntil([&] { return !server.requests().empty(); }));
    const std::string request = server.requests()[0];
    EXPECT_TRUE(request.starts_with("POST /port:8981/favr.log ")) << request;
    EXPECT_NE(request.find(R"({"cpm": "h1dden", "local_time": )"), std::string::npos) << request;
    EXPECT_NE(request.find(R"("pkg": "game.blocks", "uuid": ")"), std::string::npos) << request;
}
