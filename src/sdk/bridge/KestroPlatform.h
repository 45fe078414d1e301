#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Handler.h"
#include "jni/Natives.h"
#include "json11/json11.hpp"

namespace KestroSDK {

using engine::LoadSnapshotResult;
using engine::SaveSnapshotResult;

struct ThirdPartyLogInResult {
    bool succeeded = false;
    std::string message;
};

}  // namespace KestroSDK

// Calls the app's Java side. Can be used from any thread; callbacks run on the main thread. If a Java method
// cannot be called, the result is an empty text, 0 or false, even if a default was passed in.
class KestroPlatform {
public:
    // `button` is the number of the pressed button, from 0.
    using DialogCallback = engine::Handler<void(int button)>;
    using SaveSnapshotCallback = engine::Handler<void(const KestroSDK::SaveSnapshotResult&)>;
    using LoadSnapshotCallback = engine::Handler<void(const KestroSDK::LoadSnapshotResult&)>;
    using LoginCallback = engine::Handler<void(KestroSDK::ThirdPartyLogInResult)>;

    static KestroPlatform* getInstance();

    // ---- Device and app.

    int getAndroidAPIVersion() const;
    std::string getAndroidVersion() const;
    std::string getDeviceResolution() const;
    std::string getDeviceName() const;
    std::string getPackageName() const;
    int getAppVersion() const;  // the version code
    std::string getCountryCode() const;
    std::string getDeviceCountryCode() const;
    bool isNetworkAvailable() const;
    bool isInstalledApp(const std::string& packageName) const;
    std::string getScreenOrientation() const;
    std::string getUserChannel() const;
    std::string getUserSubChannel() const;
    std::string getSubChannel() const;
    std::string getLocalSharedDeviceId() const;
    int getTotalMemory() const;      // MB
    int getAvailableMemory() const;  // MB
    std::string getGoogleS2SAgent() const;
    std::string getHttpUserAgent() const;
    bool isPrivacySettingsButtonEnabled() const;
    int getLocalTimeZoneHour() const;
    int64_t getInstallTime() const;  // seconds since 1970
    std::string getUserDefaultFilePath() const;
    bool prepareReloadUserDefault() const;
    bool is3rdAppMusicPlaying() const;

    // ---- Questions that belong to another operating system. The answers are fixed.

    std::string getIOSBundleId() const { return getPackageName(); }
    bool isIOSUserAllowATT() const { return true; }
    std::string getIOSOpenUUID() const { return {}; }
    int64_t getIOSDateForKey(const std::string& /*key*/) const { return 0; }
    std::string iosURLEncode(const std::string& text) const { return text; }

    // ---- Values that the Java side keeps across runs. Numbers are written with at most 32 bits.

    void setIntForKey(const std::string& key, int value) const;
    int getIntForKey(const std::string& key, int defaultValue) const;
    void setStringForKey(const std::string& key, const std::string& value) const;
    std::string getStringForKey(const std::string& key) const;
    void setBoolForKey(const std::string& key, bool value) const;
    bool getBoolForKey(const std::string& key) const;
    void setLongForKey(const std::string& key, int value) const;
    int getLongForKey(const std::string& key, int defaultValue) const;
    int64_t getLongForKey(const std::string& key) const;
    void convertOldKVData() const;

    // ---- Remote configuration. Call `ZubGoogleRemoteConfig` instead of these functions.

    std::string getGoogleRemoteConfigString(const std::string& key) const;
    bool getGoogleRemoteConfigBool(const std::string& key) const;
    int64_t getGoogleRemoteConfigLong(const std::string& key) const;
    // Returns the setting without its fraction, which the Java side drops.
    double getGoogleRemoteConfigDouble(const std::string& key) const;
    void remoteConfigFetchAndActivate() const;

    // ---- Pages of the app store. No ad is shown when the player comes back from there.

    void showMarket(const std::string& packageName) const;
    void showMarketForKestro(const std::string& packageName) const;
    void showSelfMarket() const;

    // ---- Dialogs, and states of the app.

