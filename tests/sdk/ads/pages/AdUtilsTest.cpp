/*
 * Drives the ad pages as the game would, asking for banners, interstitials and videos, and plays
 * the part of the phone by sending the networks' news through AdJniHelper. What the game hears
 * goes into the shared list events, the answers to interstitials go into results, and adCalls()
 * tells what the platform was asked to do. The SDK starts once and its singletons outlive a case,
 * so cases call waitForAds() first and compare lasting totals with their earlier values. Time
 * moves in two ways: pass() lets the game run on, while adding to clock.now makes time go by
 * without a tick.
 */
#include "sdk/ads/pages/AdUtils.h"

#include "engine/scene/scheduler.h"
#include "sdk/KestroSdk.h"
#include "sdk/ads/AdsTest.h"
#include "sdk/ads/event/AdWorthEventDataUtils.h"
#include "sdk/ads/pages/ZubMusic.h"
#include "sdk/ads/units/AdAuction.h"
#include "sdk/bridge/AdConditionGameResume.h"
#include "sdk/core/KestroFile.h"
#include "sdk/core/Servers.h"
#include "sdk/game/GameAds.h"
#include "sdk/tracking/AdNotices.h"

using namespace ad;

// The showGap given as text and the negative request_time_out are not usable, and the first case
// expects 5 and 45 in their place. Level 1000 keeps the "Late" pages shut for the test player, and
// "msg": 10 makes "Rare" wait ten seconds after an interstitial. The first letter of a unit tells
// its pool: b for banners, i and o for interstitials, h for the house ad, v for videos.
constexpr char adFile[] = R"({
    "version": "10.0.0",
    "package": "game.blocks",
    "ad": {
        "platform_ids": [{"p": 0, "aid": "google"}, {"p": 9, "aid": "meta", "extra": "more"}],
        "global": {"showGap": "9", "bci": 20, "request_time_out": -1},
        "banners": {
            "pools": {"admob": {"preload_strategy": "Static", "ad_unit_list": ["b1", "b2"]}},
            "pages": {"banner": {"ctrl": {}, "pools": ["admob"]}}
        },
        "interstitials": {
            "pools": {
                "admob": {"preload_strategy": "Static", "ad_unit_list": ["i1"]},
                "admob_open": {"preload_strategy": "Static", "ad_unit_list": ["o1"]},
                "kestro": {"preload_strategy": "Static", "ad_unit_list": ["h1"]}
            },
            "pages": {
                "Before": {"ctrl": {"msg": 0}, "pools": ["admob"]},
                "Open": {"ctrl": {"msg": 0}, "pools": ["admob_open"]},
                "House": {"ctrl": {"msg": 0}, "pools": ["kestro"]},
                "Late": {"ctrl": {"level": 1000}, "pools": ["admob"]},
                "Rare": {"ctrl": {"msg": 10}, "pools": ["admob"]}
            }
        },
        "videos": {
            "pools": {"admob": {"preload_strategy": "Static", "ad_unit_list": ["v1", "v2"]}},
            "pages": {
                "Relive": {"ctrl": {}, "pools": ["admob"]},
                "Late": {"ctrl": {"level": 1000}, "pools": ["admob"]}
            }
        }
    }
})";

// This is one member of a rule set, without braces around it, as setRules() takes it. With it, no
// unit gets ready behind a case's back.
constexpr char noLoading[] = R"("StopPreload": {"adShowType": ["BANNER", "INTERSTITIAL", "VIDEO"]})";

// It stands outside the fixture because the static askForVideo() and its callbacks write to it
// without an object at hand.
Texts events;  // what the game hears

// One object takes both the ad news and the music news, so that a single list shows their order,
// such as "closed" before "music on".
class Game : public KestroDelegate, public ZubMusicDelegate {
    void kestroInterstitialAdCallback(const std::string&) override {}
    void kestroInterstitialAdOpen() override { events.push_back("opened"); }
    void kestroInterstitialAdClose() override { events.push_back("closed"); }
    void bannerFirstShowCallback() override { events.push_back("first banner"); }
    void pauseGameMusic() override { events.push_back("music off"); }
    void resumeGameMusic() override { events.push_back("music on"); }
    // Were this true, "music on" would be missing after an ad, since ZubMusic does not resume a
    // muted game.
    bool isGameMuted() const override { return false; }
};

