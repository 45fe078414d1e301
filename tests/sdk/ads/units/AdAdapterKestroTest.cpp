/*
 * A house ad unit is loaded and shown through two replaced functions of HouseAds, which have an ad
 * or not as hasAd says. The test object is the listener for both steps and writes down what it
 * hears. No frame is run in between, so each answer has to come within the call itself.
 */
#include "sdk/ads/units/AdAdapterKestro.h"

#include "sdk/ads/AdsTest.h"
#include "sdk/bridge/AdConditionGameResume.h"
#include "sdk/core/AdGlobalData.h"

using namespace ad;

class AdAdapterKestroTest : public AdsTest, public AdPreloadListener, public AdIntersitialShowListener {
protected:
    AdAdapterKestroTest() {
        HouseAds::current().hasInterstitial = [this](const std::string& place) {
            return hasAd && place == "house";
        };
        HouseAds::current().openInterstitial = [this](const std::string&, AdAdapter* unit) {
            if (hasAd) unit->sdkCallbackOnAdShow();
            return hasAd;
        };
    }
    // Both marks belong to objects that outlive the test.
    ~AdAdapterKestroTest() override {
        AdGlobalData::getInstance()->_isKestroAdActivate = true;
        AdConditionGameResume::shared()->_adOnScreen = false;
    }

    void onLoadSuccess(AdAdapter*) override { heard.push_back("loaded"); }
    void onLoadFail(AdAdapter*) override { heard.push_back("none"); }
    void onIntersitialAdShown(AdAdapter*) override { heard.push_back("shown"); }
    void onIntersitialAdShowFailed(std::string message) override { heard.push_back(message); }

    // Gives what was heard since the last call, the step included, and leaves the list empty for
    // the next one.
    Texts after(const std::function<void()>& step) {
        step();
        return std::exchange(heard, {});
    }

    bool hasAd = true;
    Texts heard;
};

TEST_F(AdAdapterKestroTest, HouseAdsLoadAtOnceAndForOneShow) {
    AdAdapter& unit = *makeUnit(AdShowType::INTERSTITIAL, "house", "kestro");
    const auto preload = [&] { unit.preload(this); };
    const auto show = [&] { unit.show(this); };
    EXPECT_EQ(after(preload), Texts({"loaded"}));
    EXPECT_TRUE(unit.isReady());
    EXPECT_EQ(after(show), Texts({"shown"}));
    EXPECT_FALSE(unit.isReady());
    EXPECT_TRUE(AdConditionGameResume::shared()->_adOnScreen);

    // Nothing closes the ad here, so the mark is taken back by hand to see whether a failed show
    // sets it.
    AdConditionGameResume::shared()->_adOnScreen = false;
    preload();
    // The ad is gone between loading and showing.
    hasAd = false;
    heard.clear();
    EXPECT_EQ(after(show), Texts({"Kestro No Fill"}));
    EXPECT_FALSE(AdConditionGameResume::shared()->_adOnScreen);
    EXPECT_EQ(after(preload), Texts({"none"}));

    hasAd = true;
    // There is an ad again, so the switch alone makes both steps fail.
    AdGlobalData::getInstance()->_isKestroAdActivate = false;
    EXPECT_EQ(after(preload), Texts({"none"}));
    EXPECT_EQ(after(show), Texts({"Kestro was set not to show"}));
}
