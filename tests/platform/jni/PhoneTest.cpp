/*
 * Calls the Java side as the game does and checks what the phone answers, and at which tenth of a
 * second. PhoneTest prepares an outcome with answer(), calls a Java method and lets watch() run
 * frames, whose reports come from NativeLog. PhoneStoreTest writes values, starts the phone again
 * with the same folder and reads them back, which shows what reached the file. Tests that loop
 * over rows start a new phone first, then prepare the outcome, then call.
 */
#include <sys/resource.h>

#include <csignal>
#include <filesystem>
#include <fstream>

#include "JavaTest.h"
#include "NativeLog.h"
#include "engine/files/UserStore.h"
#include "engine/scene/Application.h"
#include "engine/services/Folders.h"
#include "engine/services/WholeFile.h"

using engine::Java;
using Texts = std::vector<std::string>;

namespace {
// JNI wants slashes; answer() takes the part after the last slash, as in AdUtils.show.
constexpr char platform[] = "common/platform";
constexpr char ads[] = "com/facebook/appevents/a/AdUtils";
constexpr char sources[] = "com/facebook/appevents/b/AdSourceUtils";
}  // namespace

class PhoneTest : public JavaTest {
protected:
    // Lets time pass by tenths of a second and tells what reached the game, as in "0.5 nativeSendLog".
    Texts watch(double seconds) {
        Texts reports;
        // Counting whole tenths keeps the labels free of summed rounding errors. A frame ticks the
        // phone before it serves the main thread, so a report carries the tenth in which it fell
        // due.
        for (int tenth = 1; tenth <= std::lround(seconds * 10); ++tenth) {
            frame(0.1);
            for (const std::string& call : game.take()) {
                reports.push_back(engine::format("%.1f %s", tenth / 10.0, call.c_str()));
            }
        }
        return reports;
    }

    // Leaves a loaded ad and uses up one second. Reports already under way would fall into this
    // second and fail the check.
    void load(const std::string& adId, int type) {
        Java::call<void>(ads, "init", adId, adId, type);
        Java::call<void>(ads, "preload", adId);
        EXPECT_EQ(watch(1), Texts({"0.1 nativeOnAdStartLoading," + adId, "1.0 nativeOnAdLoaded," + adId}));
    }

    NativeLog game;
};

TEST_F(PhoneTest, AnswersLater) {
    const struct {
        const char* className;
        const char* method;
        const char* outcome;  // null: the usual one
        Texts reports;
    } cases[] = {
        {platform, "remoteConfigFetchAndActivate", nullptr, {"0.5 nativeRemoteConfigFetchComplete"}},
        {platform, "requestDeviceId", "id", {"0.5 nativeKestroRequestInterstitialAdMapCallback,id"}},
        {ads, "nativeAutoShowGDPR", nullptr, {"1.0 nativeUpdateGDPRConsent"}},
        {ads, "nativeManualShowGDPR", "silent", {}},
        {sources,
         "callGoogleReferrerApi",
         nullptr,
         {"0.5 receiveGoogleReferrerApi,utm_source=google-play&utm_medium=organic"}},
        {sources, "callFacebookApi_vanth", nullptr, {"0.5 receiveFacebookApi,null"}},
        {sources, "requestGoogleReferrerBroadcast", nullptr, {}},
        {sources, "requestGoogleReferrerBroadcast", "x", {"0.5 receiveGoogleReferrerBroadcast,x"}},
        {sources, "callFacebookContentProvider", nullptr, {}},
        {sources, "callFacebookContentProvider", "a,b", {"0.5 receiveFacebookContentProvider,a,b"}},
        {sources, "sendUserRetain", nullptr, {"1.0 nativeSendLog"}},
        {sources, "requestServerDate", "1700000000", {"0.5 nativeSendLog"}},
    };
    for (const auto& [className, method, outcome, reports] : cases) {
        startPhone("");
        const std::string simpleName = std::string(className).substr(std::string(className).rfind('/') + 1);
        if (outcome) answer(simpleName + "." + method, outcome);
        EXPECT_TRUE(Java::call<void>(className, method)) << method;
        EXPECT_EQ(watch(2), reports) << method;
    }
    // Relies on the last row: no phone has started since, so the date it answered is still in the
    // store. A row after it would start a new one.
    EXPECT_EQ(Java::call<int32_t>(platform, "getLongForKey", "ReturnServerLoginDate2", 0), 1700000000);
}