// The whole SDK starts once. The game gets its ads as it does in the program.
class AdUtilsTest : public AdsTest {
protected:
    AdUtilsTest() {
        // The static is initialised by the first fixture only, so init() runs once however many
        // cases follow.
        [[maybe_unused]] static const bool started = start();
        // Set anew for each case, because ZubMusic is shared and ZubMusicTest leaves it without a
        // delegate.
        kestro::ZubMusic::getInstance()->musicDelegate = &game;
        engine::scheduler().resumeTarget(AdUtils::shared()->getBannerAdUtils());
        setRules(noLoading);  // each case loads what it needs
        // The banner case needs b2 to be worth more than b1.
        setPrice("b1", 1);
        setPrice("b2", 2);
        pass(0.1);
        // This comes last, so that nothing reported while setting up gets into the lists the cases
        // compare.
        events.clear();
    }

    // The banner object lives on after the case, so its timers are halted here until the next
    // constructor resumes them.
    ~AdUtilsTest() override { engine::scheduler().pauseTarget(AdUtils::shared()->getBannerAdUtils()); }

    // The ad file has to be in place before init(), and configure() must have named it by then.
    // The result is there only to initialise the static in the constructor.
    bool start() {
        files.writeText(adFile, files.baseWritablePath() + "ad.json");
        // The start moves old files to where they would be found before the rules of later cases.
        files.removeFile(files.baseWritablePath() + "ad_rule.json");
        Servers::current().time = "";
        calls();
        configure("[ad_init]\nfile_path = ad.json\n[GDPR]\nmin_banner_show_level = 0");
        KestroSdk::getInstance()->init(&game, 1, 1);
        return true;
    }

    // Consent is not needed where nobody knows the player's country after a while.
    void waitForAds() {
        // Once initialised, the SDK stays so, and at most one case of a run has to wait. The 10.1
        // seconds are just past the limit that the first case measures.
        if (!AdUtils::shared()->isInitialized()) pass(10.1);
        // A failed ASSERT leaves only this helper, and the calling case would still go on.
        ASSERT_TRUE(AdUtils::shared()->isInitialized());
        events.clear();
    }

    // Notes an answer as page, code and message, so a success reads "Before 1 " with a blank at
    // its end. The answer may come at once, as a refusal does, or only after the ad has closed,
    // which is why the callback keeps its own copy of page and why the fixture must still exist by
    // then.
    void show(const std::string& page) {
        AdUtils::shared()->getInterstitialUtils()->show(page, [this,
                                                               page](const InterstitialShowResult& result) {
            results.push_back(engine::format("%s %d %s", page.c_str(), result.code, result.message.c_str()));
            EXPECT_EQ(result.success, result.code == 1);
        });
    }
    // An empty list means that the ad was accepted and has not closed yet. Older answers that
    // nobody has taken come along, in front of the new one.
    Texts showAndTake(const std::string& page) {
        show(page);
        return std::exchange(results, {});
    }

    // Exactly one of the three notes is expected for a request. Being static and without
    // parameters, the function can itself serve as the reward callback of another video. It
    // empties events first, so what came before the request is lost.
    static void askForVideo() {
        const auto note = [](const char* outcome) { return [outcome] { events.push_back(outcome); }; };
        events.clear();
        PageAds::current().showVideo("Relive", note("reward"), note("no reward"), note("no video"));
    }

    // The SDK gets this address in its only init(), so the object has to outlive the single
    // fixtures.
    inline static Game game;
    Texts results;
};

