// From the ad configuration to an ad on screen, with nothing played but the networks.

#include "sdk/KestroSdk.h"
#include "sdk/ads/loading/LoadingTest.h"
#include "sdk/ads/pages/AdUtils.h"
#include "sdk/ads/shows/AdWorthStatistic.h"
#include "sdk/core/Servers.h"

using namespace ad;

class GameAdsTest : public LoadingTest {};

TEST_F(GameAdsTest, PoolsLoadAndTheDearestAdIsShown) {
    // The set-up below works on objects shared by the whole program, so a second start could not
    // be tested from a clean state.
    if (AdUtils::shared()->isInitialized()) GTEST_SKIP() << "the game starts once";
    files.writeText(R"({
        "version": "10.0.0",
        "package": "game.blocks",
        "ad": {
            "platform_ids": [],
            "global": {"showGap": 0, "bci": 50},
            "banners": {
                "pools": {"admob": {"preload_strategy": "Static", "ad_unit_list": ["game b"]}},
                "pages": {"banner": {"ctrl": {}, "pools": ["admob"]}}
            },
            "interstitials": {
                "pools": {"unity": {"preload_strategy": "Static", "ad_unit_list": ["game a", "game b2", "game c"]}},
                "pages": {"Before": {"ctrl": {}, "pools": ["unity"]}}
            },
            "videos": {
                "pools": {"unity": {"preload_strategy": "Static", "ad_unit_list": ["game v"]}},
                "pages": {"Relive": {"ctrl": {}, "pools": ["unity"]}}
            }
        }
    })",
                    files.baseWritablePath() + "ad.json");
    // Points the start at the file just written, which therefore has to be on disk before init()
    // runs.
    configure("[ad_init]\nfile_path = ad.json\n[GDPR]\nmin_banner_show_level = 0");
    AdWorthUtils& worth = worthWithTables();
    worth._country = "US";
    // Prices rise from "game a" to "game c", so the dearest interstitial is known before the show.
    worth.setEcpmForAdKey("game a", 1);
    worth.setEcpmForAdKey("game b2", 2);
    worth.setEcpmForAdKey("game c", 3);
    Servers::current().time = "";
    KestroSdk::getInstance()->init(nullptr, 1, 1);
    // Leaves time for the start and for the first loading pass, since the checks below rely on
    // units that are already loaded.
    pass(15);
    ASSERT_TRUE(AdUtils::shared()->isInitialized());

    AdBidder* const bidder =
        AdBidderFactory::getInstance()->getOrCreateAdapter(AdShowType::INTERSTITIAL, "facebook", "game f");
    // The answer is the dearest unit that costs strictly less than the bid. 2.5 finds "game b2" at
    // 2; a bid of 2.0 equals that price and so finds "game a" at 1; nothing lies below 0.5, and
    // the bidder's own id comes back.
    for (const auto& [price, nearest] :
         {std::pair(2.5f, "game b2"), std::pair(2.0f, "game a"), std::pair(0.5f, "game f")}) {
        bidder->_lastPrice = price;
        EXPECT_EQ(AdUtils::shared()->getAdKeyPriceLessThanBidder("game f"), nearest);
    }
    // The bidder is shared, and a price set by hand must not count in the auctions that follow.
    bidder->_lastPrice = 0;

    // Reports name the loading pass, whoever asked the bidder.
    calls();
    bidder->preloadAd(nullptr);
    pass(3);
    const std::vector<SentEvent> reports = sent();
    const auto report = std::find_if(reports.begin(), reports.end(),
                                     [](const SentEvent& event) { return event.name == "RequestTime"; });
    // Stops the test when no such report was sent, because the next check reads through the
    // iterator.
    ASSERT_NE(report, reports.end());
    EXPECT_EQ(report->properties["zubctm_other_idx"],
              AdPreloader::shared(AdShowType::INTERSTITIAL)->getOtherIdx());

    const int shows = AdWorthStatistic::getInstance()->adShow_All();
    int code = 0;
    calls();
    AdUtils::shared()->getInterstitialUtils()->show(
        "Before", [&](const InterstitialShowResult& result) { code = result.code; });
    // The show request goes out within the call, before any time passes. Reading it also empties
    // the record, so the list taken after the wait holds only what the show led to.
    EXPECT_EQ(adCalls()[0], "show,game c");
    // Gives the ad time to be shown and closed and the next request time to go out. The result
    // callback writes to code, which has to live until then.
    pass(4);
    EXPECT_EQ(code, InterstitialShowResult::Closed);
    const Texts asked = adCalls();
    // Exactly one request: none would leave the page without a next ad, and two would mean that
    // closing started loading twice.
    EXPECT_EQ(std::count(asked.begin(), asked.end(), "preload,game c"), 1) << "the next ad is on its way";
    EXPECT_EQ(AdWorthStatistic::getInstance()->adShow_All(), shows + 1);
    EXPECT_TRUE(AdUtils::shared()->getVideoUtils()->hasVideo("Relive"));
}
