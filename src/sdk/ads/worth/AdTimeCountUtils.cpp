/*
 * Measures play time as a stored total plus the seconds since `_inGameTimeStart`. A pause moves
 * the running seconds into the total and a resume restarts the count, which leaves out the time in
 * the background. The level and banner timers note this combined time and later subtract it from
 * the current one, so they skip pauses too.
 */
#include "sdk/ads/worth/AdTimeCountUtils.h"

#include <algorithm>
#include <utility>

#include "_Lib/StoredNumbers.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/core/Parts.h"
#include "sdk/core/TextFunctions.h"

namespace ad {

namespace {

constexpr char totalKey[] = "AdTimeCountUtils_InGameTimeTotal_savekey";
constexpr int never = 9999999;
constexpr int shortestLevel = 6;

AdTimeCountUtils* only = nullptr;

}  // namespace

AdTimeCountUtils* AdTimeCountUtils::getInstance() {
    if (!only) only = new AdTimeCountUtils;
    return only;
}

void AdTimeCountUtils::destroyInstance() {
    delete std::exchange(only, nullptr);
}

// Adds nothing if the clock was set back. The start moves along with the total, so a second pause
// in a row does not add the same seconds twice.
void AdTimeCountUtils::onAppPause() {
    addInGameTimeTotal(std::max<int64_t>(0, getTime() - _inGameTimeStart));
    setInGameTimeStart();
    _isPaused = true;
}

void AdTimeCountUtils::onAppResume() {
    // A resume without a pause is ignored, because restarting the count would drop seconds that
    // are not in the total yet.
    if (!std::exchange(_isPaused, false)) return;
    setInGameTimeStart();
}

void AdTimeCountUtils::setInGameTimeStart() {
    _inGameTimeStart = getTime();
}

void AdTimeCountUtils::addInGameTimeTotal(int64_t seconds) {
    store().setInt(totalKey, static_cast<int>(getInGameTimeTotal() + seconds));
}

int64_t AdTimeCountUtils::getInGameTimeTotal() const {
    return storedCount(store().getInt(totalKey));
}

// With 100 seconds stored, a start at 1000 and the clock at 1050, this returns 150.
int64_t AdTimeCountUtils::getInGameTimeTotalNow() const {
    return getInGameTimeTotal() + getTime() - _inGameTimeStart;
}

void AdTimeCountUtils::setLevelStartTime() {
    _levelStartInGameTime = static_cast<int>(getInGameTimeTotalNow());
}

// Stores how long the level that has just ended took, if that was at least 6 seconds. A time below 0 means
// that the device's clock was set back; this is reported.
void AdTimeCountUtils::countLevelStartTime() {
    const int seconds = static_cast<int>(getInGameTimeTotalNow()) - _levelStartInGameTime;
    if (seconds >= shortestLevel) _lastLevelTime = seconds;
    if (seconds < 0) {
        zubAnalytics::ZubGoogleAnalytics::getInstance()->onFacebookBannerBid(_levelStartInGameTime, seconds);
    }
}

void AdTimeCountUtils::setFacebookShowTime(bool isShown) {
    _facebookShowInGameTime = isShown ? static_cast<int>(getInGameTimeTotalNow()) : 0;
    // A separate flag is needed, because 0 can also be a real play time.
    _hasFacebookShowTime = isShown;
}

int AdTimeCountUtils::getFacebookShowTime() const {
    return _hasFacebookShowTime ? static_cast<int>(getInGameTimeTotalNow()) - _facebookShowInGameTime : never;
}

}  // namespace ad