// Only the first case to run can see the SDK before it is ready, and any later one is skipped.
TEST_F(AdUtilsTest, StartsWhenConsentHasBeenDealtWith) {
    if (AdUtils::shared()->isInitialized()) GTEST_SKIP() << "in another case";
    EXPECT_EQ(showAndTake("Before"), Texts({"Before 2 AdUtils not initialized"}));
    EXPECT_FALSE(AdUtils::shared()->getVideoUtils()->hasVideo("Relive"));
    // With the 0.1 seconds of the constructor this makes 9.9, still too early. The next 0.3 lead
    // to 10.2, so the limit lies between the two.
    pass(9.8);
    calls();
    EXPECT_FALSE(AdUtils::shared()->isInitialized());
    pass(0.3);
    EXPECT_TRUE(AdUtils::shared()->isInitialized());
    // What is no usable number leaves the usual value.
    EXPECT_EQ(AdUtils::shared()->getShowGap(), 5);
    EXPECT_EQ(AdUtils::shared()->getRequestTimeOut(), 45);
    // The house unit h1 is absent, as the platform has no part in it. The "extra" of a platform is
    // passed on as a further argument.
    EXPECT_EQ(adCalls(), Texts({"initPlatformAdapters,0,google", "initPlatformAdapters,9,meta,more",
                                "init,b1,b1,400", "init,b2,b2,400", "init,i1,i1,100", "init,o1,o1,500",
                                "init,v1,v1,300", "init,v2,v2,300"}));
}

// The order of the checks matters, because several reasons may hold at once. "Never" is not in the
// ad file and still gets 3 instead of 9, so a disabled page is noticed before an unknown one.
TEST_F(AdUtilsTest, SaysWhyThereIsNoInterstitial) {
    waitForAds();
    AdUtilsInterstitial& interstitials = *AdUtils::shared()->getInterstitialUtils();
    interstitials.disableAdPage("Never");
    calls();
    EXPECT_EQ(showAndTake("Never"), Texts({"Never 3 AdPage is disabled"}));
    EXPECT_EQ(showAndTake("Nowhere"), Texts({"Nowhere 9 AdPage not found"}));
    // The first two refusals send no event, while the one for "Late" sends AdShowFail.
    EXPECT_EQ(sentNames(), Texts());
    EXPECT_EQ(showAndTake("Late"), Texts({"Late 5 AdPage is disabled"}));
    EXPECT_EQ(sentText().substr(0, 11), "AdShowFail ");
    EXPECT_EQ(showAndTake("Before"), Texts({"Before 6 No loaded"}));
    answer("platform.isNetworkAvailable", "false");
    EXPECT_EQ(showAndTake("Before"), Texts({"Before 6 No network"}));
    // The network is still off here, so the answer shows that memory is asked about first. 300 is
    // too little and 301 is enough.
    answer("platform.getAvailableMemory", "300");
    EXPECT_EQ(showAndTake("Before"), Texts({"Before 4 Memory not safe"}));
    answer("platform.getAvailableMemory", "301");
    // These rules replace the ones that stop loading. Nothing is loaded here either, yet the
    // answer is 5 and not 6: the pause is checked before readiness.
    setRules(R"("PauseShow": {"pause_show_type_normal": {"showTypes": ["INTERSTITIAL"]}})");
    EXPECT_EQ(showAndTake("Before"), Texts({"Before 5 AdPage is disabled"}));
    EXPECT_FALSE(AdUtils::shared()->getAdShowing());
}

