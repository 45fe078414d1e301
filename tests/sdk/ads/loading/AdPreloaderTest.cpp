/*
 * Checks in which order a preloader asks pools and bidders, what starts or delays a pass, and what
 * it reports. The helper make() builds pools and bidders, joins them in an auction and hands all
 * three to a preloader; preloadAllAd() then begins a pass and pass() moves time on. Units are
 * found in shared factories by their ids, so each case puts its own name into them and callsOf()
 * strips it again. Bidders from makeBidder() get their price from the network, whereas the bare
 * admob bidder waits for the test to give one.
 */
#include "sdk/ads/loading/AdPreloader.h"

#include "engine/files/UserStore.h"
#include "sdk/ads/floors/StrategyConfigUtils.h"
#include "sdk/ads/loading/LoadingTest.h"
#include "sdk/ads/pages/AdConfig.h"
#include "sdk/ads/shows/AdWorthStatistic.h"

using namespace ad;

constexpr AdShowType inter = AdShowType::INTERSTITIAL;

class AdPreloaderTest : public LoadingTest {
protected:
    // The preloaders are retained and outlive their test, so whatever they still have planned gets
    // time to run out here and does not reach into the next test.
    ~AdPreloaderTest() override { pass(100); }

    // Each unit is named by its pool. Bidders get a "bid" behind their network's name.
    AdPreloader* make(int kind, const std::string& name, const Texts& poolNames, const Texts& bidderNames) {
        AdPools pools;
        AdBidders bidders;
        // Stays null when the case has no admob bidder; the table test below uses that to tell the
        // cases apart.
        admob = nullptr;
        for (const std::string& pool : poolNames) {
            pools.insert(pool, makePool(pool, inter, {name + " " + pool}));
        }
        for (const std::string& network : bidderNames) {
            const std::string adId = name + " " + network + " bid";
            if (network == "admob") {
                // Built directly and not through makeBidder(), so that the test itself decides
                // when a price or an error arrives.
                admob = new AdBidder(AdAdapterFactory::getInstance()->getOrCreateBidderAdapter(
                    AdType_Interstitial_Admob_Bid, adId, adId, network));
                bidders[network].pushBack(admob);
            } else {
                bidders[network].pushBack(makeBidder(inter, network, adId));
            }
        }
        // The auction gets the same pools and bidders as the preloader, and has to exist first
        // because the preloader takes it in init().
        AdAuction* const auction = AdAuction::create(inter)->init(pools, bidders);
        AdPreloader* const preloader = AdPreloader::create(inter, kind)->init(auction, pools, bidders);
        // Nothing else here holds the preloader, and the scheduled steps of a pass need it to live
        // beyond this call.
        preloader->retain();
        calls();
        return preloader;
    }

    // Without the name of the case.
    static Texts callsOf(const std::string& name) {
        Texts list = adCalls();
        for (std::string& call : list) {
            // Takes out the name and the space after it, once per call: for the case "serial",
            // "preload,serial unity" becomes "preload,unity".
            if (const size_t at = call.find(name + " "); at != call.npos) call.erase(at, name.size() + 1);
        }
        return list;
    }

    AdBidder* admob = nullptr;  // of the latest case
};

