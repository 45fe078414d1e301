package common;

import engine.Support;
import java.util.TimeZone;
import java.util.UUID;
import phone.Phone;

/** The phone as the game's SDK sees it: device, store, remote settings, dialogs, store pages, analytics. */
public final class platform {
    private platform() {}

    // ---- Device and app.

    public static String getPackageName() { return Phone.answer("platform.getPackageName", "game.blocks"); }
    public static int getAppVersion() { return Phone.answer("platform.getAppVersion", 129); }
    public static int getAndroidAPIVersion() { return Phone.answer("platform.getAndroidAPIVersion", 33); }
    public static String getAndroidVersion() { return Phone.answer("platform.getAndroidVersion", "13"); }
    public static String getDeviceName() { return Phone.answer("platform.getDeviceName", "desktop"); }
    public static String getDeviceResolution() {
        return Phone.answer("platform.getDeviceResolution", "1080x1920");
    }
    public static String getCountryCode() { return Phone.answer("platform.getCountryCode", "US"); }
    public static String getDeviceCountryCode() {
        return Phone.answer("platform.getDeviceCountryCode", "US");
    }
    public static String getScreenOrientation() {
        return Phone.answer("platform.getScreenOrientation", "portrait");
    }
    public static String getLocalSharedDeviceId() {
        return Phone.answer("platform.getLocalSharedDeviceId", "");
    }
    public static int getLocalTimeZoneHour() {
        int offset = TimeZone.getDefault().getOffset(System.currentTimeMillis());
        return Phone.answer("platform.getLocalTimeZoneHour", offset / 3_600_000);
    }
    /** Returns when the app was installed, in Unix seconds. */
    public static double getInstallTime() {
        return Phone.answer("platform.getInstallTime", Phone.installTime());
    }
    /** Returns the phone's memory in MB. */
    public static int getTotalMemory() { return Phone.answer("platform.getTotalMemory", 4096); }
    /** Returns the free memory in MB. */
    public static int getAvailableMemory() { return Phone.answer("platform.getAvailableMemory", 2048); }
    public static String getHttpUserAgent() { return Phone.answer("platform.getHttpUserAgent", "desktop"); }
    public static boolean isNetworkAvailable() { return Phone.answer("platform.isNetworkAvailable", true); }
    public static boolean isInstalledApp(String packageName) {
        return Phone.answer("platform.isInstalledApp", false, packageName);
    }
    public static boolean is3rdAppMusicPlaying() {
        return Phone.answer("platform.is3rdAppMusicPlaying", false);
    }
    public static String getUserChannel() { return Phone.answer("platform.getUserChannel", ""); }
    public static String getUserSubChannel() { return Phone.answer("platform.getUserSubChannel", ""); }
    public static String getSubChannel() { return Phone.answer("platform.getSubChannel", ""); }
    public static String getGoogleS2SAgent() { return Phone.answer("platform.getGoogleS2SAgent", ""); }
    public static boolean isPrivacySettingsButtonEnabled() {
        return Phone.answer("platform.isPrivacySettingsButtonEnabled", false);
    }
    public static String getUserDefaultFilePath() {
        return Phone.answer("platform.getUserDefaultFilePath", "");
    }
    public static boolean prepareReloadUserDefault() {
        return Phone.answer("platform.prepareReloadUserDefault", false);
    }

    // ---- The key-value store. Despite their names, `setLongForKey` and `getLongForKey` with a fallback
    // handle ints. Only `getLongForKey` without a fallback returns a long.

    public static void setIntForKey(String key, int value) {
        Phone.note("platform.setIntForKey", key, value);
        Phone.store().set(key, value);
    }
    public static void setLongForKey(String key, int value) {
        Phone.note("platform.setLongForKey", key, value);
        Phone.store().set(key, value);
    }
    public static void setStringForKey(String key, String value) {
        Phone.note("platform.setStringForKey", key, value);
        Phone.store().set(key, value);
    }
    public static void setBoolForKey(String key, boolean value) {
        Phone.note("platform.setBoolForKey", key, value);
        Phone.store().set(key, value);
    }
    public static int getIntForKey(String key, int absent) {
        return Phone.answer("platform.getIntForKey", Phone.store().getInt(key, absent), key, absent);
    }
    public static int getLongForKey(String key, int absent) {
        return Phone.answer("platform.getLongForKey", Phone.store().getInt(key, absent), key, absent);
    }
    public static long getLongForKey(String key) {
        return Phone.answer("platform.getLongForKey", Phone.store().getLong(key, 0), key);
    }
    public static String getStringForKey(String key) {
        return Phone.answer("platform.getStringForKey", Phone.store().getText(key), key);
    }
    public static boolean getBoolForKey(String key) {
        return Phone.answer("platform.getBoolForKey", Phone.store().getBool(key), key);
    }
    public static void convertOldKVData() { Phone.note("platform.convertOldKVData"); }