TEST_F(PhoneTest, TellsItsAdvertisingIdAfterTheLaunch) {
    engine::UserStore& store = *engine::UserStore::getInstance();
    answer("platform.setGameLaunchFinished", "id");
    Java::call<void>(platform, "setGameLaunchFinished");
    watch(0.6);
    for (const char* const key : {"adsource_idfa", "adsource_idfa_real"}) {
        EXPECT_EQ(store.getText(key), "id");
        // The user store outlives the case, unlike the phone.
        store.remove(key);
    }
}

TEST_F(PhoneTest, OpensWebPagesWhereAPlayerSits) {
    Texts opened;
    engine::Application::setUrlOpener([&](const std::string& page) { return opened.push_back(page), true; });
    struct : engine::Application {
        bool applicationDidFinishLaunching() override { return true; }
        void applicationDidEnterBackground() override {}
        void applicationWillEnterForeground() override {}
    } application;
    EXPECT_FALSE(application.openURL("https://example.org/a"));
    // The last argument tells the phone that a player sits there; with false, as in startPhone(),
    // openURL() fails and the opener isn't called.
    phone<void>("start", "", true);
    EXPECT_TRUE(application.openURL("https://example.org/b"));
    EXPECT_EQ(calls(), Texts{"Support.openURL,https://example.org/b"});
    EXPECT_EQ(opened, Texts{"https://example.org/b"});
    engine::Application::setUrlOpener({});
}

TEST_F(PhoneTest, PressesButtonsOfDialogs) {
    const Texts buttons = {"yes", "no"};
    Java::call<void>(platform, "showDialog", "title", "left open", buttons);
    // Without a prepared answer the dialog stays open and the game hears nothing.
    EXPECT_EQ(watch(1), Texts());
    answer("platform.showDialog", "1");
    Java::call<void>(platform, "showDialog", "title", "message", buttons);
    EXPECT_EQ(watch(1), Texts{"0.1 nativeDialogCallBack,1"});
}

TEST_F(PhoneTest, QuotesPricesAndTokens) {
    // The outcome picks the callback: a number is a price, slot: hands on what follows it, error
    // reports a failure.
    const struct {
        const char* method;
        const char* outcome;
        Texts reports;
    } cases[] = {
        {"bidQueryPrice", nullptr, {"0.5 nativeCallbackOnPriceReady,i1,1"}},
        {"bidQueryPrice", "2.5", {"0.5 nativeCallbackOnPriceReady,i1,2.5"}},
        {"bidQueryPrice", "slot:s7", {"0.5 nativeCallbackOnGotEncryptCPM,i1,s7"}},
        {"bidQueryPrice", "error", {"0.5 nativeCallbackOnPriceError,i1,no price"}},
        {"notifyAddRequestTiming", nullptr, {"0.5 nativeOnGotQueryInfoFailed,i1"}},
        {"notifyAddRequestTiming", "token", {"0.5 nativeOnGotQueryInfo,i1,token"}},
    };
    for (const auto& [method, outcome, reports] : cases) {
        startPhone("");
        if (outcome) answer(std::string("AdUtils.") + method, outcome);
        if (std::string(method) == "bidQueryPrice") {
            Java::call<void>(ads, method, "i1");
        } else {
            Java::call<void>(ads, method, "i1", 1);
        }
        EXPECT_EQ(watch(1), reports) << method;
    }
}

