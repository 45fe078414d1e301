#pragma once
// What the game does when the app's Java side calls it. For each Java class there is a struct of handlers,
// which have the names of the class's native methods.
//
// The game sets the handlers on the main thread, and they are called there. A call without a handler is
// ignored; if the call is a question, Java gets false as the answer.

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace engine {

// Returns how many seconds ago Java made the call that the game is handling now. Calls wait while an ad or
// another app covers the game. Returns 0 while the game is not handling a call from Java.
int getCallAge();

// How saving a snapshot of the game's data has ended. What the texts and numbers mean is up to the Java side.
struct SaveSnapshotResult {
    bool succeeded = false;  // whether the snapshot was saved; also false if Java's `data` cannot be read
    std::string text1;
    int64_t number1 = 0;
    bool flag = false;
    std::vector<uint8_t> data;
    std::string text2;
    int64_t number2 = 0;
    int64_t number3 = 0;
    int64_t number4 = 0;
};

// How loading a snapshot of the game's data has ended. What the texts and numbers mean is up to the Java
// side.
struct LoadSnapshotResult {
    bool succeeded = false;  // whether the snapshot was loaded; also false if Java's `data` cannot be read
    std::string text1;
    std::string text2;
    std::string text3;
    int64_t number1 = 0;
    int64_t number2 = 0;
    std::vector<uint8_t> data;
};

// Handlers for what the Java class CallNative tells or asks the SDK.
struct CallNativeHandlers {
    std::function<bool()> nativeIsKestroHasDeviceId;
    std::function<void(const std::string& deviceId)> nativeKestroRequestInterstitialAdMapCallback;
    std::function<void(const std::string& position)> nativeKestroInterstitialAdCallback;
    std::function<bool(const std::string& position)> nativeIsHasKestroInterstitialAd;
    std::function<void()> nativeRemoteConfigFetchComplete;
    std::function<void(int32_t button)> nativeDialogCallBack;
    std::function<void(const SaveSnapshotResult&)> nativeSaveSnapshotResult;
    std::function<void(const LoadSnapshotResult&)> nativeLoadSnapshotResult;
    std::function<void(bool succeeded, const std::string& message)> nativeGameServiceLoginStatus;

    static CallNativeHandlers& current();
};

// Handlers for what ad networks report through the Java class AdJniHelper. Prices are for 1000 shows of an
// ad.
struct AdJniHelperHandlers {
    std::function<void(const std::string& adId)> nativeOnAdStartLoading;
    std::function<void(const std::string& adId)> nativeOnAdLoaded;
    std::function<void(const std::string& adId, bool flag, const std::string& message)> nativeOnAdLoadError;
    std::function<void(const std::string& adId)> nativeOnChangeLoadedState2Failed;
    std::function<void(const std::string& adId)> onSdkAdContinue;
    std::function<void(const std::string& adId)> nativeOnAdShow;
    std::function<void(const std::string& adId, float price)> nativeOnAdmobPaidEvent;
    std::function<void(const std::string& adId)> nativeOnAdClicked;
    std::function<void(const std::string& adId)> nativeOnAdClosed;
    std::function<void(const std::string& adId)> nativeOnVideoAdRewardGot;
    std::function<void(const std::string& adId, float price)> nativeCallbackOnPriceReady;
    std::function<void(const std::string& adId, const std::string& message)> nativeCallbackOnPriceError;
    std::function<void(const std::string& adId, const std::string& slot)> nativeCallbackOnGotEncryptCPM;
    std::function<void()> nativeOnPauseGameByAd;
    std::function<void(const std::string& adId, const std::string& token)> nativeOnGotQueryInfo;
    std::function<void(const std::string& adId)> nativeOnGotQueryInfoFailed;
    std::function<void()> nativeUpdateGDPRConsent;

    static AdJniHelperHandlers& current();
};

// Handlers for what the Java class AdSourceUtils learns about the source of the installation.
struct AdSourceUtilsHandlers {
    std::function<void(const std::string& referrer)> receiveGoogleReferrerApi;
    std::function<void(const std::string& referrer)> receiveGoogleReferrerBroadcast;
    std::function<void(const std::string& answer)> receiveFacebookApi;
    std::function<void(const std::string& campaignId, const std::string& subChannelFrom)>
        receiveFacebookContentProvider;
    std::function<void(const std::string& channel, const std::string& subChannelFrom,
                       const std::string& subChannelCreative, float price)>
        receiveAdjustAdSource;
    std::function<void()> nativeCallS2S;
    std::function<void()> nativeSendLog;

    static AdSourceUtilsHandlers& current();
};

}  // namespace engine