TEST_F(AdUtilsTest, AnswersWhenTheInterstitialHasClosed) {
    waitForAds();
    KestroFile& file = *KestroFile::getInstance();
    const int clicks = file.getTotalInterstitialAdClickNum_admob();
    const int validClicks = file.getTotalInterstitialAdValidClickNum_admob();
    // The ad covers the game, which hears of a click only when it goes on.
    const auto click = [this](double seconds) {
        send("AdJniHelper.nativeOnAdClicked", {"i1"});
        clock.now += seconds;
        phone<void>("close");
    };
    load("i1");
    show("Before");
    EXPECT_TRUE(AdUtils::shared()->getAdShowing());
    // A second request during an ad is refused at once, which puts its answer ahead of that of the
    // first.
    show("Open");
    EXPECT_EQ(results, Texts({"Open 5 AdPage is disabled"}));
    pass(1);
    EXPECT_EQ(events, Texts({"opened", "music off"}));
    clock.now += 10;  // the ad lasts longer than the pause after it
    click(5);
    pass(0.1);
    EXPECT_EQ(results, Texts({"Open 5 AdPage is disabled", "Before 1 "}));
    EXPECT_EQ(events, Texts({"opened", "music off", "closed", "music on"}));
    // Five seconds between click and close make the click a valid one.
    EXPECT_EQ(file.getTotalInterstitialAdClickNum_admob(), clicks + 1);
    EXPECT_EQ(file.getTotalInterstitialAdValidClickNum_admob(), validClicks + 1);
    EXPECT_FALSE(AdUtils::shared()->getAdShowing());
    EXPECT_GT(event::AdWorthEventDataUtils::getInstance()->getInterShowRate(), 0);

    // The pause before the next one begins at the end.
    load("i1");
    // The ad itself took more than ten seconds, so a pause counted from its opening would be over
    // by now. back() is needed because results still holds the two earlier answers.
    EXPECT_EQ(showAndTake("Rare").back(), "Rare 5 AdPage is disabled");
    clock.now += 10;
    EXPECT_EQ(showAndTake("Rare"), Texts());
    pass(1);
    click(4);
    // Four seconds passed between click and close, and the sixty after the close must not be added
    // to them. The number of valid clicks therefore stays the same.
    clock.now += 60;  // before the player comes back
    pass(0.1);
    EXPECT_EQ(file.getTotalInterstitialAdValidClickNum_admob(), validClicks + 1);
}

TEST_F(AdUtilsTest, AnAdThatSaysNothingMoreEndsAfterAMinute) {
    waitForAds();
    AdUtilsBanner& banner = *AdUtils::shared()->getBannerAdUtils();
    load("i1");
    // The platform reports nothing by itself now, so the case sends the one show and then leaves
    // the ad without a close.
    answer("AdUtils.show", "silent");
    show("Before");
    send("AdJniHelper.nativeOnAdShow", {"i1"});
    banner._setHide();
    // At 59 seconds the ad still blocks others, and at 61 it is given up with code 6. The game
    // must hear "closed" and "music on" then as well, or it would stay silent, and the banner
    // hidden above comes back.
    pass(59);
    EXPECT_EQ(showAndTake("Before"), Texts({"Before 5 AdPage is disabled"}));
    EXPECT_EQ(events, Texts({"opened", "music off"}));
    pass(2);
    EXPECT_EQ(std::exchange(results, {}), Texts({"Before 6 No answer"}));
    EXPECT_EQ(events, Texts({"opened", "music off", "closed", "music on"}));
    EXPECT_TRUE(banner.isBannerVisible());
    // An ad after the one given up has to run its normal course, so no state may be left over from
    // it.
    answer("AdUtils.show", "closed");
    load("i1");
    show("Before");
    pass(4);
    EXPECT_EQ(results, Texts({"Before 1 "}));
}

// The game's time runs on meanwhile.
TEST_F(AdUtilsTest, AHouseAdStaysOpenAsLongAsThePlayerLikes) {
    waitForAds();
    // The house ads are replaced by functions that always have one to show. The opening reports
    // the show itself, as there is no network to do so.
    HouseAds::current().hasInterstitial = [](const std::string&) { return true; };
    HouseAds::current().openInterstitial = [](const std::string&, AdAdapter* unit) {
        unit->sdkCallbackOnAdShow();
        return true;
    };
    AdAdapter* const unit = AdAdapterFactory::getInstance()->getAdapter("h1");
    unit->preload();
    show("House");
    // 200 seconds are far beyond the minute after which a silent network's ad is given up. The
    // refusal of "Before" proves that the house ad still holds the screen.
    pass(200);
    EXPECT_EQ(showAndTake("Before"), Texts({"Before 5 AdPage is disabled"}));
    unit->sdkCallbackOnAdClosed();
    EXPECT_EQ(results, Texts({"House 1 "}));
    EXPECT_FALSE(AdConditionGameResume::shared()->_adOnScreen);
}