// The network that has both is asked for a price by hand. "-" stands between the start and the rest of a
// pass.
TEST_F(AdPreloaderTest, PoolsAndBiddersTakeTheirTurns) {
    // A win notice carries the price of the runner-up and a loss notice that of the winner. Alone,
    // pangle wins against 0.0; when admob offers 2 against pangle's 1, admob hears 1.0 and pangle
    // hears 2.0.
    const std::string unity = "preload,unity", pangle = "bidQueryPrice,pangle bid",
                      both = "bidQueryPrice,admob bid", pool = "preload,admob",
                      pangleWins = "bidNotifyWin,pangle bid,0.0", panglesAd = "preload,pangle bid",
                      bothWins = "bidNotifyWin,admob bid,1.0", pangleLoses = "bidNotifyLoss,pangle bid,2.0",
                      bothsAd = "preload,admob bid";
    // With kind 0 the pools go first and the bidders follow later; with kind 1 both go at once. In
    // these two, the pool of a network that also bids waits for that bid and is asked only if it
    // fails. Kind 2 turns this round: the admob pool goes at once and the admob bidder comes after
    // it.
    const struct {
        int kind;
        const char* name;
        Texts pools, bidders;
        float price;  // of the network that has both; 0 for none
        Texts calls;
    } cases[] = {
        {0, "serial", {"unity"}, {"pangle"}, 0, {unity, "-", pangle, pangleWins, panglesAd}},
        {1, "parallel", {"unity"}, {"pangle"}, 0, {unity, pangle, "-", pangleWins, panglesAd}},
        {2, "led", {"unity"}, {"pangle"}, 0, {unity, pangle, "-", pangleWins, panglesAd}},
        {0, "only pool", {"unity"}, {}, 0, {unity, "-"}},
        {0, "only bid", {}, {"pangle"}, 0, {pangle, pangleWins, "-", panglesAd}},

        {0,
         "serial no bid",
         {"admob", "unity"},
         {"admob", "pangle"},
         0,
         {unity, "-", both, pangle, pool, pangleWins, panglesAd}},
        {1,
         "parallel no bid",
         {"admob", "unity"},
         {"admob", "pangle"},
         0,
         {unity, both, "-", pangle, pool, pangleWins, panglesAd}},
        {2,
         "led no bid",
         {"admob", "unity"},
         {"admob", "pangle"},
         0,
         {pool, unity, "-", both, pangle, pangleWins, panglesAd}},
        {0,
         "serial both",
         {"admob", "unity"},
         {"admob", "pangle"},
         2,
         {unity, "-", both, pangle, bothWins, pangleLoses, bothsAd}},
        {1,
         "parallel both",
         {"admob", "unity"},
         {"admob", "pangle"},
         2,
         {unity, both, "-", pangle, bothWins, pangleLoses, bothsAd}},
    };
    for (const auto& [kind, name, pools, bidders, price, expected] : cases) {
        make(kind, name, pools, bidders)->preloadAllAd();
        // Short enough to catch just the requests of the first turn; what comes later is added
        // behind the "-".
        pass(1.3);
        Texts heard = callsOf(name);
        heard.push_back("-");
        pass(2.7);
        // With kind 2 the admob pool has loaded before any price arrives, so its unit cannot be
        // expected to be unavailable below.
        const bool isPoolLoaded = kind == 2 || !admob;
        // The 4 seconds up to here have let the price request go out in every kind, so the answer
        // meets a bidder that is waiting for it.
        if (admob && price > 0) admob->nativeCallbackOnPriceReady(price);
        if (admob && price == 0) admob->nativeCallbackOnPriceError("");
        pass(4);
        for (const std::string& call : callsOf(name)) heard.push_back(call);
        EXPECT_EQ(heard, expected) << name;
        // What remains are the cases of kind 0 and 1 in which admob's bid won. There the pool's
        // own unit must never have been loaded.
        if (isPoolLoaded || price == 0) continue;
        const AdAdapter* const unit =
            AdAdapterFactory::getInstance()->getAdapter(name + std::string(" admob"));
        EXPECT_EQ(unit->getStateString(), "Unavailable") << name;
    }
}

TEST_F(AdPreloaderTest, StartsWhenThereIsANetworkAndNoRuleAgainstIt) {
    AdPreloader& preloader = *make(1, "when", {"unity"}, {});
    const Texts preload = {"preload,unity"};
    preloader.firstPreloadAllPool();
    // The first pass is put off: nothing may go out after 4.9 seconds, and the request must be
    // there after 5.9.
    pass(4.9);
    EXPECT_EQ(callsOf("when"), Texts());
    pass(1);
    EXPECT_EQ(callsOf("when"), preload);
    pass(2);

    // Without its ad the unit needs a new request, so an empty list below really means that no
    // pass has started.
    AdAdapterFactory::getInstance()->getAdapter("when unity")->releaseRes();
    setRules(R"("StopPreload": {"adShowType": ["INTERSTITIAL"]})");
    preloader.preloadAllAd();
    pass(1);
    setRules("");
    answer("platform.isNetworkAvailable", "false");
    preloader.preloadAllAd();
    pass(100);
    preloader.preloadAllAd();
    // Counted from the first call without a network, this is 100 + 79.9 = 179.9 seconds and still
    // too early; one second later the request is out. The call made at 100 seconds neither starts
    // the pass nor puts it off.
    pass(79.9);
    EXPECT_EQ(callsOf("when"), Texts());
    pass(1);
    EXPECT_EQ(callsOf("when"), preload);
}

TEST_F(AdPreloaderTest, SomePoolsWaitForOthersToStartThem) {
    AdPools pools;
    pools.insert("unity", makePool("unity", inter, {"manual"}, "Manual"));
    pools.insert("admob_bidding_bind",
                 makePool("admob_bidding_bind", inter, {"bound"}, "ADMOB_SPECIAL_BIND"));
    AdPool* const withoutStrategy = makePool("fyber", inter, {"no strategy"});
    // A pool may have no loader at all, as happens with an unknown strategy, and neither the
    // auction nor the preloader may stumble over it.
    withoutStrategy->_poolPreloader = nullptr;
    pools.insert("fyber", withoutStrategy);
    AdBidders bidders;
    bidders["pangle"].pushBack(makeBidder(inter, "pangle", "alone"));
    AdPreloader* const preloader =
        AdPreloader::create(inter, 0)->init(AdAuction::create(inter)->init(pools, bidders), pools, bidders);
    preloader->retain();
    calls();
    preloader->preloadAllAd();
    pass(1);
    // Kind 0 would let bidders wait for pools, but none of these three pools starts by itself, so
    // the bidder is asked within the first second.
    EXPECT_EQ(adCalls(), Texts({"bidQueryPrice,alone"})) << "bidders do not wait for them";
    AdConfig::_useSpecialBind = true;
    preloader->preloadAllAd();
    pass(1);
    // The flag is static and would change the passes of later tests.
    AdConfig::_useSpecialBind = false;
    const Texts last = adCalls();
    // Only this one request is counted, since the second pass may cause others as well.
    EXPECT_EQ(std::count(last.begin(), last.end(), "preload,bound"), 1);
}

