#pragma once

#include "sdk/core/KestroGame.h"

// Starts the parts of the SDK and passes the game's messages on to them. Main thread only.
class KestroSdk {
public:
    static KestroSdk* getInstance();

    // Puts installed updates into effect and starts the hot update. `init` calls this if nobody has done so
    // before.
    void startHotUpdate(int userGroup);

    // Starts all parts of the SDK. Call this once in a run. `game` must live as long as the program.
    void init(KestroDelegate* game, int levelType, int userGroup);

    void requestDeviceId();  // asks the Java side for the device's id, unless the id is stored already

    void applicationDidEnterBackground();
    void applicationWillEnterForeground();
    void applicationDidBecomeActive();

    void setLogMode(bool on);
    bool isLogMode() const;

    // Shows the settings for the player's consent to ads.
    void showGDPRPrivacySettings();
    bool isPrivacySettingsButtonEnabled() const;  // whether the player can change the consent to ads

    void requestConfigDataFromServer();

private:
    KestroSdk() = default;

    void _init(KestroDelegate* game, int levelType, int userGroup, int testValue);

    bool hotUpdateStarted = false;
    bool backgrounded = false;
};