TEST_F(AdUtilsTest, AWatchedVideoEarnsItsReward) {
    waitForAds();
    // Loads and plays one video with the given outcome, and returns a copy of what the game heard.
    // The click in the middle must not change that list.
    const auto watch = [&](const char* outcome) {
        load("v1");
        EXPECT_TRUE(PageAds::current().hasVideo("Relive"));
        EXPECT_FALSE(PageAds::current().hasVideo("Late")) << "not for this player yet";
        answer("AdUtils.show", outcome);
        askForVideo();
        EXPECT_FALSE(PageAds::current().hasVideo("Relive")) << "this one comes";
        pass(1);
        send("AdJniHelper.nativeOnAdClicked", {"v1"});
        pass(6);
        return events;
    };
    EXPECT_FALSE(PageAds::current().hasVideo("Relive"));
    const Texts start = {"opened", "music off"};
    const auto started = [&](Texts rest) {
        rest.insert(rest.begin(), start.begin(), start.end());
        return rest;
    };
    // "closed" stands here twice because the reward brings one of its own, besides that of the
    // real close. The same extra one follows the reward further down, where the close comes first.
    EXPECT_EQ(watch("closed"), started({"reward", "closed", "closed", "music on"}));
    EXPECT_EQ(watch("skipped"), started({"closed", "music on", "no reward"}));
    // Nothing is loaded any more. The game still hears "closed" and "music on", although no ad has
    // opened.
    askForVideo();
    EXPECT_EQ(events, Texts({"no video", "closed", "music on"}));

    // Some networks tell of the close first.
    load("v1");
    answer("AdUtils.show", "silent");
    askForVideo();
    // The reward comes 0.1 seconds after the close. "no reward" must not be told at the close at
    // once, or the player would get both answers.
    for (const char* const news : {"OnAdShow", "OnAdClosed", "OnVideoAdRewardGot"}) {
        send(std::string("AdJniHelper.native") + news, {"v1"});
        pass(0.1);
    }
    pass(1);
    EXPECT_EQ(events, started({"closed", "music on", "reward", "closed"}));
}

TEST_F(AdUtilsTest, AVideoThatFollowsAtTheRewardOfAnotherEarnsItsOwn) {
    waitForAds();
    load("v1");
    load("v2");
    // The reward callback asks for the second video while the first is still ending. It also
    // empties events, so the single "opened" and "reward" counted below are those of the second. A
    // reward or close of the first that was credited to the second would spoil these counts.
    PageAds::current().showVideo("Relive", askForVideo, nullptr, nullptr);
    pass(1);
    phone<void>("tick", 6.0);  // covered, the game hears of the reward and the close only afterwards
    pass(7);
    EXPECT_EQ(std::count(events.begin(), events.end(), "opened"), 1);
    EXPECT_EQ(std::count(events.begin(), events.end(), "reward"), 1);
}

// Nor does its late reward count, since whoever asked has been told that there is none.
TEST_F(AdUtilsTest, AVideoThatItsNetworkDoesNotShowIsNotOfferedAgain) {
    waitForAds();
    load("v1");
    answer("AdUtils.show", "silent");
    askForVideo();
    // Until the minute is over the request counts as an ad on screen, though the game has heard
    // nothing. Two seconds later it gets "no video", and v1 is no longer offered although it was
    // never seen.
    pass(59);
    EXPECT_EQ(showAndTake("Before"), Texts({"Before 5 AdPage is disabled"})) << "the video may still come";
    EXPECT_EQ(events, Texts());
    pass(2);
    EXPECT_EQ(std::exchange(events, {}), Texts({"closed", "music on", "no video"}));
    EXPECT_FALSE(PageAds::current().hasVideo("Relive"));
    // The late reward brings only its "closed", not the "reward" note.
    send("AdJniHelper.nativeOnVideoAdRewardGot", {"v1"});
    pass(1);
    EXPECT_EQ(events, Texts({"closed"}));

    load("v1");
    askForVideo();
    // A close without a show ends the request at once. Here "no video" comes first, while after
    // the minute it came last.
    send("AdJniHelper.nativeOnAdClosed", {"v1"});
    pass(0.1);
    EXPECT_EQ(events, Texts({"no video", "closed", "music on"}));
}

