#pragma once
// The facade of the SDK: starts its parts and tells them when the app and the levels start and end.

#include <sstream>
#include <string>

#include "sdk/bridge/QXASSERT.h"

// What the SDK calls in the game.
class KestroDelegate {
public:
    virtual ~KestroDelegate() = default;
    virtual void kestroInterstitialAdCallback(const std::string& position) = 0;  // a house ad is to open
    virtual void kestroInterstitialAdOpen() = 0;
    virtual void kestroInterstitialAdClose() = 0;
    virtual void bannerFirstShowCallback() = 0;
};

// On the main thread.
//
// `init` first connects `ServicesAbove` and, of the natives that ask for more than the SDK's core, the house
// ads' three: nativeKestroRequestInterstitialAdMapCallback, nativeKestroInterstitialAdCallback and
// nativeIsHasKestroInterstitialAd.
class KestroSdk {
public:
    static KestroSdk* getInstance();

    // Once in a run. The delegate lives as long as the program.
    void init(KestroDelegate* game, int levelType, int userGroup);

    KestroDelegate* getKestroDelegate() const {  // null before `init`
        QXASSERT(delegate != nullptr, "请设置代理");
        return delegate;
    }
    int getGroup() const { return group; }
    int getAdTestValue() const { return adTestValue; }

    void requestDeviceId();  // unless there is one

    void applicationDidEnterBackground();
    void applicationWillEnterForeground();
    void applicationDidBecomeActive();

    // 1 finished, 2 failed, 3 left.
    void levelStart(int level);
    void levelEnd(int level, int gameState);
    void levelShootStart();
    void levelShootEnd();

    void setIsUserBehaviorData(bool on) { userBehaviorData = on; }
    bool isUserBehaviorData() const { return userBehaviorData; }

    void setLogMode(bool on);
    bool isLogMode() const;

    // Settings of consent to advertisements.
    void showGDPRPrivacySettings();
    bool isPrivacySettingsButtonEnabled() const;

    void requestConfigDataFromServer();

private:
    KestroSdk() = default;

    void _init(KestroDelegate* game, int levelType, int userGroup, int testValue);
    void _addOnAskUpgradeTrigger();

    KestroDelegate* delegate = nullptr;
    int group = 0;
    int adTestValue = 0;
    bool backgrounded = false;
    bool userBehaviorData = false;
};

template <class Number>
std::string to_string_unityonly(const Number& value) {
    std::ostringstream text;
    text << value;
    return text.str();
}
