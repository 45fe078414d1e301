#pragma once
// The game that the SDK serves.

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

// `KestroSdk::init` fills it in; until then there is no delegate and the numbers are 0. On the main thread.
class KestroGame {
public:
    static KestroGame* getInstance() {
        static KestroGame only;
        return &only;
    }

    // The delegate lives as long as the program.
    void init(KestroDelegate* game, int userGroup, int testValue) {
        delegate = game;
        group = userGroup;
        adTestValue = testValue;
    }

    KestroDelegate* getKestroDelegate() const {
        QXASSERT(delegate != nullptr, "请设置代理");
        return delegate;
    }
    int getGroup() const { return group; }
    int getAdTestValue() const { return adTestValue; }

    // Whether reports on the player's behaviour are sent.
    void setIsUserBehaviorData(bool on) { userBehaviorData = on; }
    bool isUserBehaviorData() const { return userBehaviorData; }

private:
    KestroGame() = default;

    KestroDelegate* delegate = nullptr;
    int group = 0;
    int adTestValue = 0;
    bool userBehaviorData = false;
};