// Levels may begin before it is announced and after.
TEST_F(AdUtilsTest, AnAdThatOpensLateIsNoPauseByThePlayer) {
    waitForAds();
    // Sends the app to the background and back, and tells whether this was reported as a pause by
    // the player.
    const auto isPauseReported = [] {
        KestroSdk& sdk = *KestroSdk::getInstance();
        sdk.applicationDidEnterBackground();
        sdk.applicationWillEnterForeground();
        const Texts names = sentNames();
        return std::count(names.begin(), names.end(), "ANA_kAppOnPause") > 0;
    };
    AdUtils::shared()->onResume();  // from the ads of other cases
    answer("AdUtils.show", "silent");
    for (const std::string unit : {"i1", "v1"}) {
        load(unit);
        unit == "i1" ? show("Before") : askForVideo();
        // The start of a level neither counts as the opening of the ad here nor, further down,
        // undoes one that was announced. Only nativeOnPauseGameByAd makes the difference between
        // the two checks.
        AdNotices::current().levelStarted(2);
        EXPECT_TRUE(isPauseReported()) << "the player leaves before it opens";
        send("AdJniHelper.nativeOnPauseGameByAd");
        pass(0.1);
        AdNotices::current().levelStarted(2);
        EXPECT_FALSE(isPauseReported());
        send("AdJniHelper.nativeOnAdClosed", {unit});
        pass(0.1);
    }
}

TEST_F(AdUtilsTest, AValidClickOnAVideoCountsAtItsRewardAndAtItsClose) {
    waitForAds();
    answer("AdUtils.show", "silent");
    // Gives the growth of the total over one video. Each piece of news is followed by six seconds,
    // more than a click needs to become valid.
    const auto countAfter = [&](const Texts& news) {
        load("v1");
        askForVideo();
        const int before = KestroFile::getInstance()->getTotalInterstitialAdValidClickNum();
        for (const std::string& one : news) {
            send("AdJniHelper.nativeOn" + one, {"v1"});
            pass(6);
        }
        return KestroFile::getInstance()->getTotalInterstitialAdValidClickNum() - before;
    };
    // A click before the reward is counted at the reward and again at the close, which makes 2.
    // One after the reward meets only the close, which makes 1.
    EXPECT_EQ(countAfter({"AdShow", "AdClicked", "VideoAdRewardGot", "AdClosed"}), 2);
    EXPECT_EQ(countAfter({"AdClosed"}), 0) << "its network does not show it";
    EXPECT_EQ(countAfter({"AdShow", "VideoAdRewardGot", "AdClicked", "AdClosed"}), 1);
}

