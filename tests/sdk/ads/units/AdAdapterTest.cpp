/*
 * Ad units are taken through loading, ageing, showing and recording, with the network played by
 * the test phone. Requests and answers pass through frames, so pass() moves time on until they
 * arrive, while a change of clock.now alone ages an ad without running a frame. The listener
 * methods write down what each unit tells, and take() empties that list between steps.
 */
#include "sdk/ads/units/AdAdapter.h"

#include "sdk/ads/AdsTest.h"
#include "sdk/ads/pages/AdConfig.h"

using namespace ad;

class AdAdapterTest : public AdsTest, public AdPreloadListener, public AdBannerShowListener {
protected:
    void onLoadSuccess(AdAdapter* unit) override {
        heard.push_back("loaded " + unit->_adId);
        requestTime = unit->getRequestTime();
    }
    void onLoadTimeout(AdAdapter* unit) override { heard.push_back("timeout " + unit->_adId); }
    void onLoadFail(AdAdapter* unit) override { heard.push_back("failed " + unit->_adId); }
    void onExpired(AdAdapter* unit) override { heard.push_back("expired " + unit->_adId); }
    void onBannerAdShown(AdAdapter* unit) override { heard.push_back("shown " + unit->_adId); }
    void onBannerAdShowFailed(std::string) override {}
    void onBannerAdClicked(AdAdapter*) override {}

    Texts take() { return std::exchange(heard, {}); }

    Texts heard;
    int requestTime = -1;
};

TEST_F(AdAdapterTest, AsksTheNetworkForOneAdAtATime) {
    for (const char* adId : {"turn1", "turn2", "turn3"}) {
        makeUnit(AdShowType::INTERSTITIAL, adId, "unity")->preload(this);
    }
    // Drops the calls made so far, so that the list below starts with the requests.
    calls();
    pass(0.5);
    // The requests wait for their turn: none after 0.5 seconds, the first by 0.7 and the other two
    // by 1.9.
    EXPECT_EQ(adCalls(), Texts());
    pass(0.2);
    EXPECT_EQ(adCalls(), Texts({"preload,turn1"}));
    pass(1.2);
    EXPECT_EQ(adCalls(), Texts({"preload,turn2", "preload,turn3"}));
    pass(1);
    EXPECT_EQ(take(), Texts({"loaded turn1", "loaded turn2", "loaded turn3"}));
}

TEST_F(AdAdapterTest, AnAdIsGoodForTwentyMinutes) {
    AdAdapter* const unit = makeUnit(AdShowType::VIDEO, "good");
    EXPECT_FALSE(unit->isReady());
    unit->preload(this);
    pass(2);
    EXPECT_EQ(take(), Texts({"loaded good"}));
    // Twenty minutes are 1200 seconds: at an age of 1199 the ad is still good, at 1200 it is not.
    clock.now = unit->_loadedTime + 1199;
    EXPECT_TRUE(unit->isReady());
    EXPECT_EQ(take(), Texts());
    clock.now += 1;
    EXPECT_FALSE(unit->isReady());
    // Each question about an expired ad tells the listener again, so asking is not without effect.
    EXPECT_FALSE(unit->isReady());
    EXPECT_EQ(take(), Texts({"expired good", "expired good"}));
    load("good");
    EXPECT_TRUE(unit->isReady());
    // Now lies before the time of loading, and such an ad does not count as ready.
    clock.now -= 1300;  // it was ahead
    EXPECT_FALSE(unit->isReady());
}

TEST_F(AdAdapterTest, AnAdAgesWhileTheGameRests) {
    AdAdapter* const unit = makeUnit(AdShowType::VIDEO, "old");
    unit->preload(this);
    pass(0.7);
    phone<void>("tick", 1.0);  // the answer comes while no frame is played
    // The age counts from the network's answer, not from the frame that delivers it. Otherwise the
    // ad would be new when the frame comes and pass as ready.
    clock.now += 1200;
    frame(0);
    EXPECT_EQ(take(), Texts({"loaded old"}));
    EXPECT_FALSE(unit->isReady());
    EXPECT_EQ(requestTime, 0) << "the network was fast";
}

TEST_F(AdAdapterTest, GivesUpWithoutAnAnswer) {
    answer("AdUtils.preload", "silent");
    AdAdapter* const unit = makeUnit(AdShowType::INTERSTITIAL, "lost");
    unit->preload(this);
    pass(20);
    // A second request does not begin the wait anew: the timeout comes between 64 and 65.2 seconds
    // after the first one, not 20 seconds later. The first listener still hears of it.
    unit->preload();
    pass(44);
    EXPECT_EQ(take(), Texts());
    send("AdJniHelper.onSdkAdContinue", {"lost"}, true);
    pass(1.2);
    EXPECT_EQ(take(), Texts({"timeout lost"})) << "also when the network goes on by itself";
    EXPECT_EQ(unit->getStateString(), "LoadFailed");
    // An answer that comes after the timeout still makes the unit ready. One for an id without a
    // unit must do no harm.
    send("AdJniHelper.nativeOnAdLoaded", {"lost"}, true);
    send("AdJniHelper.nativeOnAdLoaded", {"never made"}, true);
    pass(0.1);
    EXPECT_TRUE(unit->isReady());
}

