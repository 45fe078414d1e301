#include "engine/services/Log.h"
#include "json11/parseOrNull.h"
#include "platform/engine/net/Frames.h"
#include "platform/engine/net/TestServer.h"
#include "sdk/ads/AdsTest.h"
#include "sdk/ads/units/AdAuction.h"
#include "sdk/ads/units/AdServerBidPreloader.h"
#include "sdk/ads/units/GBidRequestIdentifierGenerator.h"

using namespace ad;
using json11::Json;

class AdServerBidTest : public AdsTest {
protected:
    AdServerBidTest() {
        configure(
            "[s2s_bidding]\nfirebase_project_id = project\ns2s_bidding_path = /bids\nzub_server_host = " +
            server.address("/") + "\nvalidation_marks = abc");
        answer("AdUtils.notifyAddRequestTiming(" + googleId + ")", "google token");
        answer("AdUtils.notifyAddRequestTiming(" + facebookId + ")", "shared token");
        // Bidders of earlier cases would bid along.
        setRules(R"("StopPreload": {"adId": )" + Json(bidderIds).dump() + "}");
        // As after a start: nothing was asked for yet, and no token is known.
        answer("platform.isNetworkAvailable", "false");
        client.notifyAdShow(AdShowType::INTERSTITIAL);
        answer("platform.isNetworkAvailable", "true");
        client._buyerUid.clear();
    }

    static AdBidder* makeBidder(const std::string& platform, const std::string& adId) {
        return AdsTest::makeBidder(AdShowType::INTERSTITIAL, platform, adId);
    }

    // The body of the next request. Time stands still until it comes.
    Json waitForRequest(size_t number) {
        const bool hasCome = runFramesUntil([&] { return server.requests().size() >= number; });
        EXPECT_TRUE(hasCome);
        if (!hasCome) return {};
        const std::string request = server.requests().back();
        return json11::parseOrNull(request.substr(request.find("\r\n\r\n") + 4));
    }

    inline static int cases = 0;
    const std::string number = std::to_string(++cases);
    const std::string googleId = "g" + number, facebookId = "f" + number, amazonId = "z" + number;
    TestServer server;
    AdServerBidPreloader& client = *AdServerBidPreloader::getInstance();
};

// From the tokens to the notice for the loser.
TEST_F(AdServerBidTest, BidsThroughTheServer) {
    AdBidder* const google = makeBidder("admob", googleId);
    AdBidder* const facebook = makeBidder("facebook", facebookId);
    AdBidder* const amazon = makeBidder("amazon", amazonId);  // its network gives no token
    AdBidders bidders;
    for (AdBidder* bidder : {google, facebook, amazon}) bidders[bidder->getPlatform()].pushBack(bidder);
    const engine::RefPtr<AdAuction> auction(AdAuction::create(AdShowType::INTERSTITIAL)->init({}, bidders));
    const std::string notice = server.address("/lost?${AUCTION_LOSS}&${AUCTION_PRICE}&${PHASE}");
    const Json results = Json::array{
        Json::object{{"placement_id", googleId},
                     {"bid_price", 1.5},
                     {"bid_adm", "the ad"},
                     {"bid_nurl", ""},
                     {"bid_lurl", ""}},
        Json::object{{"placement_id", facebookId},
                     {"status", "win"},
                     {"bid_price", 2},
                     {"price_ratio", 0.5},
                     {"bid_lurl", notice}},
        Json::object{{"placement_id", amazonId}, {"status", "no_fill"}},
        Json::object{{"placement_id", "unknown"}, {"bid_price", 9}},
    };
    server.answerWith([&](const std::string&) {
        return answerOf(Json(Json::object{{"results", results}}).dump());
    });

    client.startRequest();
    pass(0.6);
    EXPECT_TRUE(server.requests().empty());
    pass(0.2);
    const Json request = waitForRequest(1);
    EXPECT_TRUE(server.requests()[0].starts_with("POST /bids/project HTTP"));
    const std::string id = request["google_bid_points"][0]["id"].string_value();
    EXPECT_EQ(id, GBidRequestIdentifierGenerator::getPoolIDentifier(AdShowType::INTERSTITIAL));
    EXPECT_EQ(
        request["google_bid_points"].dump(),
        R"([{"ad_type": 1, "ext": {"gdem_signals": "google token"}, "id": ")" + id +
            R"(", "imp": [{"tagid": ")" + googleId +
            R"("}], "isReuseInPool": true, "points_index": 0, "repeated_request": false, "test": 0, "timestamp_gen": )" +
            std::to_string(request["timestamp"].int_value()) + R"(, "timing": 9}])");
    EXPECT_EQ(request["meta_placements"]["buyer_uid"].string_value(), "shared token");
    EXPECT_EQ(request["meta_placements"]["placement_info"].dump(),
              R"([{"ad_format": "interstitial", "meta_bound_price": 0, "placement_id": ")" + facebookId +
                  R"(", "repeated_request": false}])");
    EXPECT_TRUE(request["amazon_bid_points"].is_null());

    // Facebook bids 2, but half of it counts.
    EXPECT_TRUE(runFramesUntil([&] { return google->_state == AdBidderState::PRELOADING_AD; }));
    EXPECT_EQ(facebook->_state, AdBidderState::INIT);
    EXPECT_EQ(facebook->_statisticPrice, 2);
    EXPECT_EQ(amazon->_realPrice, 0);
    EXPECT_TRUE(runFramesUntil([&] { return server.requests().size() >= 2; }));
    EXPECT_TRUE(server.requests()[1].starts_with("GET /lost?102&1.500000&auction HTTP"))
        << server.requests()[1];
    EXPECT_EQ(sentNames(), Texts({"ABBiddingSuccess"}));
    pass(2);
    EXPECT_TRUE(google->isCanShow());

    // What was won is not asked for again.
    client.notifyAdShow(AdShowType::INTERSTITIAL);
    pass(0.8);
    const Json next = waitForRequest(3);
    EXPECT_TRUE(next["google_bid_points"].is_null());
    EXPECT_EQ(next["meta_placements"]["placement_info"].array_items().size(), 1u);
    EXPECT_EQ(next["request_index"].int_value(), request["request_index"].int_value() + 1);
    EXPECT_EQ(next["timing_type"].int_value(), 0);
    EXPECT_FALSE(client.isFirstSendAfterShowAd(AdShowType::INTERSTITIAL));
    EXPECT_TRUE(runFramesUntil([&] { return facebook->_state == AdBidderState::PRELOADING_AD; }));
    pass(2);
    EXPECT_TRUE(facebook->isCanShow());
}