TEST_F(AdUtilsTest, KeepsTheBestBannerOnScreen) {
    static bool isShown = false;
    // The first banner is reported once in a run of the program, so a repeated run of this case
    // would wait for it in vain.
    if (std::exchange(isShown, true)) GTEST_SKIP() << "there is one first banner";
    waitForAds();
    AdUtilsBanner& banner = *AdUtils::shared()->getBannerAdUtils();
    load("b1");
    calls();
    // A finished preload alone must not put up a banner that the game has not asked for.
    showBannerAd(false);
    AdAuction::shared(AdShowType::BANNER)->onAdPoolPreloadFinish();
    EXPECT_EQ(adCalls(), Texts());
    showBannerAd(true);
    EXPECT_EQ(adCalls(), Texts({"show,b1"}));
    EXPECT_EQ(events, Texts({"first banner"}));
    // A banner loaded anew takes over within twenty seconds. This holds even for b1, worth 1,
    // after b2, worth 2, since b2 has had its turn. The round ends with b2 on screen, and the
    // steps below rely on that.
    for (const auto& [next, last] : {std::pair("b2", "b1"), {"b1", "b2"}, {"b2", "b1"}}) {
        load(next);
        calls();
        pass(20);
        EXPECT_EQ(adCalls(), Texts({std::string("hideBanner,") + last, std::string("show,") + next}));
    }
    pass(20);
    EXPECT_EQ(adCalls(), Texts());  // nothing new is loaded

    // The game's wish and full-screen ads hide it each on their own.
    banner.visibleHide();
    banner._setHide();
    banner._setShow();
    EXPECT_EQ(adCalls(), Texts({"hideBanner,b2", "hideBanner,b2"}));
    banner._setHide();
    banner.visibleShow();
    EXPECT_FALSE(banner.isBannerVisible());
    EXPECT_EQ(adCalls(), Texts({"hideBanner,b2"}));
    banner._setShow();
    EXPECT_EQ(adCalls(), Texts({"showBanner,b2"}));

    // One kind of interstitial wants the whole screen.
    load("o1");
    calls();
    show("Open");
    // The banner has to go before the ad opens, and it returns once the ad is over.
    EXPECT_EQ(adCalls(), Texts({"hideBanner,b2", "show,o1"}));
    pass(4);
    EXPECT_TRUE(banner.isBannerVisible());
}

TEST_F(AdUtilsTest, GreetsPlayersWhoComeBack) {
    waitForAds();
    AdUtils& ads = *AdUtils::shared();
    // No tick runs while the player is away, so whatever is to greet him can happen only after
    // onResume().
    const auto leave = [&](double seconds) {
        ads.onPause();
        clock.now += seconds;
        ads.onResume();
    };
    ads.onResume();  // from the ads of other cases
    Texts pages;
    ads.setCustomOnResume([&](std::string& page) { pages.push_back(page); });
    ads.setOnResumePage("Open");
    leave(60);
    // The greeting comes between 0.2 and 0.4 seconds after the return, which leaves time for the
    // news of an ad to arrive.
    pass(0.2);
    EXPECT_EQ(pages, Texts());
    pass(0.2);
    EXPECT_EQ(pages, Texts({"Open"}));
    ads.onResume();
    // An ad was announced before the app was left, so this return is from the ad and brings no
    // greeting.
    send("AdJniHelper.nativeOnPauseGameByAd");
    pass(0.1);
    leave(60);
    pass(1);
    EXPECT_EQ(pages, Texts({"Open"}));
    leave(60);
    // The clock jumps four seconds before the next tick, and a greeting that late is dropped.
    clock.now += 4;
    pass(1);
    EXPECT_EQ(pages, Texts({"Open"}));
    leave(60);
    send("AdJniHelper.nativeOnPauseGameByAd");
    pass(1);
    EXPECT_EQ(pages, Texts({"Open"})) << "an ad has opened while the player was away";
    // The callback refers to the local list pages, while AdUtils lives on after this case.
    ads.setCustomOnResume(nullptr);
}

TEST_F(AdUtilsTest, CanBeSwitchedOff) {
    waitForAds();
    // Loaded before the switch-off, i1 is still ready afterwards and is shown without being loaded
    // again. Meanwhile questions get plain answers: code 10, no video and a price of -1.
    load("i1");
    AdUtils::shared()->disableAdSystem(false);
    EXPECT_EQ(showAndTake("Before"), Texts({"Before 10 AdUtilsDisabledProxy"}));
    EXPECT_FALSE(AdUtils::shared()->getVideoUtils()->hasVideo("Relive"));
    EXPECT_EQ(AdUtils::shared()->getCurrentMaxReadyPrice(AdShowType::VIDEO, "Relive"), -1);
    AdUtils::shared()->enableAdSystem(false);
    EXPECT_EQ(showAndTake("Before"), Texts());
    pass(4);
    EXPECT_EQ(results, Texts({"Before 1 "}));
}