// The server's bids come at their own time.
TEST_F(AdPreloaderTest, APoolDoesNotWaitForTheBiddingServer) {
    // Here the admob bidder comes from makeBidder(). Its pool is asked at once in both kinds,
    // unlike the admob pool in the table above, which waits for its bid.
    for (const int kind : {0, 1}) {
        const std::string name = "server " + std::to_string(kind);
        AdPools pools;
        pools.insert("admob", makePool("admob", inter, {name}));
        AdBidders bidders;
        bidders["admob"].pushBack(makeBidder(inter, "admob", name + " bid"));
        AdAuction* const auction = AdAuction::create(inter)->init(pools, bidders);
        AdPreloader* const preloader = AdPreloader::create(inter, kind)->init(auction, pools, bidders);
        preloader->retain();
        calls();
        preloader->preloadAllAd();
        pass(1);
        EXPECT_EQ(adCalls(), Texts({"preload," + name}));
        pass(2);
    }
}

TEST_F(AdPreloaderTest, APriceDoesNotWaitForBiddersThatMayNotBeAsked) {
    AdPreloader* const preloader = make(1, "rule", {}, {"inmobi", "pangle"});
    // pangle has its price before the pass begins, so no price request is expected. With inmobi
    // kept back by the rule, the auction can be settled within a second.
    AdBidderFactory::getInstance()->getBidder("rule pangle bid")->nativeCallbackOnPriceReady(2);
    setRules(R"("StopPreload": {"adId": ["rule inmobi bid"]})");
    preloader->preloadAllAd();
    pass(1);
    EXPECT_EQ(callsOf("rule"), Texts({"bidNotifyWin,pangle bid,0.0", "preload,pangle bid"}));
}

TEST_F(AdPreloaderTest, TellsAnalyticsOfItsPasses) {
    // The stored 4 becomes 5 for this pass and the session number is 9, which gives the first and
    // last part of "5_1_9".
    engine::UserStore::getInstance()->setInt("1_KestroAdPreloadIdx", 4);
    StrategyConfigUtils::getInstance()->_sessionNum = 9;
    AdPools pools;
    Texts names;
    for (int i = 10; i < 32; ++i) {
        names.push_back("tell " + std::to_string(i));
        AdWorthStatistic::getInstance()->insertValueToMap(
            names.back(), {names.back(), inter, AdType_Interstitial_Unity, "unity", i});
    }
    pools.insert("unity", makePool("unity", inter, names));
    for (const std::string& name : names) {
        // Marks the units as loaded without a request, so that the report has a full list of
        // loaded ads.
        AdAdapterFactory::getInstance()->getAdapter(name)->sdkCallbackOnAdLoaded();
    }
    setPrice("tell 20", 3);
    AdAuction* const auction = AdAuction::create(inter)->init(pools, {});
    AdPreloader* const preloader = AdPreloader::create(inter, 1)->init(auction, pools, {});
    preloader->retain();
    auction->updateAllBiddables();
    calls();
    preloader->preloadAllAd();
    preloader->sendOnPauseEvent();
    pass(1);
    std::map<std::string, json11::Json> events;
    // Later events of the same name replace earlier ones, so the size checked below is the number
    // of different names.
    for (const SentEvent& event : sent()) events[event.name] = event.properties;
    ASSERT_EQ(events.size(), 4u);
    const json11::Json start = events["Ad_Request_Start"], units = events["CurrentAdPoolInfo"];
    EXPECT_EQ(start["zubctm_other_idx"].string_value(), "5_1_9");
    // Each entry, such as "105_10,", has 7 characters. Units 10 to 23 are 14 entries and fill 98
    // of them; the other 8 entries go on in the next property.
    EXPECT_EQ(start["zubctm_loaded_ad_0"].string_value().size(), 98u);
    EXPECT_EQ(start["zubctm_loaded_ad_1"].string_value(),
              "105_24,105_25,105_26,105_27,105_28,105_29,105_30,105_31,");
    // The unit with a price comes first, and the others keep their order behind it: tell 10 at
    // place 1, and so tell 18 at place 9. The list is cut after ten units.
    EXPECT_EQ(units["zubctm_ad_info_0"].string_value(), "105;tell 20;3.00");
    EXPECT_EQ(units["zubctm_ad_info_9"].string_value(), "105;tell 18;0.00");
    EXPECT_TRUE(units["zubctm_ad_info_10"].is_null());
    EXPECT_EQ(events["RequestTime"]["zubctm_type"].string_value(), "pool");
    EXPECT_EQ(events["OnPause"]["zubctm_ad_format"].string_value(), "inter");
}