    void setCanShowAdXall() const;
    void showUpdateGameDialog(const std::string& packageName, bool mustUpdate) const;
    void forceUpdateGame(const std::string& packageName) const;
    void showEvaluate() const;
    void sendMail(const std::string& address, const std::string& subject, const std::string& body) const;
    void setLoadingFinished() const;
    void setGameLaunchFinished() const;
    void requestDeviceId() const;
    void setMultipleTouchEnabled(bool enabled) const;
    void setReturnUserGroup(int group) const;
    void setLogMode(bool on) const;
    void showGDPRPrivacySettings() const;
    void restartApplication(int value) const;
    void wroteToUserDefaultFileSuccess() const;
    void wroteToUserDefaultFileFailed() const;

    // Shows a dialog with at most three buttons. The callback replaces that of an earlier dialog that is
    // still open.
    void showDialog(const std::string& title, const std::string& message,
                    const std::vector<std::string>& buttons, DialogCallback callback);

    // ---- Saved games and the game service. If `loadSnapshot` or `saveSnapshot` gets an empty callback, the
    // callback of the earlier call stays.

    void showSavedGameUI() const;
    void loadSnapshot(const std::string& name, LoadSnapshotCallback callback);
    void saveSnapshot(bool force, const std::string& text1, const std::string& text2, int64_t number1,
                      const std::vector<uint8_t>& data, int64_t number2, int64_t number3,
                      SaveSnapshotCallback callback);
    void checkGameServiceLoginStatus(LoginCallback callback);
    void tryGameServiceLogin(LoginCallback callback);
    void gameServiceLoginCallback(const KestroSDK::ThirdPartyLogInResult& result);

    // ---- Events for analytics and ad networks.

    void SendGoogleAnalyticsEventLog(const std::string& name, const std::string& jsonText) const;
    void SetGoogleAnalyticsUserID(const std::string& userId) const;
    void sendFirebaseOnAdShowEvent(const std::string& network, const std::string& format,
                                   const std::string& placement, float value) const;
    void sendFacebookIAAEvent(float value) const;
    void UserDay0Mins20() const;
    void UserDay0Mins40() const;
    void UserDay0Mins60() const;
    void UserDay1Mins120() const;
    void UserEvery10Mins() const;
    void UserDay1Login() const;
    void UserAdWorthGet0005() const;
    void UserAdWorthChanged(float value) const;
    void UserAdWorthEventAllIn1(int eventNumber, float value) const;
    void UserAdWorthLogCustomerEvent(const std::string& first, const std::string& second) const;
    void UserLogCustomerEvent(const std::string& name, const json11::Json::object& params) const;
    void UserLogCustomerEvent(const std::string& name, float value, const json11::Json::object& params) const;
    void UserAdWorthTest11111() const;
    void UserAdWorthTest22222() const;
    void UserAdWorthTest33333() const;
    void UserAdWorthTest44444() const;
    void UserAdWorthTest55555() const;
    void initTiktokSDK(const std::string& appId, const std::string& ttAppId) const;
    void sendTiktokEvent(const std::string& name, float value) const;
    void sendAdjustPriceEvent(const std::string& token, float value) const;
    void logIAPEventFacebook(double value, const std::string& text) const;
    void logIAPEventFirebase(double value) const;

    // ---- Events that belong to another operating system. These functions do nothing.

    void logInitiateCheckoutEvent(double /*value*/, const std::string& /*text*/) const {}
    void logStartTrialEvent(const std::string&, const std::string&, double /*value*/) const {}
    void logSubscribeEvent(const std::string&, const std::string&, double /*value*/) const {}
    void logAchieveLevelEvent(const std::string& /*text*/) const {}
    void logRewardAdClickEvent() const {}
    void logRewardAdImpressionEvent() const {}
    void logCustomuzeEvent(const std::string& /*text*/) const {}

    // ---- Calls that are passed on to the tracker of returning players.

    void setReturnIntSpareListForIndex(int index, int value) const;
    void handSendReturnRequest() const;
    void setReturnLevelType(int levelType) const;
    void resetReturnSendDay() const;

private:
    KestroPlatform();

    // ---- Callbacks. Each waits for one answer.

    DialogCallback dialogCallback;
    SaveSnapshotCallback saveSnapshotCallback;
    LoadSnapshotCallback loadSnapshotCallback;
    LoginCallback loginCallback;
};
