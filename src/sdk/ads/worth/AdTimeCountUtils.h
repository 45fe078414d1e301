#pragma once

#include <cstdint>

namespace ad {

// Counts the seconds that the player spends in the game, over all runs, by the device's clock. Time in the
// background is not counted. Main thread only.
class AdTimeCountUtils {
public:
    static AdTimeCountUtils* getInstance();
    static void destroyInstance();  // deletes the object; the next `getInstance` makes a new one

    void onAppPause();
    void onAppResume();

    // Starts to count from now on. Play time that was not added to the total yet is lost.
    void setInGameTimeStart();
    void addInGameTimeTotal(int64_t seconds);
    int64_t getInGameTimeTotal() const;  // seconds in the game over all runs, up to the last pause
    int64_t getInGameTimeTotalNow() const;

    void setLevelStartTime();
    // Stores how long the level that has just ended took, if that was at least 6 seconds.
    void countLevelStartTime();
    // Returns the seconds that `countLevelStartTime` has stored last, or 30 if it has stored none in this
    // run.
    int getLastLevelTime() const { return _lastLevelTime > 0 ? _lastLevelTime : 30; }

    // Call this when a banner is shown. `isShown` tells whether the banner comes from Facebook.
    void setFacebookShowTime(bool isShown);
    // Returns the seconds of play since the last banner was shown. Returns 9999999 if there was no banner
    // yet, or if the last one did not come from Facebook.
    int getFacebookShowTime() const;

private:
    AdTimeCountUtils() { setInGameTimeStart(); }

    int _levelStartInGameTime = 0;
    int _lastLevelTime = 0;
    int _facebookShowInGameTime = 0;
    int64_t _inGameTimeStart = 0;
    bool _isPaused = false;
    bool _hasFacebookShowTime = false;
};

}  // namespace ad
