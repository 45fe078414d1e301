#pragma once
// The conditions under which a page may show an ad.

#include "engine/base/Ref.h"
#include "engine/base/RefVector.h"
#include "json11/json11.hpp"

namespace ad {

class AdChecker : public engine::Ref {
public:
    virtual bool check() const = 0;
};

// Allows ads once the player has reached the level `minLevel`.
class AdLevelChecker : public AdChecker {
public:
    explicit AdLevelChecker(int minLevel) : _minLevel(minLevel) {}
    bool check() const override;

private:
    const int _minLevel;
};

// Allows ads from the day `minLaunchDay` on. Day 1 is the day of the first launch.
class AdLaunchDayChecker : public AdChecker {
public:
    explicit AdLaunchDayChecker(int minLaunchDay) : _minLaunchDay(minLaunchDay) {}
    bool check() const override;

private:
    const int _minLaunchDay;
};

// Allows ads when the last interstitial was shown at least `seconds` ago.
class AdInterstitialShowGapChecker : public AdChecker {
public:
    explicit AdInterstitialShowGapChecker(int seconds) : _gapMs(int64_t{1000} * seconds) {}
    bool check() const override;

private:
    const int64_t _gapMs;
};

// The conditions of one page, which may show ads only if all of them allow it. The `init` functions read them
// from `control`, the page's "ctrl" in the ad configuration.
class AdCheckChain : public engine::Ref {
public:
    static AdCheckChain* create();

    AdCheckChain* initForBannerPage(const json11::Json& control);
    AdCheckChain* initForVideoPage(const json11::Json& control);
    AdCheckChain* initForIntersitialPage(const json11::Json& control);

    AdCheckChain* addChecker(AdChecker* checker);
    bool check() const;

private:
    void _initLevelChecker(const json11::Json& control);
    void _initDayChecker(const json11::Json& control);

    engine::RefVector<AdChecker*> _checkers;
};

}  // namespace ad
