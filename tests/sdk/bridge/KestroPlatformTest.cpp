/*
 * Checks both directions of the platform bridge: what its methods ask of Java or tell it, and what
 * happens when Java calls back through CallNative. Simple methods are run from tables and compared
 * with prepared answers or recorded call lines. Dialogs, saved games and logins first hand over a
 * callback, then the test sends Java's result and looks at which callback ran and how often. The
 * bridge, the return tracker and the resume condition are reached through static functions, so
 * their state is not tied to one test object.
 */
#include "sdk/bridge/KestroPlatform.h"

#include <functional>

#include "WithoutJava.h"
#include "platform/jni/JavaTest.h"
#include "sdk/bridge/AdConditionGameResume.h"
#include "sdk/bridge/QXASSERT.h"
#include "sdk/bridge/ReturnTracker.h"

using Texts = std::vector<std::string>;

class KestroPlatformTest : public JavaTest {
protected:
    // The tracker is shared, and a test fills it with callbacks that refer to its local variables.
    // Emptying it here keeps a later bridge call from running them after those variables are gone.
    ~KestroPlatformTest() override { ReturnTracker::current() = {}; }

    KestroPlatform& bridge = *KestroPlatform::getInstance();
};

TEST_F(KestroPlatformTest, ReadsWhatJavaKnows) {
    // Answers arrive as text and some change on the way to their C++ type. The install time
    // 1700000000.9 loses its fraction, the bool answer 2 counts as true, and 5000000000 must
    // survive although it does not fit into 32 bits. getIOSBundleId asks for the package name as
    // well.
    const struct {
        const char* method;
        const char* answer;
        std::function<std::string()> read;
        const char* result = nullptr;  // null: the answer itself
    } cases[] = {
        {"getAndroidAPIVersion", "34", [&] { return std::to_string(bridge.getAndroidAPIVersion()); }},
        {"getAndroidVersion", "14", [&] { return bridge.getAndroidVersion(); }},
        {"getDeviceResolution", "1x2", [&] { return bridge.getDeviceResolution(); }},
        {"getDeviceName", "A", [&] { return bridge.getDeviceName(); }},
        {"getPackageName", "a.b", [&] { return bridge.getPackageName(); }},
        {"getPackageName", "a.b", [&] { return bridge.getIOSBundleId(); }},
        {"getAppVersion", "7", [&] { return std::to_string(bridge.getAppVersion()); }},
        {"getCountryCode", "DE", [&] { return bridge.getCountryCode(); }},
        {"getDeviceCountryCode", "FR", [&] { return bridge.getDeviceCountryCode(); }},
        {"isNetworkAvailable", "false", [&] { return bridge.isNetworkAvailable() ? "true" : "false"; }},
        {"isInstalledApp(a.b)", "true", [&] { return bridge.isInstalledApp("a.b") ? "true" : "false"; }},
        {"getScreenOrientation", "x", [&] { return bridge.getScreenOrientation(); }},
        {"getUserChannel", "x", [&] { return bridge.getUserChannel(); }},
        {"getUserSubChannel", "x", [&] { return bridge.getUserSubChannel(); }},
        {"getSubChannel", "x", [&] { return bridge.getSubChannel(); }},
        {"getLocalSharedDeviceId", "x", [&] { return bridge.getLocalSharedDeviceId(); }},
        {"getTotalMemory", "1500", [&] { return std::to_string(bridge.getTotalMemory()); }},
        {"getAvailableMemory", "300", [&] { return std::to_string(bridge.getAvailableMemory()); }},
        {"getGoogleS2SAgent", "x", [&] { return bridge.getGoogleS2SAgent(); }},
        {"getHttpUserAgent", "x", [&] { return bridge.getHttpUserAgent(); }},
        {"isPrivacySettingsButtonEnabled", "true",
         [&] { return bridge.isPrivacySettingsButtonEnabled() ? "true" : "false"; }},
        {"getLocalTimeZoneHour", "-3", [&] { return std::to_string(bridge.getLocalTimeZoneHour()); }},
        {"getInstallTime", "1700000000.9", [&] { return std::to_string(bridge.getInstallTime()); },
         "1700000000"},
        {"getUserDefaultFilePath", "x", [&] { return bridge.getUserDefaultFilePath(); }},
        {"prepareReloadUserDefault", "true",
         [&] { return bridge.prepareReloadUserDefault() ? "true" : "false"; }},
        {"is3rdAppMusicPlaying", "true", [&] { return bridge.is3rdAppMusicPlaying() ? "true" : "false"; }},
        {"getGoogleRemoteConfigString(k)", "x", [&] { return bridge.getGoogleRemoteConfigString("k"); }},
        {"getGoogleRemoteConfigBool(k)", "2",
         [&] { return bridge.getGoogleRemoteConfigBool("k") ? "true" : "false"; }, "true"},
        {"getGoogleRemoteConfigLong(k)", "5000000000",
         [&] { return std::to_string(bridge.getGoogleRemoteConfigLong("k")); }},
        {"getGoogleRemoteConfigDouble(k)", "3",
         [&] { return std::to_string(bridge.getGoogleRemoteConfigDouble("k")); }, "3.000000"},
    };
    for (const auto& test : cases) {
        answer(std::string("platform.") + test.method, test.answer);
        EXPECT_EQ(test.read(), test.result ? test.result : test.answer) << test.method;
    }
}

