#pragma once
// Counts the time that the player spends in the game, over all runs.

#include <cstdint>

namespace ad {

// On the main thread. Times are in whole seconds of the device's clock. Time in the background is not
// counted.
class AdTimeCountUtils {
public:
    static AdTimeCountUtils* getInstance();
    static void destroyInstance();  // the next one starts as after a launch

    void onAppPause();
    void onAppResume();

    void setInGameTimeStart();  // what passed since the last pause is not counted
    void addInGameTimeTotal(int64_t seconds);
    int64_t getInGameTimeTotal() const;  // up to the last pause
    int64_t getInGameTimeTotalNow() const;

    void setLevelStartTime();
    void countLevelStartTime();  // the level has ended; one of less than 6 seconds does not count
    int getLastLevelTime() const { return _lastLevelTime > 0 ? _lastLevelTime : 30; }

    // Since the last banner of one network was shown.
    void setFacebookShowTime(bool isShown);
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