TEST_F(AdAdapterTest, SomeNetworksNeedAPriceForThePlayersCountry) {
    const struct {
        const char* platform;
        AdShowType type;
        bool needsPrice;
    } cases[] = {{"pangle", AdShowType::VIDEO, true},
                 {"smaato", AdShowType::BANNER, true},
                 {"admob", AdShowType::BANNER, false}};
    // Where a price is needed, the country has to be known too: a price of 1 without a country is
    // not enough, nor is a price of 0 in a known one. The admob banner can load in each of these
    // states.
    for (const auto& [platform, type, needsPrice] : cases) {
        const std::string adId = std::string("country ") + platform;
        AdAdapter* const unit = makeUnit(type, adId, platform);
        AdWorthUtils::getInstance()->_country.clear();
        setPrice(adId, 1);
        EXPECT_EQ(unit->isCanLoad(), !needsPrice) << platform;
        AdWorthUtils::getInstance()->_country = "DE";
        EXPECT_TRUE(unit->isCanLoad()) << platform;
        setPrice(adId, 0);
        EXPECT_EQ(unit->isCanLoad(), !needsPrice) << platform;
    }
}

TEST_F(AdAdapterTest, ABannerIsReadyOnceForEachLoad) {
    makeUnit(AdShowType::BANNER, "ban");
    AdAdapter* const unit = load("ban");
    EXPECT_TRUE(unit->isReady());
    unit->showBanner(this);
    pass(0.2);
    EXPECT_EQ(take(), Texts({"shown ban"}));
    EXPECT_FALSE(unit->isReady());
    calls();
    // Hiding and showing again reach the network but use the banner already shown; the next show
    // needs a new load.
    unit->visibleHide();
    unit->visibleShow();
    EXPECT_EQ(adCalls(), Texts({"hideBanner,ban", "showBanner,ban"}));

    load("ban");
    EXPECT_TRUE(unit->isReady());
    // The state outweighs the ad that has just been loaded.
    unit->_state = AdAdapterState::Unavailable;
    EXPECT_FALSE(unit->isReady());
}

// The network that reports what it pays gets three seconds for that.
TEST_F(AdAdapterTest, RecordsEachShowOnce) {
    // How often, and what all shows were worth.
    const auto report = [&](const char* native, const Texts& arguments) {
        // The id comes first in the arguments, as the totals are looked up by it. The short pass
        // lets the event be handled before they are read.
        send(std::string("AdJniHelper.") + native, arguments, true);
        pass(0.1);
        const AdWorthDataUtils& totals = *AdWorthDataUtils::getInstance();
        return engine::format("%d %g", totals.getUserTotalAdShowForKey(arguments[0]),
                              totals.getUserTotalAdWorthForAdKey(arguments[0]));
    };
    emptyTotals();
    makeUnit(AdShowType::INTERSTITIAL, "paid");
    makeUnit(AdShowType::INTERSTITIAL, "other", "unity");
    setPrice("paid", 3);
    setPrice("other", 2);
    // The setting is static, so the old value is kept and put back at the end.
    const std::string mediation = std::exchange(AdConfig::_mediation, "amm");
    // This unit does not wait for a paid event and is recorded at once with its set price of 2.
    EXPECT_EQ(report("nativeOnAdShow", {"other"}), "1 2");
    EXPECT_EQ(report("nativeOnAdmobPaidEvent", {"paid", "0.5"}), "0 0") << "nothing was shown yet";
    // The show is held back for the paid event, which then gives the worth: 0.5 and not the set
    // price of 3. The same event again finds no show waiting.
    EXPECT_EQ(report("nativeOnAdShow", {"paid"}), "0 0");
    EXPECT_EQ(report("nativeOnAdmobPaidEvent", {"paid", "0.5"}), "1 0.5");
    EXPECT_EQ(report("nativeOnAdmobPaidEvent", {"paid", "0.5"}), "1 0.5");
    report("nativeOnAdShow", {"paid"});
    setPrice("paid", 9);  // of the next ad
    pass(3.1);
    // No paid event came in time, so the show was recorded at 3, the price when it was shown, not
    // the later 9: 0.5 + 3 = 3.5. The late event adds nothing.
    EXPECT_EQ(report("nativeOnAdmobPaidEvent", {"paid", "0.5"}), "2 3.5");
    AdConfig::_mediation = mediation;
}
