/*
 * Loaded units and bidders with a price compete in one auction, and the bidders' networks are told
 * of the outcome. open() builds both sides from plain prices and puts the price into each name, so
 * that the calls that reach the phone show who won, who lost and which price was told. Winning
 * also starts the loading of the bidder's ad, which holds up the next auction until it is done.
 */
#include "sdk/ads/units/AdAuction.h"

#include "sdk/ads/AdsTest.h"

using namespace ad;

class AdAuctionTest : public AdsTest {
protected:
    // Units that are loaded and bidders with a price, each named by its own.
    AdAuction* open(const std::string& name, const std::vector<float>& units,
                    const std::vector<float>& bids) {
        engine::RefPtr<AdPool> pool(new AdPool("admob", AdShowType::VIDEO));
        for (const float price : units) {
            const std::string adId = engine::format("%s unit %g", name.c_str(), price);
            // Called directly, this makes the unit loaded without a request or a wait.
            makeUnit(AdShowType::VIDEO, adId)->sdkCallbackOnAdLoaded();
            pool->_adKeys.push_back(adId);
            setPrice(adId, price);
        }
        AdPools pools;
        pools.insert("admob", pool);
        AdBidders bidders;
        for (const float price : bids) {
            const std::string adId = engine::format("%s bid %g", name.c_str(), price);
            AdBidder* const bidder = makeBidder(AdShowType::VIDEO, "pangle", adId);
            bidder->nativeCallbackOnPriceReady(price);
            bidders["pangle"].pushBack(bidder);
        }
        auction = AdAuction::create(AdShowType::VIDEO)->init(pools, bidders);
        return auction;
    }

    engine::RefPtr<AdAuction> auction;
};

TEST_F(AdAuctionTest, TheDearestWinsIfItReachesTheLowestPrice) {
    // In the first case the bid of 2 wins and is told 1.0, the next best price, while the loser is
    // told the winning 2.0. In the second no price reaches 2.5, so both bids lose and are told
    // that limit. A winning unit has no network to tell, and a winner without rivals is told 0.0.
    const struct {
        const char* name;
        std::vector<float> units, bids;
        float lowest;
        Texts told;  // by the networks' names
    } cases[] = {
        {"bidder",
         {1},
         {2, 0.5f},
         1.5f,
         {"bidNotifyLoss,bidder bid 0.5,2.0", "bidNotifyWin,bidder bid 2,1.0"}},
        {"rules", {1}, {2, 0.5f}, 2.5f, {"bidNotifyLoss,rules bid 0.5,2.5", "bidNotifyLoss,rules bid 2,2.5"}},
        {"unit", {3}, {2}, 0, {"bidNotifyLoss,unit bid 2,0.0"}},
        {"alone", {}, {2}, 0, {"bidNotifyWin,alone bid 2,0.0"}},
        {"nobody", {}, {}, 0, {}},
    };
    for (const auto& [name, units, bids, lowest, told] : cases) {
        setLowestPrice(lowest);
        open(name, units, bids);
        calls();
        auction->doAuction();
        Texts heard = adCalls();
        // The order of the calls does not matter here; the expected lists are written in sorted
        // order.
        std::sort(heard.begin(), heard.end());
        EXPECT_EQ(heard, told) << name;
    }
}

TEST_F(AdAuctionTest, WaitsUntilTheWinnerHasLoaded) {
    open("wait", {}, {2});
    // The bid counts with its price although its ad has not been loaded yet.
    EXPECT_EQ(auction->getCurrentMaxLoadedAdPrice().price, 2);
    auction->doAuction();
    AdBidder* const second = makeBidder(AdShowType::VIDEO, "pangle", "wait second");
    AdBidders more;
    more["pangle"].pushBack(second);
    auction->init({}, more);
    second->nativeCallbackOnPriceReady(1);
    auction->doAuction();
    // The first winner is still loading, so the new bidder is left as it was. Two seconds later
    // the ad is there, and the same call starts the second one.
    EXPECT_EQ(second->getStateString(), "PRICE_READY");
    pass(2);
    auction->doAuction();
    EXPECT_EQ(second->getStateString(), "PRELOADING_AD");
}

TEST_F(AdAuctionTest, RoundsPricesForStatistics) {
    // Prices move to steps that are not plain hundredths: 0.5 goes up to 0.54 and 0.1 down to
    // 0.09. Even 0 gives 0.03, and 100 comes down to 89.02.
    const struct {
        float price, rounded;
    } cases[] = {{0.5f, 0.54f}, {100, 89.02f}, {0, 0.03f}, {0.1f, 0.09f}};
    for (const auto& [price, rounded] : cases)
        EXPECT_EQ(AdAuction::getStatisticPrice(price), rounded) << price;
}
