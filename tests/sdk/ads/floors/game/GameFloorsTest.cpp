// From the shipped configuration to ads that were asked for at the prices of the model.

#include "engine/files/Codecs.h"
#include "engine/files/UserStore.h"
#include "platform/engine/net/TestServer.h"
#include "sdk/KestroSdk.h"
#include "sdk/ads/floors/FloorTest.h"
#include "sdk/ads/pages/AdUtils.h"
#include "sdk/ads/pages/AdWorthRequestController.h"
#include "sdk/ads/worth/AdWorthUtils.h"
#include "sdk/core/Servers.h"

using namespace ad;

// Starts the whole game instead of a single algorithm, and takes the models and settings from
// "res" and not from the files that the fixture wrote.
class GameFloorsTest : public FloorTest {
protected:
    // As a player's in Germany does, with two more units.
    static void startGame() {
        // The writable folder comes first, so the ad.json written below is found there, and
        // everything else comes from "res".
        files.setSearchPaths({files.baseWritablePath(), "res"});
        const std::string shipped = files.readText("ad_dynamic.json");
        // The line break and the blanks are part of the text that is searched for and must match
        // the shipped file exactly. The new units go right behind the opening brace of the pools.
        const std::string banners = R"("banners": {
            "pools": {)";
        const size_t at = shipped.find(banners) + banners.size();
        files.writeText(
            shipped.substr(0, at) +
                R"("smaato": {"preload_strategy": "Static", "ad_unit_list": ["floor s", "floor t"]},)" +
                shipped.substr(at),
            files.baseWritablePath() + "ad.json");
        configure("[ad_init]\nfile_path = ad.json\nuse_dy_pricing = yes\n[GDPR]\nmin_banner_show_level = 0");
        answer("platform.getPackageName", "game.blocks");
        engine::UserStore::getInstance()->remove("awu_2oi2_sc2");  // prices of the last run
        engine::UserStore::getInstance()->setText("awu_2oi2_ci1", "DE");
        Servers::current().time = "";
        // Comes last, as the files, settings and stored values above have to be in place when the
        // game starts.
        KestroSdk::getInstance()->init(nullptr, 1, 1);
    }
};

TEST_F(GameFloorsTest, AdsLoadAtThePricesOfTheModelAndLaterOfTheServer) {
    // The game lives in shared objects and cannot be started afresh within one process.
    if (AdUtils::shared()->isInitialized()) GTEST_SKIP() << "the game starts once";
    files.removeFolder(folder);
    startGame();
    pass(30);
    ASSERT_TRUE(AdUtils::shared()->isInitialized());
    EXPECT_EQ(AdConfig::_nowAdStrategyStr.substr(0, 11), "dynamic_rc_");
    const AdUtilsInterstitial& interstitials = *AdUtils::shared()->getInterstitialUtils();
    // Each round passes 0.1 seconds of the game but sleeps for a real millisecond, which gives
    // work on other threads time to finish. After 3000 rounds the check below fails instead of
    // waiting forever.
    for (int i = 0; i < 3000 && interstitials.getMaxReadyPrice("Before") < 1; ++i) {
        pass(0.1);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_GT(interstitials.getMaxReadyPrice("Before"), 1);
    for (const std::string& call : calls()) {
        EXPECT_EQ(call.find("Algorithm_Error"), call.npos) << call;
    }

    AdWorthUtils& worth = *AdWorthUtils::getInstance();
    std::string reply;
    // The reply is captured by reference, so each case only assigns its text before the level
    // starts.
    TestServer server([&](const std::string&) { return answerOf(engine::base64Encode(reply)); });
    Servers::current().floorPrices = server.address("/prices");
    const struct {
        int secondsLater, level;
        std::string reply;
        std::vector<float> prices;  // of the two units of Smaato and one of another network; empty: not asked
    } cases[] = {{0, 1, R"({"banner": 1.5, "inter": -1, "video": "much"})", {0, 1.5f, 0.1f}},
                 {100, 10, "", {}},
                 {100, 3, "", {}},
                 {0,
                  6,
                  R"({"banner": 2, "floor_prices": {"banners": {"floor t": 2.5, "b-0": 3, "x": -2}}})",
                  {-999, 2.5f, 3}},
                 {200, 11, "[1]", {-999, 2.5f, 3}},
                 {200, 16, "", {-999, -999, 3}},
                 {200, -19999, R"({"banner": 2})", {-999, 2, 3}},                       // a journey
                 {-5000, 21, R"({"inter": 2, "floor_prices": []})", {-999, -999, 3}}};  // the clock was ahead
    const auto prices = [&] {
        return std::vector<float>{worth.getEcpmForAdKey("floor s"), worth.getEcpmForAdKey("floor t"),
                                  worth.getEcpmForAdKey("b-0")};
    };
    size_t requests = 0;
    // Asking again takes both time and levels. After 100 seconds nine more levels are not enough,
    // and after 200 seconds neither are two, but five are. Level -19999 and a clock set back by
    // 5000 seconds must not stop the requests either.
    for (const auto& [secondsLater, level, text, expected] : cases) {
        clock.now += secondsLater;
        reply = text;
        ad::AdWorthRequestController::getInstance()->onLevelStart(level);
        if (!expected.empty()) {
            ++requests;
            // Request and reply take several frames, so both the count and the prices are waited
            // for. A price of its own goes before that for banners: "floor t" gets 2.5 although
            // banners have 2, and gets 2 once a reply has only that.
            EXPECT_TRUE(runFramesUntil([&, &expected = expected] {
                return server.requests().size() == requests && prices() == expected;
            })) << level
                << ": " << testing::PrintToString(prices());
        }
    }
    // Rows without prices must not have asked, so there are no more requests than rows with
    // prices.
    EXPECT_EQ(server.requests().size(), requests);
    // The country and the package name are those that startGame set.
    EXPECT_TRUE(server.requests()[0].starts_with(
        "GET /prices/getsmaatoecpm.php?country=DE&packagename=game.blocks "));
}