TEST_F(KestroPlatformTest, KeepsValues) {
    // The length is given because the text holds a zero byte, at which a plain literal would end.
    // The bytes are 1 for a, 4 for the emoji, 1 for the zero and 6 for the two Chinese characters,
    // 12 in all. The emoji and the zero are what JNI's modified UTF-8 encodes differently from
    // standard UTF-8.
    const std::string text("a😀\0广告", 12);
    bridge.setIntForKey("i", -5);
    bridge.setLongForKey("l", 6);
    bridge.setBoolForKey("b", true);
    bridge.setStringForKey("s", text);
    EXPECT_EQ(bridge.getIntForKey("i", 1), -5);
    EXPECT_EQ(bridge.getLongForKey("l", 1), 6);
    EXPECT_EQ(bridge.getLongForKey("l"), 6);
    EXPECT_TRUE(bridge.getBoolForKey("b"));
    EXPECT_EQ(bridge.getStringForKey("s"), text);
    // The default is used when Java is there but the key is not.
    EXPECT_EQ(bridge.getIntForKey("absent", 1), 1);

    const WithoutJava none;
    // With no Java the read gives 0, neither the stored -5 nor the default 5.
    EXPECT_EQ(bridge.getIntForKey("i", 5), 0);
    EXPECT_EQ(bridge.getStringForKey("s"), "");
}

