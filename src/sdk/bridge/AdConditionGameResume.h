#pragma once
// Tells whether an ad may be shown when the player comes back to the game. No ad may be shown if the SDK
// itself had sent the player away.

namespace ad {

// Remembers how the player left the game, and tells whether an ad may be shown when the player comes back.
// Main thread only.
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