TEST_F(PhoneTest, LoadsAds) {
    // The id in brackets limits the outcome to this ad, so i1 still loads.
    answer("AdUtils.preload(i2)", "error");
    Java::call<void>(ads, "preload", "i1");
    Java::call<void>(ads, "preload", "i2", "request");
    EXPECT_EQ(watch(1), Texts({"0.1 nativeOnAdStartLoading,i1", "0.1 nativeOnAdStartLoading,i2",
                               "1.0 nativeOnAdLoaded,i1", "1.0 nativeOnAdLoadError,i2,false,no fill"}));

    // A new load takes the place of the one under way; a forgotten one is never answered.
    Java::call<void>(ads, "preload", "i1");
    EXPECT_EQ(watch(0.5), Texts{"0.1 nativeOnAdStartLoading,i1"});
    Java::call<void>(ads, "preload", "i1");
    // Times count from the second preload. The first load would have ended at 0.5 here, and its
    // absence shows that it was replaced.
    EXPECT_EQ(watch(1), Texts({"0.1 nativeOnAdStartLoading,i1", "1.0 nativeOnAdLoaded,i1"}));
    Java::call<void>(ads, "preload", "i1");
    Java::call<void>(ads, "bidQueryPrice", "i1");
    // Drops the load together with the price question, before even the start of loading is told.
    Java::call<void>(ads, "destructCallback", "i1");
    EXPECT_EQ(watch(1), Texts());
}

TEST_F(PhoneTest, ShowsFullScreenAds) {
    load("v1", 301);
    Java::call<void>(ads, "show", "v1");
    EXPECT_EQ(watch(0.1), Texts{"0.1 nativeOnPauseGameByAd"});
    EXPECT_EQ(phone<std::string>("screen"), "") << "the game sees the notice first";
    EXPECT_EQ(watch(0.1), Texts{"0.1 nativeOnAdShow,v1"});
    phone<void>("close");  // by a double click on the game's button
    EXPECT_EQ(phone<std::string>("screen"), "phone.ad\n\nphone.video");
    // watch() counts anew from the frame that showed the ad, so the reward comes 5.0 seconds after
    // it and the close half a second later.
    EXPECT_EQ(watch(6), Texts({"5.0 nativeOnVideoAdRewardGot,v1", "5.5 nativeOnAdClosed,v1"}));
    EXPECT_EQ(phone<std::string>("screen"), "");

    // It is used up, and says so only by its close.
    Java::call<void>(ads, "show", "v1");
    EXPECT_EQ(watch(6), Texts{"0.1 nativeOnAdClosed,v1"});

    load("v1", 301);
    answer("AdUtils.show", "skipped");
    Java::call<void>(ads, "show", "v1");
    // A skipped ad closes one second after it shows, from 0.2 to 1.2, with no reward.
    EXPECT_EQ(watch(7),
              Texts({"0.1 nativeOnPauseGameByAd", "0.2 nativeOnAdShow,v1", "1.2 nativeOnAdClosed,v1"}));
}

TEST_F(PhoneTest, CoversTheGameWithWhatItsButtonsOpen) {
    Java::call<void>("game/blocks/NativeUtils", "ShowShare", "I have 90 points!");
    EXPECT_EQ(phone<std::string>("screen"), "phone.share\n\nI have 90 points!");
    phone<void>("close");
    EXPECT_EQ(phone<std::string>("screen"), "");
    // The same score twice takes one place, and the highest comes first.
    for (const int score : {90, 400, 90}) {
        Java::call<void>("game/blocks/NativeUtils", "showHighScore", score, "classic");
    }
    EXPECT_EQ(phone<std::string>("screen"), "phone.records\n\n1.  400\n2.  90");
}