TEST_F(KestroPlatformTest, TellsJava) {
    // The object is a sorted map, so a comes before b in the expected JSON although b is written
    // first here.
    const json11::Json::object params = {{"b", 1}, {"a", "x"}};
    const struct {
        std::function<void()> call;
        // The Java name can differ from the C++ one, as showPrivacySettings does for
        // showGDPRPrivacySettings. UserLogCustomerEvent goes to two Java methods: with an amount
        // to logFacebookCustomEvent, without one to EventUserLogCustomerEvent. Float amounts such
        // as 0.5 and 1.5 are exact in binary, so their texts stay short.
        const char* line;
    } cases[] = {
        {[&] { bridge.convertOldKVData(); }, "convertOldKVData"},
        {[&] { bridge.remoteConfigFetchAndActivate(); }, "remoteConfigFetchAndActivate"},
        {[&] { bridge.setCanShowAdXall(); }, "setCanShowAdXall"},
        {[&] { bridge.showUpdateGameDialog("a.b", true); }, "showUpdateGameDialog,a.b,true"},
        {[&] { bridge.forceUpdateGame("a.b"); }, "forceUpdateGame,a.b"},
        {[&] { bridge.showEvaluate(); }, "showEvaluate"},
        {[&] { bridge.sendMail("a", "b", "c"); }, "sendMail,a,b,c"},
        {[&] { bridge.setLoadingFinished(); }, "setLoadingFinished"},
        {[&] { bridge.setGameLaunchFinished(); }, "setGameLaunchFinished"},
        {[&] { bridge.requestDeviceId(); }, "requestDeviceId"},
        {[&] { bridge.setMultipleTouchEnabled(true); }, "setMultipleTouchEnabled,true"},
        {[&] { bridge.setReturnUserGroup(3); }, "setReturnUserGroup,3"},
        {[&] { bridge.setLogMode(false); }, "setLogMode,false"},
        {[&] { bridge.showGDPRPrivacySettings(); }, "showPrivacySettings"},
        {[&] { bridge.restartApplication(2); }, "restartApplication,2"},
        {[&] { bridge.wroteToUserDefaultFileSuccess(); }, "wroteToUserDefaultFileSuccess"},
        {[&] { bridge.wroteToUserDefaultFileFailed(); }, "wroteToUserDefaultFileFailed"},
        {[&] { bridge.showSavedGameUI(); }, "showSavedGameUI"},
        {[&] { bridge.SendGoogleAnalyticsEventLog("n", "{}"); }, "SendGoogleAnalyticsEventLog,n,{}"},
        {[&] { bridge.SetGoogleAnalyticsUserID("u"); }, "SetGoogleAnalyticsUserID,u"},
        {[&] { bridge.sendFirebaseOnAdShowEvent("n", "f", "p", 0.5f); }, "sendOnAdShowEvent,n,f,p,0.5"},
        {[&] { bridge.sendFacebookIAAEvent(0.5f); }, "sendFacebookIAAEvent,0.5"},
        {[&] { bridge.UserDay0Mins20(); }, "EventUserDay0Mins20"},
        {[&] { bridge.UserDay0Mins40(); }, "EventUserDay0Mins40"},
        {[&] { bridge.UserDay0Mins60(); }, "EventUserDay0Mins60"},
        {[&] { bridge.UserDay1Mins120(); }, "EventUserDay1Mins120"},
        {[&] { bridge.UserEvery10Mins(); }, "EventUserEvery10Mins"},
        {[&] { bridge.UserDay1Login(); }, "EventUserDay1Login"},
        {[&] { bridge.UserAdWorthGet0005(); }, "EventUserAdWorthGet0005"},
        {[&] { bridge.UserAdWorthChanged(1.5f); }, "EventUserAdWorthChanged,1.5"},
        {[&] { bridge.UserAdWorthEventAllIn1(4, 1.5f); }, "EventUserAdWorthEventAllIn1,4,1.5"},
        {[&] { bridge.UserAdWorthLogCustomerEvent("a", "b"); }, "EventUserAdWorthLogCustomerEvent,a,b"},
        {[&] { bridge.UserLogCustomerEvent("n", {}); }, "EventUserLogCustomerEvent,n,{}"},
        {[&] { bridge.UserLogCustomerEvent("n", 2.5f, params); },
         R"(logFacebookCustomEvent,n,2.5,{"a": "x", "b": 1})"},
        {[&] { bridge.UserAdWorthTest11111(); }, "sendEventUserAdWorthTest11111"},
        {[&] { bridge.UserAdWorthTest22222(); }, "sendEventUserAdWorthTest22222"},
        {[&] { bridge.UserAdWorthTest33333(); }, "sendEventUserAdWorthTest33333"},
        {[&] { bridge.UserAdWorthTest44444(); }, "sendEventUserAdWorthTest44444"},
        {[&] { bridge.UserAdWorthTest55555(); }, "sendEventUserAdWorthTest55555"},
        {[&] { bridge.initTiktokSDK("a", "b"); }, "initTiktokSDK,a,b"},
        {[&] { bridge.sendTiktokEvent("n", 1.5f); }, "sendTiktokEvent,n,1.5"},
        {[&] { bridge.sendAdjustPriceEvent("t", 1.5f); }, "sendAdjustAWEEvent,t,1.5"},
        {[&] { bridge.logIAPEventFacebook(0.1, "t"); }, "logIAPEventFacebook,0.1,t"},
        {[&] { bridge.logIAPEventFirebase(0.1); }, "logIAPEventFirebase,0.1"},
    };
    for (const auto& test : cases) {
        test.call();
        EXPECT_EQ(calls(), Texts({std::string("platform.") + test.line}));
    }
}

