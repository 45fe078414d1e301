#include "sdk/ads/units/AdBidder.h"

#include "sdk/ads/AdsTest.h"

using namespace ad;

class AdBidderTest : public AdsTest, public AdPreloadListener, public AdIntersitialShowListener {
protected:
    ~AdBidderTest() override { pass(100); }  // the longest wait for a late answer

    static AdBidder* makeBidder(const std::string& adId) {
        return AdsTest::makeBidder(AdShowType::INTERSTITIAL, "pangle", adId);
    }
    void request(AdBidder* bidder) {
        bidder->requestPrice([this] { ++answers; });
    }

    void onAdBidderPreloadFinish() override { ++loads; }
    void onIntersitialAdClosed(AdAdapter* unit) override { closed = unit->_adId; }

    int answers = 0;
    int loads = 0;
    std::string closed;
};

TEST_F(AdBidderTest, TakesPricesThatAreHighEnough) {
    files.writeText(R"({"bidder_default": {"DE": {"price 0.5": 0.5, "price 0.4": 0.5}}})",
                    files.baseWritablePath() + "ad_worth.json");
    AdWorthUtils::getInstance()->_country = "DE";
    AdWorthUtils::getInstance()->refreshOnAdStrategyChanged();
    const struct {
        const char* answer;
        const char* state;
        float real, last;
    } cases[] = {
        {"0.5", "PRICE_READY", 0.5f, 0.5f},
        {"0.4", "INIT", 0, 0.4f},
        {"0", "REQUEST_PRICE_ERROR", 0, 0},
        {"error", "REQUEST_PRICE_ERROR", 0, 0},
        {"slot:slot", "PRICE_READY", 1.5f, 1.5f},
        {"slot:unknown", "REQUEST_PRICE_ERROR", 0, -1},
        {"silent", "HANG_UP", 0, 0},
    };
    for (const auto& [reply, state, real, last] : cases) {
        AdBidder* const bidder = makeBidder(std::string("price ") + reply);
        answer("AdUtils.bidQueryPrice", reply);
        answers = 0;
        request(bidder);
        pass(reply == std::string("silent") ? 40.1 : 1.2);
        EXPECT_EQ(bidder->getStateString(), state) << reply;
        EXPECT_EQ(bidder->_realPrice, real) << reply;
        EXPECT_EQ(bidder->_lastPrice, last) << reply;
        EXPECT_EQ(answers, 1) << reply;
    }
}

TEST_F(AdBidderTest, APriceThatWaitsForTheGameIsNoSlowAnswer) {
    AdFlowLogHandle& log = *AdFlowLogHandle::share(AdShowType::INTERSTITIAL);
    log.getRequestPriceRequestTimeInfo();
    request(makeBidder("waits"));
    pass(0.7);
    phone<void>("tick", 1.0);  // the answer comes while no frame is played
    clock.now += 100;
    frame(0);
    EXPECT_EQ(log.getRequestPriceRequestTimeInfo()["pangle"], "-1:0_1;");
}

TEST_F(AdBidderTest, WaitsForLateAnswersInSilence) {
    answer("AdUtils.bidQueryPrice", "silent");
    AdBidder* const late = makeBidder("late");
    AdBidder* const never = makeBidder("never");
    request(late);
    request(never);
    request(never);
    pass(60);
    EXPECT_EQ(answers, 2);
    send("AdJniHelper.nativeCallbackOnPriceReady", {"late", "2"});
    calls();
    pass(79.9);
    EXPECT_EQ(never->getStateString(), "HANG_UP");
    pass(0.3);
    EXPECT_EQ(never->getStateString(), "INIT");
    EXPECT_EQ(late->getStateString(), "PRICE_READY");
    EXPECT_EQ(adCalls(), Texts({"destructCallback,never"}));
    EXPECT_EQ(answers, 2);
}

// The verdict of the auction reaches the network before anything else.
TEST_F(AdBidderTest, LoadsAndShowsWhatItWon) {
    AdBidder* const bidder = makeBidder("won");
    request(bidder);
    pass(1.2);
    calls();
    bidder->auctionWin(0.5);
    EXPECT_EQ(adCalls(), Texts());
    bidder->preloadAd(this);
    EXPECT_EQ(adCalls(), Texts({"bidNotifyWin,won,0.5"}));
    pass(2);
    EXPECT_EQ(loads, 1);
    EXPECT_TRUE(bidder->isCanShow());
    EXPECT_EQ(sentNames(), Texts({"RequestTime"}));
    bidder->showAd(this);
    pass(4);
    EXPECT_EQ(closed, "won");
    EXPECT_EQ(bidder->_lastPrice, 0);
    EXPECT_TRUE(bidder->isCanRequestPrice());

    AdBidder* const loser = makeBidder("lost bid");
    request(loser);
    pass(1.2);
    calls();
    loser->auctionLoss(1.5);
    loser->notifyLoss();
    EXPECT_EQ(adCalls(), Texts({"bidNotifyLoss,lost bid,1.5"}));
}
