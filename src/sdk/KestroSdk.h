#pragma once
// The facade of the SDK: starts its parts and tells them when the app goes and comes.

#include "sdk/core/KestroGame.h"

// On the main thread.
class KestroSdk {
public:
    static KestroSdk* getInstance();

    // Puts into effect what updates have brought. `init` does it for whoever has not asked before.
    void startHotUpdate(int userGroup);

    // Once in a run. The delegate lives as long as the program.
    void init(KestroDelegate* game, int levelType, int userGroup);

    void requestDeviceId();  // unless there is one

    void applicationDidEnterBackground();
    void applicationWillEnterForeground();
    void applicationDidBecomeActive();

    void setLogMode(bool on);
    bool isLogMode() const;

    // Consent to ads.
    void showGDPRPrivacySettings();
    bool isPrivacySettingsButtonEnabled() const;  // where the player has a choice

    void requestConfigDataFromServer();

private:
    KestroSdk() = default;

    void _init(KestroDelegate* game, int levelType, int userGroup, int testValue);

    bool hotUpdateStarted = false;
    bool backgrounded = false;
};
