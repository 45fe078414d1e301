// From the shipped configuration to ads that were asked for at the prices of the model.

#include "Classes_Ad/AdWorthUtils.h"
#include "Classes_Ad/floors/FloorTest.h"
#include "engine/files/Codecs.h"
#include "platform/engine/net/TestServer.h"
#include "sdk/KestroSdk.h"
#include "sdk/ads/AdUtils.h"
#include "sdk/core/Servers.h"
#include "sdk/tracking/TrackingServices.h"

using namespace ad;

class GameFloorsTest : public FloorTest {
protected:
    // The program starts once, as a player's in Germany does.
    GameFloorsTest() {
        files.removeFolder(folder);
        files.setSearchPaths({files.baseWritablePath(), "res"});
        Servers::inUse().time = "";
        // The SDK outlives a single test, so everything below runs only before its first start and
        // has to be in place by then.
        if (AdUtils::shared()->isInitialized()) return;
        // The text is searched as it stands, so its line break and indentation must be those of
        // the shipped file.
        const std::string shipped = files.readText("ad_dynamic.json"), banners = R"("banners": {
            "pools": {)";
        const size_t at = shipped.find(banners) + banners.size();
        // The new pool goes in front of the shipped ones, and its closing comma relies on another
        // pool following. The copy lies in the writable folder, where the configuration below
        // finds it as ad.json.
        files.writeText(
            shipped.substr(0, at) +
                R"("smaato": {"preload_strategy": "Static", "ad_unit_list": ["floor s", "floor t"]},)" +
                shipped.substr(at),
            files.baseWritablePath() + "ad.json");
        configure("[ad_init]\nfile_path = ad.json\nuse_dy_pricing = yes\n[GDPR]\nmin_banner_show_level = 0");
        answer("platform.getPackageName", "game.blocks");
        engine::UserStore::getInstance()->setText("awu_2oi2_ci1", "DE");
        KestroSdk::getInstance()->init(nullptr, 1, 1);
        calls();
        pass(30);
    }
    ~GameFloorsTest() override { Servers::inUse() = {}; }
};

TEST_F(GameFloorsTest, AdsLoadAtThePricesOfTheModel) {
    ASSERT_TRUE(AdUtils::shared()->isInitialized());
    EXPECT_EQ(AdConfig::_nowAdStrategyStr.substr(0, 11), "dynamic_rc_");
    const AdUtilsInterstitial& interstitials = *AdUtils::shared()->getInterstitialUtils();
    // Each round moves the test's clock and also sleeps, which leaves other threads real time to
    // work. It ends at a price of 1 or after 3000 rounds, 300 on the test's clock.
    for (int i = 0; i < 3000 && interstitials.getMaxReadyPrice("Before") < 1; ++i) {
        pass(0.1);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_GT(interstitials.getMaxReadyPrice("Before"), 1);
    // A ready price alone is not enough: a single call that mentions Algorithm_Error fails the
    // test.
    for (const std::string& call : calls()) {
        EXPECT_EQ(call.find("Algorithm_Error"), call.npos) << call;
    }
}