    // ---- Remote settings. Settings that are not texts are returned as longs: false as 0, true as another
    // number, and a fraction without its decimals.

    public static String getGoogleRemoteConfigString(String key) {
        return Phone.answer("platform.getGoogleRemoteConfigString", "", key);
    }
    public static long getGoogleRemoteConfigBool(String key) {
        return Phone.answer("platform.getGoogleRemoteConfigBool", 0L, key);
    }
    public static long getGoogleRemoteConfigLong(String key) {
        return Phone.answer("platform.getGoogleRemoteConfigLong", 0L, key);
    }
    public static long getGoogleRemoteConfigDouble(String key) {
        return Phone.answer("platform.getGoogleRemoteConfigDouble", 0L, key);
    }
    public static void remoteConfigFetchAndActivate() {
        Phone.answerLater("platform.remoteConfigFetchAndActivate", "complete", 0.5,
            CallNative::nativeRemoteConfigFetchComplete);
    }

    // ---- Dialogs, store pages, saved games, control of the app.

    public static void requestDeviceId() {
        String id = Phone.store().once("phone.deviceId", () -> UUID.randomUUID().toString().replace("-", ""));
        Phone.answerLater(
            "platform.requestDeviceId", id, 0.5, CallNative::nativeKestroRequestInterstitialAdMapCallback);
    }
    public static void showDialog(String title, String message, String[] buttons) {
        Phone.showDialog(title, message, buttons);
    }
    public static void showUpdateGameDialog(String packageName, boolean must) {
        Phone.note("platform.showUpdateGameDialog", packageName, must);
    }
    public static void forceUpdateGame(String packageName) {
        Phone.note("platform.forceUpdateGame", packageName);
    }
    public static void showMarketForKestro(String packageName) {
        Phone.note("platform.showMarketForKestro", packageName);
        Phone.openPage("phone.store", packageName);
    }
    public static void showMarket(String packageName) { Phone.note("platform.showMarket", packageName); }
    public static void showSelfMarket() { Phone.note("platform.showSelfMarket"); }
    public static void showEvaluate() { Phone.note("platform.showEvaluate"); }
    public static void sendMail(String address, String subject, String body) {
        Phone.note("platform.sendMail", address, subject, body);
    }
    public static void setCanShowAdXall() { Phone.note("platform.setCanShowAdXall"); }
    /**
     * Tells that the game has been launched. Now the phone's ad services start, too: they write the
     * advertising id into the game's own store, where the game looks for it.
     */
    public static void setGameLaunchFinished() {
        String id = Phone.store().once("phone.advertisingId", () -> UUID.randomUUID().toString());
        Phone.answerLater("platform.setGameLaunchFinished", id, 0.5, advertisingId -> {
            Support.nativeSetUserText("adsource_idfa", advertisingId);
            Support.nativeSetUserText("adsource_idfa_real", advertisingId);
        });
    }
    public static void setLogMode(boolean on) { Phone.note("platform.setLogMode", on); }
    public static void setLoadingFinished() { Phone.note("platform.setLoadingFinished"); }
    public static void setMultipleTouchEnabled(boolean on) {
        Phone.note("platform.setMultipleTouchEnabled", on);
    }
    public static void setReturnUserGroup(int group) { Phone.note("platform.setReturnUserGroup", group); }
    public static void showPrivacySettings() { Phone.note("platform.showPrivacySettings"); }
    public static void restartApplication(int value) { Phone.note("platform.restartApplication", value); }
    public static void wroteToUserDefaultFileSuccess() {
        Phone.note("platform.wroteToUserDefaultFileSuccess");
    }
    public static void wroteToUserDefaultFileFailed() { Phone.note("platform.wroteToUserDefaultFileFailed"); }
    public static void showSavedGameUI() { Phone.note("platform.showSavedGameUI"); }
    public static void loadDefaultSnapshot(String name) { Phone.note("platform.loadDefaultSnapshot", name); }
    public static void saveSnapshot(
        String text1, String text2, long number1, long number2, long number3, byte[] data) {
        Phone.note("platform.saveSnapshot", text1, text2, number1, number2, number3, data);
    }
    public static void forceSaveSnapshot(
        String text1, String text2, long number1, long number2, long number3, byte[] data) {
        Phone.note("platform.forceSaveSnapshot", text1, text2, number1, number2, number3, data);
    }
    public static void checkGameServiceLoginStatus() { Phone.note("platform.checkGameServiceLoginStatus"); }
    public static void tryGameServiceLogin() { Phone.note("platform.tryGameServiceLogin"); }

