#pragma once

namespace ad {

// Tells whether an ad may be shown when the player comes back to the game. No ad may be shown on top of a
// house ad, or if the SDK itself has sent the player away, for example to the store. Main thread only.
class AdConditionGameResume {
public:
    static AdConditionGameResume* shared();

    void pauseBySDK() { _pausedBySDK = true; }
    bool isPausedBySDK() const { return _pausedBySDK; }
    void onResume() { _pausedBySDK = false; }

    void setOnPauseState(bool paused) { _onPauseState = paused; }
    bool getOnPauseState() const { return _onPauseState; }

    bool isResumeCanShow() const { return !_pausedBySDK && !_adOnScreen; }

    bool _adOnScreen = false;  // whether a house ad is on the screen; house ads do not pause the game

private:
    bool _pausedBySDK = false;
    bool _onPauseState = false;
};

}  // namespace ad
