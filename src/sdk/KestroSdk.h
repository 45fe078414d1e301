#pragma once
// The facade of the company's own services.

#include <string>

// What the services call in the game.
class KestroDelegate {
public:
    virtual ~KestroDelegate() = default;
    virtual void kestroInterstitialAdCallback(const std::string& position) = 0;  // a house ad is to open
    virtual void kestroInterstitialAdOpen() = 0;
    virtual void kestroInterstitialAdClose() = 0;
    virtual void bannerFirstShowCallback() = 0;
};

// No service is connected: nothing is sent, asked for or shown.
class KestroSdk {
public:
    static KestroSdk* getInstance() {
        static KestroSdk sdk;
        return &sdk;
    }

    // The delegate lives as long as the program.
    void init(KestroDelegate* game, int /*levelType*/, int userGroup) {
        delegate = game;
        group = userGroup;
    }
    KestroDelegate* getKestroDelegate() const { return delegate; }
    int getGroup() const { return group; }

    void requestDeviceId() {}
    void setLogMode(bool /*verbose*/) {}
    void applicationDidEnterBackground() {}
    void applicationWillEnterForeground() {}

    // Settings of consent to advertisements.
    bool isPrivacySettingsButtonEnabled() const { return false; }
    void showGDPRPrivacySettings() {}

private:
    KestroDelegate* delegate = nullptr;
    int group = 0;
};