    // ---- Analytics and attribution events. Values are amounts of money.

    public static void SendGoogleAnalyticsEventLog(String name, String json) {
        Phone.note("platform.SendGoogleAnalyticsEventLog", name, json);
    }
    public static void SetGoogleAnalyticsUserID(String id) {
        Phone.note("platform.SetGoogleAnalyticsUserID", id);
    }
    public static void sendOnAdShowEvent(String network, String format, String place, float price) {
        Phone.note("platform.sendOnAdShowEvent", network, format, place, price);
    }
    public static void sendFacebookIAAEvent(float value) {
        Phone.note("platform.sendFacebookIAAEvent", value);
    }
    public static void EventUserAdWorthEventAllIn1(int event, float value) {
        Phone.note("platform.EventUserAdWorthEventAllIn1", event, value);
    }
    public static void logFacebookCustomEvent(String name, float value, String json) {
        Phone.note("platform.logFacebookCustomEvent", name, value, json);
    }
    public static void sendTiktokEvent(String name, float value) {
        Phone.note("platform.sendTiktokEvent", name, value);
    }
    public static void sendAdjustAWEEvent(String token, float value) {
        Phone.note("platform.sendAdjustAWEEvent", token, value);
    }
    public static void initTiktokSDK(String appId, String ttAppId) {
        Phone.note("platform.initTiktokSDK", appId, ttAppId);
    }
    public static void EventUserLogCustomerEvent(String name, String json) {
        Phone.note("platform.EventUserLogCustomerEvent", name, json);
    }
    public static void EventUserAdWorthLogCustomerEvent(String name, String json) {
        Phone.note("platform.EventUserAdWorthLogCustomerEvent", name, json);
    }
    public static void EventUserAdWorthChanged(float value) {
        Phone.note("platform.EventUserAdWorthChanged", value);
    }
    public static void EventUserAdWorthGet0005() { Phone.note("platform.EventUserAdWorthGet0005"); }
    public static void EventUserDay0Mins20() { Phone.note("platform.EventUserDay0Mins20"); }
    public static void EventUserDay0Mins40() { Phone.note("platform.EventUserDay0Mins40"); }
    public static void EventUserDay0Mins60() { Phone.note("platform.EventUserDay0Mins60"); }
    public static void EventUserDay1Mins120() { Phone.note("platform.EventUserDay1Mins120"); }
    public static void EventUserEvery10Mins() { Phone.note("platform.EventUserEvery10Mins"); }
    public static void EventUserDay1Login() { Phone.note("platform.EventUserDay1Login"); }
    public static void logIAPEventFacebook(double value, String text) {
        Phone.note("platform.logIAPEventFacebook", value, text);
    }
    public static void logIAPEventFirebase(double value) {
        Phone.note("platform.logIAPEventFirebase", value);
    }
    public static void sendEventUserAdWorthTest11111() {
        Phone.note("platform.sendEventUserAdWorthTest11111");
    }
    public static void sendEventUserAdWorthTest22222() {
        Phone.note("platform.sendEventUserAdWorthTest22222");
    }
    public static void sendEventUserAdWorthTest33333() {
        Phone.note("platform.sendEventUserAdWorthTest33333");
    }
    public static void sendEventUserAdWorthTest44444() {
        Phone.note("platform.sendEventUserAdWorthTest44444");
    }
    public static void sendEventUserAdWorthTest55555() {
        Phone.note("platform.sendEventUserAdWorthTest55555");
    }
}