TEST_F(KestroPlatformTest, LeavesOutTheReturnAdAfterAStorePage) {
    // Plain function pointers cannot capture, so these lambdas fetch the bridge themselves instead
    // of using the member.
    const std::pair<void (*)(), std::string> pages[] = {
        {[] { KestroPlatform::getInstance()->showMarket("a"); }, "platform.showMarket,a"},
        {[] { KestroPlatform::getInstance()->showMarketForKestro("b"); }, "platform.showMarketForKestro,b"},
        {[] { KestroPlatform::getInstance()->showSelfMarket(); }, "platform.showSelfMarket"}};
    for (const auto& [open, call] : pages) {
        // Each round starts from a resume of its own, so the refusal below is checked for every
        // page after a resume and not just carried on from the page before.
        ad::AdConditionGameResume::shared()->onResume();
        open();
        EXPECT_EQ(calls(), Texts({call}));
        EXPECT_FALSE(ad::AdConditionGameResume::shared()->isResumeCanShow());
    }
}

TEST_F(KestroPlatformTest, HandsOnToTheTrackerOfReturningPlayers) {
    Texts told;
    ReturnTracker& tracker = ReturnTracker::current();
    tracker.setIntSpare = [&](int i, int value) { told.push_back(engine::format("spare %d %d", i, value)); };
    tracker.setLevelType = [&](int type) { told.push_back(engine::format("type %d", type)); };
    tracker.resetSendDay = [&] { told.push_back("reset"); };
    tracker.handSendRequest = [&] { told.push_back("send"); };
    bridge.setReturnIntSpareListForIndex(2, 9);
    bridge.setReturnLevelType(4);
    bridge.resetReturnSendDay();
    bridge.handSendReturnRequest();
    // Four bridge calls leave five entries, because the send day is reset twice. Both resets have
    // to come before the request is sent.
    EXPECT_EQ(told, Texts({"spare 2 9", "type 4", "reset", "reset", "send"}));
}

TEST_F(KestroPlatformTest, AnswersTheLastDialogOnce) {
    Texts pressed;
    const auto note = [&](const std::string& dialog) {
        // The callback outlives this call, so it keeps its own copy of the dialog's name. The list
        // is held by reference and must live until the last answer.
        return [&pressed, dialog](int button) { pressed.push_back(dialog + std::to_string(button)); };
    };
    bridge.showDialog("T", "first", {"a"}, note("first "));
    // Both dialogs reach Java, but the bridge keeps one callback, so this one takes the place of
    // the first.
    bridge.showDialog("T", "second", {"a", "b"}, note("second "));
    EXPECT_EQ(calls(), Texts({"platform.showDialog,T,first,a", "platform.showDialog,T,second,a,b"}));
    {
        const WithoutJava none;
        // A dialog that cannot be shown must not replace the waiting callback. Otherwise the next
        // button press, which belongs to the second dialog, would be reported as unseen.
        bridge.showDialog("T", "never seen", {"a"}, note("unseen "));
    }
    send("CallNative.nativeDialogCallBack", {"1"});
    // The first answer has used up the callback, so this press reaches nobody.
    send("CallNative.nativeDialogCallBack", {"0"});
    EXPECT_EQ(pressed, Texts({"second 1"}));
}