TEST_F(PhoneTest, CoversTheGameWithOneAdAtATime) {
    load("v1", 301);
    load("i1", 101);
    load("b1", 401);
    Java::call<void>(ads, "show", "v1");
    Java::call<void>(ads, "show", "i1");
    Java::call<void>(ads, "show", "b1");
    // v1 holds the screen from the call on, though it appears only at 0.2, so i1 is refused with a
    // close at 0.1. b1 shows beside it and sends no notice to pause.
    EXPECT_EQ(watch(1), Texts({"0.1 nativeOnPauseGameByAd", "0.1 nativeOnAdClosed,i1",
                               "0.1 nativeOnAdShow,b1", "0.2 nativeOnAdShow,v1"}));

    // The press works 0.8 seconds after v1 appeared, unlike the one right at the start in
    // ShowsFullScreenAds.
    phone<void>("close");
    EXPECT_EQ(phone<std::string>("screen"), "");
    EXPECT_EQ(watch(7), Texts{"0.1 nativeOnAdClosed,v1"}) << "the reward is lost";
    phone<void>("close");
    EXPECT_EQ(watch(1), Texts());

    load("i1", 101);
    Java::call<void>(ads, "show", "i1");
    EXPECT_EQ(watch(7),
              Texts({"0.1 nativeOnPauseGameByAd", "0.2 nativeOnAdShow,i1", "3.2 nativeOnAdClosed,i1"}));
}

class PhoneStoreTest : public JavaTest {
protected:
    PhoneStoreTest() {
        // A forked copy would have the Java VM without its threads. In this style the child starts
        // the program again and runs the test from its beginning up to the EXPECT_EXIT.
        testing::FLAGS_gtest_death_test_style = "threadsafe";
        // The processes that a test starts find the same folder, other runs of the tests do not.
        folder = engine::folders::data() + "phone-ü";
    }

    static std::string text(const std::string& key) {
        return Java::call<std::string>(platform, "getStringForKey", key).value_or("failed");
    }
    static void set(const std::string& key, const std::string& value) {
        Java::call<void>(platform, "setStringForKey", key, value);
    }

    std::string folder;
};

TEST_F(PhoneStoreTest, SurvivesAKilledProcess) {
    using namespace std::literals;
    // Tab, line break and backslash would spoil a line made of key, tab and value if the store
    // wrote them as they are.
    const std::string value = "a😀\0b\t\n\r\\t广告"s;
    std::filesystem::remove_all(folder);
    // SIGKILL leaves no time for an orderly end, so each value must be in the file once its set
    // call returns.
    EXPECT_EXIT(
        {
            startPhone(folder);
            set("key\t\n", "old");
            set("key\t\n", value);
            Java::call<void>(platform, "setIntForKey", "number", -5);
            raise(SIGKILL);
        },
        testing::KilledBySignal(SIGKILL), "");
    // A kill may also fall into the middle of a write.
    std::ofstream(folder + "/store.txt", std::ios::app) << "number\t12";
    // The second start reads what the first one left after it met the torn line. The number stays
    // -5, because a line without its line break doesn't count.
    for (int start = 0; start < 2; ++start) {
        startPhone(folder);
        EXPECT_EQ(text("key\t\n"), value);
        EXPECT_EQ(Java::call<int32_t>(platform, "getIntForKey", "number", 0), -5);
    }
}

TEST_F(PhoneStoreTest, ADamagedLineCostsNoOther) {
    std::filesystem::create_directories(folder);
    // The second line has two tabs, as if a line break had been lost, and d4 has none. Both are
    // dropped, so b, c and d read as empty, and 1 and 5 join to 15.
    const std::string lines = "a\t1\nb\t2xc\t3\nd4\ne\t5\n";
    std::ofstream(folder + "/store.txt") << lines;
    startPhone(folder);
    EXPECT_EQ(text("a") + text("b") + text("c") + text("d") + text("e"), "15");
    EXPECT_EQ(engine::readWholeFile(folder + "/store.txt.damaged"), lines);
}

