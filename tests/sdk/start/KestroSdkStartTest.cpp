// The SDK starts once in a program, so its start has one of its own.

#include <algorithm>

#include "engine/files/FileUtils.h"
#include "engine/files/UserStore.h"
#include "platform/jni/JavaTest.h"
#include "sdk/KestroSdk.h"
#include "sdk/ads/pages/AdUtils.h"
#include "sdk/ads/shows/AdWorthDataUtils.h"
#include "sdk/core/KestroFile.h"
#include "sdk/core/KestroUserData.h"
#include "sdk/core/Servers.h"
#include "sdk/tracking/GTUser.h"

using Texts = std::vector<std::string>;

// The fixture is itself the delegate handed to `init`, so a callback from the Java side ends up in
// `opened`.
class KestroSdkStart : public JavaTest, public KestroDelegate {
protected:
    KestroSdkStart() {
        engine::FileUtils::getInstance()->addSearchPath("res");
        Servers::current().time = "";
    }

    void kestroInterstitialAdCallback(const std::string& position) override { opened = position; }
    void kestroInterstitialAdOpen() override {}
    void kestroInterstitialAdClose() override {}
    void bannerFirstShowCallback() override {}

    KestroSdk& sdk = *KestroSdk::getInstance();
    KestroFile& kept = *KestroFile::getInstance();
    std::string opened;
};

TEST_F(KestroSdkStart, StartsItsPartsInOrder) {
    EXPECT_EQ(KestroGame::getInstance()->getKestroDelegate(), nullptr);
    engine::UserStore::getInstance()->setText("awu_2oi2_ci1", "DE");
    // Called for what it leaves in the store: the fresh object assigned next then finds that the
    // game was launched before.
    kept.isFirstLaunchGame();
    kept = {};  // the second launch, after a level of a journey
    kept.setMaxLevel(2);
    kept.setCurLevel(-19999);
    ad::AdWorthDataUtils& shown = *ad::AdWorthDataUtils::getInstance();
    // Gives the tracker a count of shown ads that it has to carry into its record during `init`.
    shown.addUserTotalAdWorthForAdType("i1", 12.5f);  // in an earlier run
    sdk.init(this, 3, 4);
    EXPECT_EQ(KestroGame::getInstance()->getKestroDelegate(), this);
    EXPECT_EQ(KestroGame::getInstance()->getGroup(), 4);
    const int value = KestroGame::getInstance()->getAdTestValue();
    EXPECT_TRUE(value == 1 || value == 2) << value;
    EXPECT_EQ(kept.getLoginGameNum(), 1);
    // No time server is set, yet the login time has to be a real count of seconds and not 0.
    EXPECT_GT(KestroUserData::getInstance()->getCurLoginGameTimeSec(), 1700000000);
    EXPECT_EQ(kept.getLevelStatisticsUserState(), 1);
    EXPECT_EQ(kept.getGTStatisticsUserState(), 1);
    // Interstitials, in what is told to the company before ads start.
    const std::string record = engine::UserStore::getInstance()->getText(gtuser2::userDataKey);
    // The bars on both sides keep "|36:1|" from matching "|136:1|" or "|36:12|".
    const std::string figure = "|36:" + std::to_string(shown.getUserTotalAdShowForKey("i1")) + "|";
    EXPECT_NE(record.find(figure), record.npos) << record;

    // Taken once, so that the positions found below belong to the same list and can be compared.
    const Texts all = calls();
    const auto at = [&](const std::string& call) { return std::find(all.begin(), all.end(), call); };
    // A call that was not made is found at the end. This check alone would thus pass if the second
    // call were missing, which the next one rules out.
    EXPECT_LT(at("platform.remoteConfigFetchAndActivate"), at("platform.setGameLaunchFinished"));
    EXPECT_NE(at("platform.setGameLaunchFinished"), all.end());
    EXPECT_NE(at("AdSourceUtils.callGoogleReferrerApi"), all.end());
    // Ads wait for the player's consent.
    EXPECT_NE(at("AdUtils.nativeAutoShowGDPR"), all.end());
    EXPECT_FALSE(ad::AdUtils::shared()->isInitialized());
    EXPECT_TRUE(std::none_of(all.begin(), all.end(),
                             [](const std::string& call) { return call.find("Assertion") != call.npos; }));

    // Plays the Java side, which passes the position as text.
    send("CallNative.nativeKestroInterstitialAdCallback", {"20"});
    EXPECT_EQ(opened, "20");
}
