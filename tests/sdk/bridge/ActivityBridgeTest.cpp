/*
 * Checks that the free functions of the bridge reach the right Java methods, and what they return
 * when there is no Java. Commands are run one by one and compared with the call line that the
 * fixture recorded. Readers get a prepared answer first and are then run again under WithoutJava,
 * where they have to fall back on a fixed value.
 */
#include "sdk/bridge/ActivityBridge.h"

#include <functional>

#include "WithoutJava.h"
#include "platform/jni/JavaTest.h"

using Texts = std::vector<std::string>;

class ActivityBridgeTest : public JavaTest {};

TEST_F(ActivityBridgeTest, CallsJava) {
    const struct {
        std::function<void()> call;
        // Class, method and arguments in the order in which Java gets them. That is not always the
        // C++ order: createSaveMp4("a", 7, "b") arrives as b,a,7.
        const char* line;
    } cases[] = {
        {[] { goRating(); }, "NativeUtils.goRating"},
        {[] { goToAppStore("a"); }, "NativeUtils.goToAppStore,a"},
        {[] { goMoreApp("a"); }, "NativeUtils.goMoreApp,a"},
        {[] { showEvaluateDialogForDefault(); }, "NativeUtils.showEvaluateDialogForDefault"},
        {[] { sendMail("a", "b", "c"); }, "NativeUtils.sendMail,a,b,c"},
        {[] { ShowShare("a"); }, "NativeUtils.ShowShare,a"},
        {[] { ShowHighScore(7, "k"); }, "NativeUtils.showHighScore,7,k"},
        {[] { putInt("a", "b", 7); }, "AppActivity.putIntForKey,a,b,7"},
        {[] { putString("a", "b", "c"); }, "AppActivity.putStringForKey,a,b,c"},
        {[] { sendGpCustomEvent("a", 7); }, "NativeUtils.sendGpCustomEvent,a,7"},
        {[] { createSaveImg("a", "b"); }, "NativeUtils.createSaveImg,a,b"},
        {[] { createShareImg("a", "b"); }, "NativeUtils.createShareImg,a,b"},
        {[] { createSaveMp4("a", 7, "b"); }, "NativeUtils.createSaveMp4,b,a,7"},
        {[] { createShareMp4("a", 7, "b"); }, "NativeUtils.createShareMp4,b,a,7"},
        {[] { setScreenKeepOn(); }, "NativeUtils.setScreenKeepOn"},
    };
    for (const auto& test : cases) {
        test.call();
        // Each round expects a single line, so calls() has to give only what came since it was
        // last asked.
        EXPECT_EQ(calls(), Texts({test.line}));
    }
}

TEST_F(ActivityBridgeTest, ReadsWhatJavaKnows) {
    const struct {
        // Arguments in brackets are part of the question. getInt("a", "b") asks Java with a alone.
        const char* method;
        const char* answer;
        std::function<std::string()> read;
        // The result of the same read with no Java: an empty text, -1 for a number, false, or for
        // GetConfig the default that was passed in.
        const char* withoutJava;
    } cases[] = {
        {"NativeUtils.getAppName", "x", [] { return getAppName(); }, ""},
        {"NativeUtils.getPackNameStr", "x", [] { return getAppIdOrPackageName(); }, ""},
        {"NativeUtils.getCurVersion", "x", [] { return getCurVersion(); }, ""},
        {"NativeUtils.getInstallationUUID", "x", [] { return getOpenUUid(); }, ""},
        {"NativeUtils.getDeviceInfo", "x", [] { return getDeviceInfo(); }, ""},
        {"NativeUtils.getDeviceMemory", "5", [] { return std::to_string(getDeviceMemory()); }, "-1"},
        {"NativeUtils.getPrefXmlSizeInfo", "x", [] { return getPrefXmlsSize(); }, ""},
        {"NativeUtils.getSdkChannel", "x", [] { return getChannel(); }, ""},
        {"NativeUtils.getUmAppKey", "x", [] { return getUmAppKey(); }, ""},
        {"NativeUtils.getCrashKey", "x", [] { return getCrashReportId(); }, ""},
        {"NativeUtils.GetUMConfig(k)", "x", [] { return GetConfig("k", "usual"); }, "usual"},
        {"NativeUtils.isAppInstalled(a.b)", "true", [] { return isAppInstalled("a.b") ? "true" : "false"; },
         "false"},
        {"AppActivity.beOfferWallPlayer", "true", [] { return beOfferWallPlayer() ? "true" : "false"; },
         "false"},
        {"AppActivity.getABTestManual", "5", [] { return std::to_string(getABTestManual()); }, "-1"},
        {"AppActivity.getIntForKey(a)", "5", [] { return std::to_string(getInt("a", "b")); }, "-1"},
        {"AppActivity.getStringForKey(a)", "x", [] { return getString("a", "b"); }, ""},
    };
    for (const auto& test : cases) {
        answer(test.method, test.answer);
        EXPECT_EQ(test.read(), test.answer) << test.method;
        // Lives until the end of the round, so Java is back before the next answer is set. The
        // answer of this round is still in place, so a read that got through to Java would show it
        // instead of the fallback.
        const WithoutJava none;
        EXPECT_EQ(test.read(), test.withoutJava) << test.method;
    }
}
