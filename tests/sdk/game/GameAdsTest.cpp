/*
 * Checks which callback follows each end of an ad, and when delayed ads appear. The fixture puts
 * its own functions in place of the ad services and writes both their calls and the log into one
 * list, so tests can compare the order of ad, log line and callback. Delayed ads appear only while
 * pass() drives the scheduler. Services, log and the switches for ads are global, so the
 * destructor puts them back.
 */
#include "sdk/game/GameAds.h"

#include <gtest/gtest.h>

#include <climits>

#include "engine/scene/Director.h"
#include "engine/time/Scheduler.h"
#include "ui/core/QjLog.h"

using Texts = std::vector<std::string>;

// Plays the ad services: every page but "none" has ads.
class GameAdsTest : public testing::Test {
protected:
    GameAdsTest() {
        PageAds& services = PageAds::current();
        // Ends the ad within the call itself, so tests without a delay need no frames.
        services.showInterstitial = [this](const std::string& page, const auto& ended) {
            events.push_back("interstitial " + page);
            ended(page != "none");
        };
        services.hasVideo = [](const std::string& page) { return page != "none"; };
        services.showVideo = [this](const std::string&, const auto& rewarded, const auto& skipped,
                                    const auto& notShown) {
            // One callback for each video, chosen by the outcome that the test has set beforehand.
            outcome == Skipped ? skipped() : outcome == NotShown ? notShown() : rewarded();
        };
        g_log.setEnable(true);
        g_log.triSink = [this](const std::string& channel, const std::string& name, const std::string& text) {
            events.push_back(channel + name + text);
        };
    }
    ~GameAdsTest() override {
        PageAds::current() = {};
        g_log = {};
        // A test that switches ads off would otherwise change those after it.
        enableInterstitialAd(1);
        enableVideoAd(1);
    }

    auto note(const std::string& event) {
        return [this, event] { events.push_back(event); };
    }
    // Returns only what happened in this stretch. The update of zero length gives new timers a
    // first update before the time itself passes.
    Texts pass(float seconds) {
        events.clear();
        engine::Director::getInstance()->getScheduler()->update(0);
        engine::Director::getInstance()->getScheduler()->update(seconds);
        return events;
    }

    Texts events;
    enum { Watched, Skipped, NotShown } outcome = Watched;
};

TEST_F(GameAdsTest, TellsHowAnInterstitialEnded) {
    showInterstitialAd("a", note("done"), note("failed"));
    showInterstitialAd("none", note("done"), note("failed"));
    // Both callbacks may be null, whichever way the ad ends.
    showInterstitialAd("none", nullptr, nullptr);
    // The log line comes before the callback, and an ad that failed writes none.
    EXPECT_EQ(events, Texts({"interstitial a", "插页广告:展示成功a", "done", "interstitial none", "failed",
                             "interstitial none"}));
}

TEST_F(GameAdsTest, TellsHowAVideoEnded) {
    const auto show = [this](const std::string& page) {
        showVideoAd(page, note("no video"), note("reward"), note("skipped"));
    };
    // The page has no video, so the service is not asked to show one; the player sees the same end
    // as when showing fails.
    show("none");
    show("a");
    outcome = Skipped;
    show("a");
    outcome = NotShown;
    show("a");
    EXPECT_EQ(events, Texts({"视频广告无可展示none", "no video", "视频广告展示成功a", "reward",
                             "视频广告展示被跳过a", "skipped", "视频广告无可展示a", "no video"}));
}

TEST_F(GameAdsTest, SwitchedOffAdsCountAsShown) {
    // INT_MIN only asks: it gives true here and false after the 0 below, without changing the
    // switch. Other numbers than 0, such as 5, switch on.
    EXPECT_TRUE(enableInterstitialAd(INT_MIN));
    EXPECT_TRUE(enableInterstitialAd(5));
    EXPECT_FALSE(enableInterstitialAd(0));
    EXPECT_FALSE(enableInterstitialAd(INT_MIN));
    EXPECT_FALSE(enableVideoAd(0));
    // Would fail with ads switched on, as "none" has no ad. Now the game gets "done" and the
    // reward, and neither service nor log hears of it.
    showInterstitialAd("none", note("done"), note("failed"));
    showVideoAd("none", note("no video"), note("reward"), note("skipped"));
    EXPECT_EQ(events, Texts({"done", "reward"}));
}

TEST_F(GameAdsTest, ShowsTheLaunchAdOnce) {
    // A call with false must not use up the one ad of the launch.
    checkGameLaunchAd(false, "Launch");
    EXPECT_EQ(pass(1), Texts());
    checkGameLaunchAd(true, "Launch");
    // Comes while the first ad is still waiting, and is dropped; so is the call after it has
    // shown.
    checkGameLaunchAd(true, "again");
    EXPECT_EQ(pass(0.1f), Texts());
    EXPECT_EQ(pass(0.2f), Texts({"interstitial Launch", "插页广告:展示成功Launch"}));
    checkGameLaunchAd(true, "again");
    EXPECT_EQ(pass(1), Texts());
}

TEST_F(GameAdsTest, ShowsAnAdAfterTheGame) {
    dealShowOverFb(false, 0, true, note("done"));
    EXPECT_EQ(pass(1), Texts());
    dealShowOverFb(true, 1.5f, true, note("done"));
    dealShowOverFb2("none", 1.5f, note("done"));
    // 1.4 seconds fall short of the delay of 1.5, and the next 0.2 go past it.
    EXPECT_EQ(pass(1.4f), Texts());
    // "done" appears once: the ad of the second call fails, and its callback stays silent.
    EXPECT_EQ(pass(0.2f),
              Texts({"interstitial Before", "插页广告:展示成功Before", "done", "interstitial none"}));
    EXPECT_TRUE(showAdReturnIsButtonValid("7"));
    // The list still holds the four entries from above, so the new ad is at index 4.
    EXPECT_EQ(events[4], "interstitial After");
}