TEST_F(KestroPlatformTest, SavesAndLoadsGames) {
    Texts results;
    const auto saved = [&](const KestroSDK::SaveSnapshotResult& result) {
        results.push_back(
            engine::format("saved %d %s %zu", result.succeeded, result.text1.c_str(), result.data.size()));
    };
    {
        const WithoutJava none;
        bridge.saveSnapshot(false, "a", "b", 1, {}, 2, 3, saved);  // its callback waits for the next result
    }
    // The first argument picks the Java method, forceSaveSnapshot or saveSnapshot, and is not
    // passed on. The data travels as hex with two digits a byte, so 0, 7, 0 becomes 000700, and
    // empty data leaves nothing after the last comma. A null callback does not push out the one
    // that waits from the call above.
    bridge.saveSnapshot(true, "a", "b", 1, {0, 7, 0}, 2, 3, nullptr);
    bridge.saveSnapshot(false, "a", "b", 1, {}, 2, 3, nullptr);
    bridge.loadSnapshot("slot", [&](const KestroSDK::LoadSnapshotResult& result) {
        results.push_back(
            engine::format("loaded %d %s %zu", result.succeeded, result.text3.c_str(), result.data.size()));
    });
    EXPECT_EQ(calls(), Texts({"platform.forceSaveSnapshot,a,b,1,2,3,000700",
                              "platform.saveSnapshot,a,b,1,2,3,", "platform.loadDefaultSnapshot,slot"}));

    // Built by count, since the literal "\0" alone would make an empty string.
    const std::string null(1, '\0');
    const Texts save = {"true", "t", "1", "false", null, "", "2", "3", "4"};
    send("CallNative.nativeSaveSnapshotResult", save);
    // The same result again finds no callback, as the first one used it up. Hence there is just
    // one saved entry in the list below.
    send("CallNative.nativeSaveSnapshotResult", save);
    // A failed load is reported too, with its texts and data. The hex text 00ff becomes two bytes,
    // the first of them zero.
    send("CallNative.nativeLoadSnapshotResult", {"false", "", "", "t3", "1", "2", "00ff"});
    EXPECT_EQ(results, Texts({"saved 1 t 0", "loaded 0 t3 2"}));
}

TEST_F(KestroPlatformTest, TellsHowALoginEnded) {
    Texts results;
    const auto note = [&](const KestroSDK::ThirdPartyLogInResult& result) {
        results.push_back((result.succeeded ? "yes " : "no ") + result.message);
    };
    bridge.checkGameServiceLoginStatus(note);
    bridge.tryGameServiceLogin(note);
    EXPECT_EQ(calls(), Texts({"platform.checkGameServiceLoginStatus", "platform.tryGameServiceLogin"}));
    // The result is not handed over inside the native call. It waits for the next frame, which is
    // why the list is still empty before frame(0).
    send("CallNative.nativeGameServiceLoginStatus", {"true", "me"}, true);
    EXPECT_TRUE(results.empty());
    frame(0);
    // Two requests were made with the same callback, yet one result settles them. This second
    // result finds nobody to tell, even after another frame.
    send("CallNative.nativeGameServiceLoginStatus", {"false", "again"});
    frame(0);
    EXPECT_EQ(results, Texts({"yes me"}));
}

TEST_F(KestroPlatformTest, EndsTheProgramOnUnusableSettings) {
    // These three must leave Java alone: a failure at the default level, a condition that holds at
    // the strictest level, and a failure that is only a note.
    QXASSERT(false, "no effect");
    QXASSERT(true, "no fault", AssertLevel::Stop);
    QXASSERT(false, "a note", AssertLevel::Note);
    EXPECT_TRUE(calls().empty());
    // The failure itself only opens a dialog. The program goes on until the player presses the
    // button, so code after a failed Stop assertion still runs.
    QXASSERT(false, "no settings", AssertLevel::Stop);
    EXPECT_EQ(calls(), Texts({"platform.showDialog,Assertion failed!,no settings,退出"}));
    EXPECT_FALSE(engine::Director::getInstance()->isEnding());
    // Starts to collect after the dialog was opened, so the line expected below has to be written
    // when the button is pressed.
    const LogLines log;
    send("CallNative.nativeDialogCallBack", {"0"});
    EXPECT_TRUE(engine::Director::getInstance()->isEnding());
    EXPECT_EQ(log.lines, Texts({"QXASSERT: no settings"}));
}
