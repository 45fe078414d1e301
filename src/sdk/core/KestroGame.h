#pragma once

#include <string>

#include "sdk/bridge/QXASSERT.h"

// The functions of the game that the SDK calls.
class KestroDelegate {
public:
    virtual ~KestroDelegate() = default;
    // Asks the game to open a house ad.
    virtual void kestroInterstitialAdCallback(const std::string& position) = 0;
    virtual void kestroInterstitialAdOpen() = 0;
    virtual void kestroInterstitialAdClose() = 0;
    virtual void bannerFirstShowCallback() = 0;
};

// What the SDK knows about the game. `KestroSdk` calls `init` twice: first with the player's group only, for
// the hot update, and later with everything. Main thread only.
class KestroGame {
public:
    static KestroGame* getInstance() {
        static KestroGame only;
        return &only;
    }

    // Tells the SDK about the game. `game` must live until the program ends.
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

    // Sets whether reports on the player's behaviour are sent. Without a call none are sent.
    void setIsUserBehaviorData(bool on) { userBehaviorData = on; }
    bool isUserBehaviorData() const { return userBehaviorData; }

private:
    KestroGame() = default;

    KestroDelegate* delegate = nullptr;
    int group = 0;
    int adTestValue = 0;
    bool userBehaviorData = false;
};