TEST_F(PhoneStoreTest, KeepsWhatItMadeOnce) {
    std::filesystem::remove_all(folder);
    startPhone(folder);
    const auto ids = [] {
        return std::tuple(Java::call<double>(platform, "getInstallTime"),
                          Java::call<std::string>("game/blocks/NativeUtils", "getInstallationUUID"));
    };
    const auto first = ids();
    startPhone("");
    // A phone in memory makes its own values, so the equality below must come from the folder.
    EXPECT_NE(ids(), first);
    startPhone(folder);
    EXPECT_EQ(ids(), first);
}

TEST_F(PhoneStoreTest, WritesLaterWhatDidNotFit) {
    std::filesystem::remove_all(folder);
    startPhone(folder);
    rlimit limit;
    getrlimit(RLIMIT_FSIZE, &limit);
    // Only the soft limit falls; a lowered hard one couldn't be raised again without privileges.
    const rlimit small{4096, limit.rlim_max};  // stands for a full disk
    setrlimit(RLIMIT_FSIZE, &small);
    set("long", std::string(5000, 'x'));
    set("short", "y");
    // With the limit gone, the next set must bring the file up to date. The phone then starts
    // anew, so the texts come from the file and not from memory.
    setrlimit(RLIMIT_FSIZE, &limit);
    set("last", "z");
    startPhone(folder);
    EXPECT_EQ(text("long"), std::string(5000, 'x'));
    EXPECT_EQ(text("short") + text("last"), "yz");
}

TEST_F(PhoneStoreTest, ReadsOneValueInManyWays) {
    set("text", "12x");
    set("long", "1099511627776");
    // 12x isn't a whole number, so the default comes back. 1099511627776 is 2 to the power of 40,
    // which doesn't fit 32 bits and must give the default too, not its low bits, which are 0.
    EXPECT_EQ(Java::call<int32_t>(platform, "getIntForKey", "text", 5), 5);
    EXPECT_EQ(Java::call<int32_t>(platform, "getIntForKey", "long", 5), 5);
    EXPECT_EQ(Java::call<int64_t>(platform, "getLongForKey", "long"), 1099511627776);
    EXPECT_EQ(Java::call<int64_t>(platform, "getLongForKey", "absent"), 0);
    EXPECT_EQ(Java::call<bool>(platform, "getBoolForKey", "absent"), false);
    Java::call<void>(platform, "setBoolForKey", "flag", true);
    EXPECT_EQ(Java::call<bool>(platform, "getBoolForKey", "flag"), true);
    EXPECT_EQ(text("absent"), "");

    constexpr char activity[] = "game/blocks/AppActivity";
    EXPECT_EQ(Java::call<int32_t>(activity, "getIntForKey", "a", "b"), -1);
    Java::call<void>(activity, "putIntForKey", "a", "b", 3);
    EXPECT_EQ(Java::call<int32_t>(activity, "getIntForKey", "a", "b"), 3);
    // The two names are joined with a slash, so both classes share one store.
    EXPECT_EQ(text("a/b"), "3");
}

TEST_F(PhoneStoreTest, IsWrittenByOneProcess) {
    // The second process begins this test anew and must leave the store of the first one alone.
    if (!std::getenv("SECOND_PROCESS")) {
        std::filesystem::remove_all(folder);
        startPhone(folder);
        set("key", "ours");
    }
    // Set only after the check above, so that the second process inherits it while the first has
    // done its own writing.
    setenv("SECOND_PROCESS", "1", 1);
    // Exit code 1 means that the second process couldn't read the value, 2 that it didn't see its
    // own write. That write must stay out of the file, which the last check reads.
    EXPECT_EXIT(
        {
            startPhone(folder);
            if (text("key") != "ours") std::exit(1);
            set("key", "theirs");
            std::exit(text("key") == "theirs" ? 0 : 2);
        },
        testing::ExitedWithCode(0), "in use by another process");
    unsetenv("SECOND_PROCESS");
    startPhone(folder);
    EXPECT_EQ(text("key"), "ours");
}
