/*
 * Fills the three global sets of handlers with functions that turn a call into one line of text
 * and append it to a list. A test creates the object, makes Java call natives, lets frames pass
 * and then takes the list. The handlers hold the object's address, so its destructor empties the
 * sets again. Because the sets are shared, two such objects can't live side by side: the later one
 * takes over the handlers, and whichever ends first empties them for both.
 */
#pragma once

#include <sstream>
#include <string>
#include <vector>

#include "jni/Natives.h"

// Plays the game to the natives: writes down what reaches the game while this object lives, as in
// "nativeOnAdmobPaidEvent,i1,0.5".
class NativeLog {
public:
    NativeLog() {
        auto& sdk = engine::CallNativeHandlers::current();
        record("nativeIsKestroHasDeviceId", sdk.nativeIsKestroHasDeviceId);
        record("nativeKestroRequestInterstitialAdMapCallback",
               sdk.nativeKestroRequestInterstitialAdMapCallback);
        record("nativeKestroInterstitialAdCallback", sdk.nativeKestroInterstitialAdCallback);
        record("nativeIsHasKestroInterstitialAd", sdk.nativeIsHasKestroInterstitialAd);
        record("nativeRemoteConfigFetchComplete", sdk.nativeRemoteConfigFetchComplete);
        record("nativeDialogCallBack", sdk.nativeDialogCallBack);
        record("nativeGameServiceLoginStatus", sdk.nativeGameServiceLoginStatus);
        // The two snapshot handlers get a struct, which record() can't print, so its fields are
        // listed by hand. NativesTest compares the line with the Java arguments, so the order must
        // be that of the native's parameters.
        sdk.nativeSaveSnapshotResult = [this](const engine::SaveSnapshotResult& r) {
            write("nativeSaveSnapshotResult", r.succeeded, r.text1, r.number1, r.flag, r.data, r.text2,
                  r.number2, r.number3, r.number4);
        };
        sdk.nativeLoadSnapshotResult = [this](const engine::LoadSnapshotResult& r) {
            write("nativeLoadSnapshotResult", r.succeeded, r.text1, r.text2, r.text3, r.number1, r.number2,
                  r.data);
        };

        auto& ads = engine::AdJniHelperHandlers::current();
        record("nativeOnAdStartLoading", ads.nativeOnAdStartLoading);
        record("nativeOnAdLoaded", ads.nativeOnAdLoaded);
        record("nativeOnAdLoadError", ads.nativeOnAdLoadError);
        record("nativeOnChangeLoadedState2Failed", ads.nativeOnChangeLoadedState2Failed);
        record("onSdkAdContinue", ads.onSdkAdContinue);
        record("nativeOnAdShow", ads.nativeOnAdShow);
        record("nativeOnAdmobPaidEvent", ads.nativeOnAdmobPaidEvent);
        record("nativeOnAdClicked", ads.nativeOnAdClicked);
        record("nativeOnAdClosed", ads.nativeOnAdClosed);
        record("nativeOnVideoAdRewardGot", ads.nativeOnVideoAdRewardGot);
        record("nativeCallbackOnPriceReady", ads.nativeCallbackOnPriceReady);
        record("nativeCallbackOnPriceError", ads.nativeCallbackOnPriceError);
        record("nativeCallbackOnGotEncryptCPM", ads.nativeCallbackOnGotEncryptCPM);
        record("nativeOnPauseGameByAd", ads.nativeOnPauseGameByAd);
        record("nativeOnGotQueryInfo", ads.nativeOnGotQueryInfo);
        record("nativeOnGotQueryInfoFailed", ads.nativeOnGotQueryInfoFailed);
        record("nativeUpdateGDPRConsent", ads.nativeUpdateGDPRConsent);

        auto& sources = engine::AdSourceUtilsHandlers::current();
        record("receiveGoogleReferrerApi", sources.receiveGoogleReferrerApi);
        record("receiveGoogleReferrerBroadcast", sources.receiveGoogleReferrerBroadcast);
        record("receiveFacebookApi", sources.receiveFacebookApi);
        record("receiveFacebookContentProvider", sources.receiveFacebookContentProvider);
        record("receiveAdjustAdSource", sources.receiveAdjustAdSource);
        record("nativeCallS2S", sources.nativeCallS2S);
        record("nativeSendLog", sources.nativeSendLog);
    }
    ~NativeLog() {
        engine::CallNativeHandlers::current() = {};
        engine::AdJniHelperHandlers::current() = {};
        engine::AdSourceUtilsHandlers::current() = {};
    }
    // A copy would receive no calls, yet its end would empty the handlers of the first object.
    NativeLog(const NativeLog&) = delete;

    std::vector<std::string> take() { return std::exchange(calls, {}); }

    std::vector<std::string> calls;

private:
    // Result and Arguments follow from the handler's own type. The name is kept as a bare pointer,
    // so it must outlive the handler, as a literal does.
    template <class Result, class... Arguments>
    void record(const char* name, std::function<Result(Arguments...)>& function) {
        function = [this, name](Arguments... arguments) {
            write(name, arguments...);
            // For a handler without a result this is a cast to void; one that returns bool answers
            // true.
            return Result(true);
        };
    }

    template <class... Arguments>
    void write(const char* name, const Arguments&... arguments) {
        std::ostringstream line;
        line << std::boolalpha << name;
        ((line << ',', put(line, arguments)), ...);
        calls.push_back(line.str());
    }
    template <class Argument>
    static void put(std::ostream& line, const Argument& argument) {
        line << argument;
    }
    static void put(std::ostream& line, const std::vector<uint8_t>& bytes) {
        // An int prints as a number where uint8_t would print as a character. Two digits keep the
        // leading zero, 10 gives 0a, and std::dec stops later numbers of the same line from
        // turning hexadecimal.
        for (int byte : bytes) line << std::hex << byte / 16 << byte % 16 << std::dec;
    }
};
