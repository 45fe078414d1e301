/*
 * Drives an AdPreloader through a table of cases and compares the platform calls it causes, in
 * their order, with a written list. make() builds units that carry the name of the case, hands the
 * same pools and bidders to an auction and to the preloader, and drops the calls made so far. The
 * test then starts preloading, lets time pass, and reads the calls through callsOf(), which takes
 * the name out again.
 */
#include "Classes_Ad/AdPreloader.h"

#include "Classes_Ad/FloorServices.h"
#include "Classes_Ad/LoadingTest.h"
#include "engine/files/UserStore.h"
#include "sdk/ads/AdConfig.h"

using namespace ad;

constexpr AdShowType inter = AdShowType::INTERSTITIAL;

class AdPreloaderTest : public LoadingTest {
protected:
    // The order matters: what comes due while time passes still finds the services connected.
    // Emptying them afterwards keeps this test's services from the next one.
    ~AdPreloaderTest() override {
        pass(100);
        FloorServices::connected() = {};
    }

    // Each unit is named by its pool. Bidders get a "bid" behind their network's name.
    AdPreloader* make(int kind, const std::string& name, const Texts& poolNames, const Texts& bidderNames) {
        AdPools pools;
        AdBidders bidders;
        for (const std::string& pool : poolNames) {
            pools.insert(pool, makePool(pool, inter, {name + " " + pool}));
        }
        for (const std::string& network : bidderNames) {
            // For "serial" and "pangle" this is "serial pangle bid".
            const std::string adId = name + " " + network + " bid";
            // One network's bids usually come from the bidding server.
            AdBidder* const bidder =
                network == "admob" ? new AdBidder(AdAdapterFactory::getInstance()->getOrCreateBidderAdapter(
                                         AdType_Interstitial_Admob_Bid, adId, adId, network))
                                   : AdBidderFactory::getInstance()->getOrCreateAdapter(inter, network, adId);
            bidders[network].pushBack(bidder);
        }
        AdAuction* const auction = AdAuction::create(inter)->init(pools, bidders);
        AdPreloader* const preloader = AdPreloader::create(inter, kind)->init(auction, pools, bidders);
        preloader->retain();
        calls();
        return preloader;
    }

    // Without the name of the case.
    static Texts callsOf(const std::string& name) {
        Texts list = adCalls();
        for (std::string& call : list) {
            // Cuts the name and the space after it, so "preload,serial unity" becomes
            // "preload,unity" and the expected lists need not repeat the case.
            if (const size_t at = call.find(name + " "); at != call.npos) call.erase(at, name.size() + 1);
        }
        return list;
    }
};

TEST_F(AdPreloaderTest, PoolsAndBiddersTakeTheirTurns) {
    const struct {
        int kind;
        const char* name;
        Texts calls;
    } cases[] = {
        {0,
         "serial",
         {"preload,unity", "bidQueryPrice,pangle bid", "bidNotifyWin,pangle bid,0.0", "preload,pangle bid"}},
    };
    for (const auto& [kind, name, expected] : cases) {
        AdPreloader* const preloader = make(kind, name, {"unity"}, {"pangle"});
        preloader->preloadAllAd();
        pass(8);
        EXPECT_EQ(callsOf(name), expected) << name;
    }
}
