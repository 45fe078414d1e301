#pragma once
// Whether an ad may greet the player who comes back to the game: not when the SDK had sent him away.

namespace ad {

// On the main thread.
class AdConditionGameResume {
public:
    static AdConditionGameResume* shared();

    void pauseBySDK() { _pausedBySDK = true; }
    bool isPausedBySDK() const { return _pausedBySDK; }
    void onResume() { _pausedBySDK = false; }

    void setOnPauseState(bool paused) { _onPauseState = paused; }
    bool getOnPauseState() const { return _onPauseState; }

    bool isResumeCanShow() const { return !_pausedBySDK && !_adOnScreen; }

    bool _adOnScreen = false;  // a house ad; it does not pause the game

private:
    bool _pausedBySDK = false;
    bool _onPauseState = false;
};

}  // namespace ad
