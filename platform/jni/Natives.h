#pragma once
// What the game does when the app's Java side calls it: one struct of functions for each Java class, under
// the names of its natives.
//
// The game installs its functions on the main thread, and they are called there. A call for which there is
// none is ignored; a question is then answered with false.

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace engine {

// How many seconds ago Java made the call that reaches the game now: it has waited for as long as an ad or
// another app covered the game. 0 outside of such calls.
int getCallAge();

// The Java side gives the texts and numbers of both records their meaning.
struct SaveSnapshotResult {
    bool succeeded = false;  // also false when the data cannot be read
    std::string text1;
    int64_t number1 = 0;
    bool flag = false;
    std::vector<uint8_t> data;
    std::string text2;
    int64_t number2 = 0;
    int64_t number3 = 0;
    int64_t number4 = 0;
};

struct LoadSnapshotResult {
    bool succeeded = false;  // also false when the data cannot be read
    std::string text1;
    std::string text2;
    std::string text3;
    int64_t number1 = 0;
    int64_t number2 = 0;
    std::vector<uint8_t> data;
};

// Answers to the SDK.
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

// Reports of the ad networks. Prices are money for 1000 shows.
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

// Where the installation came from.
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
