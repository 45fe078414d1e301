#include "sdk/analytics/AdFlowLogHandle.h"

#include <gtest/gtest.h>

#include "sdk/ads/shows/AdWorthStatistic.h"

using namespace ad;
using Texts = AdFlowLogHandle::Texts;

class AdFlowLogHandleTest : public testing::Test {
protected:
    AdFlowLogHandleTest() {
        AdFlowLogHandle::setFlowLogMode(true);
        AdFlowLogHandle::setAdRequestLogMode(true);
        AdWorthStatistic::getInstance()->insertValueToMap("x", {.adKey = "x", .platform = "", .priority = 2});
    }
    ~AdFlowLogHandleTest() override {
        AdFlowLogHandle::setFlowLogMode(false);
        AdFlowLogHandle::setAdRequestLogMode(false);
        AdWorthStatistic::getInstance()->init();
    }

    void addStates(int count) {
        for (int i = 0; i < count; ++i) {  // 9 bytes each
            log.addAdStateInfo("x", AdType_Video_Unity, static_cast<AdFlowLogState>(100 + i));
        }
    }

    AdFlowLogHandle& log = *AdFlowLogHandle::share(AdShowType::VIDEO);
};

TEST_F(AdFlowLogHandleTest, WritesAShortTextForEachStep) {
    log.addAdStateInfo("x", AdType_Video_Unity, static_cast<AdFlowLogState>(4));
    log.addAuctionResult({{AdType_Video_Admob, "y", 0.25f}, {AdType_Video_Unity, "x", 12}});
    log.addServerBidLossAuctionResult({AdType_Video_Admob_Bid, "x", 0.0016f});
    AdFlowLogHandle::setFlowLogMode(false);
    addStates(1);
    EXPECT_EQ(AdFlowLogHandle::share(AdShowType::UNKNOWN)->getAdFlowInfo(true),
              std::vector<std::string>({"4_305_2*A_300_-1_0.250*A_305_2_12.000*SA_314_2_0.002"}));
    EXPECT_TRUE(log.getAdFlowInfo(false).empty());
}

TEST_F(AdFlowLogHandleTest, PacksTheFlowIntoAFewTexts) {
    addStates(21);
    json11::Json::object properties = {{"flow_1", "old"}};
    log.getAdFlowInfo(properties, 2, false);
    EXPECT_EQ(properties.size(), 2u);
    EXPECT_EQ(properties["flow_0"].string_value().size(), 99u);
    EXPECT_TRUE(properties["flow_1"].string_value().starts_with("110_305_2*"));
    EXPECT_EQ(log.getAdFlowInfo(false).back(), "120_305_2");

    addStates(200);
    const std::vector<std::string> texts = log.getAdFlowInfo(true);
    ASSERT_EQ(texts.size(), 6u);
    EXPECT_EQ(texts[5].size(), 99u);
    EXPECT_TRUE(log.getAdFlowInfo(false).empty());
}

TEST_F(AdFlowLogHandleTest, KeepsTheLatestRequestsOfEachPool) {
    log.addAdPoolRequestStrategy("b", {});
    log.addAdPoolRequestStrategy("b", {0.05f, 5, 1, "01", {3, 5, 7}, {3, 5}, {0.5f, 1234567}});
    log.addAdPoolRequestStrategy("a", {});
    EXPECT_EQ(log.getAdRequestInfos(), Texts({{"info_channel_1", "a;0.0000;[];[];;0;0"},
                                              {"info_channel_2", "b;0.0500;[3,5,7];[3,5];01;5;1"},
                                              {"info_feature_1", "a;[]"},
                                              {"info_feature_2", "b;[0.5,1.23457e+06]"}}));
    EXPECT_EQ(log.getAdPlatformRequestInfo("b").loadResults, "01");
    EXPECT_EQ(log.getAdPlatformRequestInfo("c").loadResults, "");
}

TEST_F(AdFlowLogHandleTest, HandsRequestTimesOutOnce) {
    AdFlowLogHandle::setFlowLogMode(false);
    log.addPoolRequestTime("unity", "x", 3, true);
    log.addPoolRequestTime("unity", "y", 45, false);
    for (int i = 0; i < 500; ++i) log.addRequestPriceRequestTime("admob", "x", 1, true);
    EXPECT_EQ(log.getPoolRequestTimeInfo(), Texts({{"type", "pool"}, {"unity", "2:3_1;-1:45_0;"}}));
    EXPECT_EQ(log.getPoolRequestTimeInfo(), Texts({{"type", "pool"}}));
    EXPECT_EQ(log.getRequestPriceRequestTimeInfo()["admob"].size(), 1002u);
}
