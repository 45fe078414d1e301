/*
 * Decides whether a page may show ads by asking a list of conditions made from the page's JSON
 * settings. The `init` functions append the conditions, and `check` asks them in that order until
 * one refuses. Limits for level and day apply only if the page names them, while a page with
 * interstitials always gets a time gap.
 */
#include "sdk/ads/pages/AdCheckChain.h"

#include "sdk/ads/pages/AdUtils.h"
#include "sdk/core/AdGlobalData.h"
#include "sdk/core/Parts.h"
#include "sdk/core/SettingNumber.h"

using json11::Json;

namespace ad {

namespace {

// Makes a condition, which the chain keeps alive.
template <class Checker>
AdChecker* makeChecker(const Json& setting) {
    return static_cast<AdChecker*>((new Checker(setting.int_value()))->autorelease());
}

}  // namespace

bool AdLevelChecker::check() const {
    return kept().getMaxLevel() >= _minLevel;
}

bool AdLaunchDayChecker::check() const {
    return tool().getIntervalDayForFirstLaunch() >= _minLaunchDay;
}

bool AdInterstitialShowGapChecker::check() const {
    // Compares milliseconds: a setting of 30 seconds was turned into 30000 by the constructor.
    return AdGlobalData::getInstance()->getInterstitialGap() >= _gapMs;
}

AdCheckChain* AdCheckChain::create() {
    return static_cast<AdCheckChain*>((new AdCheckChain)->autorelease());
}

AdCheckChain* AdCheckChain::initForBannerPage(const Json& control) {
    _initLevelChecker(control);
    _initDayChecker(control);
    return this;
}

AdCheckChain* AdCheckChain::initForVideoPage(const Json& control) {
    return initForBannerPage(control);
}

// Reads the conditions of a page with interstitials. If the page names no shortest time between two
// interstitials, uses the time that is set for all pages.
AdCheckChain* AdCheckChain::initForIntersitialPage(const Json& control) {
    initForBannerPage(control);
    return addChecker(
        makeChecker<AdInterstitialShowGapChecker>(numberOr(AdUtils::shared()->getShowGap(), control["msg"])));
}

void AdCheckChain::_initLevelChecker(const Json& control) {
    const Json level = control["level"];
    // json11 returns null for a missing key. Reading that as a number would give a limit of 0
    // instead of no condition.
    if (!level.is_null()) addChecker(makeChecker<AdLevelChecker>(level));
}

void AdCheckChain::_initDayChecker(const Json& control) {
    const Json day = control["d"];
    if (!day.is_null()) addChecker(makeChecker<AdLaunchDayChecker>(day));
}

AdCheckChain* AdCheckChain::addChecker(AdChecker* checker) {
    // Only appends, so a second `init` on the same chain would add its conditions to the earlier
    // ones.
    _checkers.pushBack(checker);
    return this;
}

bool AdCheckChain::check() const {
    for (const AdChecker* checker : _checkers) {
        if (!checker->check()) return false;
    }
    // Also reached by a chain without conditions, which therefore allows ads.
    return true;
}

}  // namespace ad