TEST_F(AdServerBidTest, TriesSixTimes) {
    server.answerWith([](const std::string&) { return answerOf("", "500 Broken"); });
    const AdBidder* const google = makeBidder("admob", googleId);
    std::string told;
    engine::setLogSink([&](int, const std::string&, const std::string& line) { told += line; });
    client.startRequest();
    pass(0.8);
    const Json first = waitForRequest(1);
    size_t number = 1;
    for (const double wait : {2, 4, 8, 16, 32}) {
        EXPECT_TRUE(runFramesUntil([&] {
            return engine::Director::getInstance()->getScheduler()->isScheduled(
                "Zub_ServerBidRetryRequestScheduler", &client);
        }));
        pass(wait - 0.2);
        EXPECT_EQ(server.requests().size(), number);
        pass(0.4);
        EXPECT_EQ(waitForRequest(++number), first) << wait;
    }
    engine::setLogSink({});
    EXPECT_NE(told.find("bidding server names no prices: HTTP 500"), told.npos) << told;
    const Json lost = Json::object{{"placement_id", googleId}, {"status", "lose"}, {"bid_price", 0.5}};
    server.answerWith([&](const std::string&) {
        return answerOf(Json(Json::object{{"results", Json::array{lost}}}).dump());
    });
    int seconds = 0;
    EXPECT_TRUE(runFramesUntil([&] {
        pass(1);
        ++seconds;
        return server.requests().size() > number;
    }));
    EXPECT_GE(seconds, 20);
    EXPECT_NE(waitForRequest(number + 1), first);
    EXPECT_TRUE(runFramesUntil([&] { return google->_statisticPrice == 0.5f; }));
}

TEST_F(AdServerBidTest, ATokenThatDoesNotComeHoldsNobodyUp) {
    server.answerWith([](const std::string&) { return answerOf("{}"); });
    answer("AdUtils.notifyAddRequestTiming(" + facebookId + ")", "silent");
    makeBidder("admob", googleId);
    makeBidder("facebook", facebookId);
    client.startRequest();
    pass(29);
    EXPECT_TRUE(server.requests().empty());
    pass(2);
    const Json request = waitForRequest(1);
    EXPECT_EQ(request["google_bid_points"].array_items().size(), 1u);
    EXPECT_TRUE(request["meta_placements"].is_null());
}

TEST_F(AdServerBidTest, NamesEachUnitOnceAfterTheNetworkWasGone) {
    server.answerWith([](const std::string&) { return answerOf("{}"); });
    makeBidder("admob", googleId);
    client.startRequest();
    answer("platform.isNetworkAvailable", "false");
    pass(1);
    answer("platform.isNetworkAvailable", "true");
    // The request comes after 20 seconds, or later if the answer to an earlier test is still under way.
    EXPECT_TRUE(runFramesUntil([&] {
        pass(1);
        return !server.requests().empty();
    }));
    EXPECT_EQ(waitForRequest(1)["google_bid_points"].array_items().size(), 1u);
}
