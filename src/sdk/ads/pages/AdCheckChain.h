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

// The highest level that the player has reached.
class AdLevelChecker : public AdChecker {
public:
    explicit AdLevelChecker(int minLevel) : _minLevel(minLevel) {}
    bool check() const override;

private:
    const int _minLevel;
};

// Days since the first launch, from 1.
class AdLaunchDayChecker : public AdChecker {
public:
    explicit AdLaunchDayChecker(int minLaunchDay) : _minLaunchDay(minLaunchDay) {}
    bool check() const override;

private:
    const int _minLaunchDay;
};

// The time since the last interstitial.
class AdInterstitialShowGapChecker : public AdChecker {
public:
    explicit AdInterstitialShowGapChecker(int seconds) : _gapMs(int64_t{1000} * seconds) {}
    bool check() const override;

private:
    const int64_t _gapMs;
};

// All of them must hold. Each `init` takes the page's settings from the ad configuration.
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
