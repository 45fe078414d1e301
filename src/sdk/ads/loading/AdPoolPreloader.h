#pragma once

#include <string>

#include "sdk/ads/loading/PreloadStrategy.h"
#include "sdk/ads/units/AdListeners.h"
#include "sdk/ads/units/AdPoolLoader.h"

namespace ad {

// Asks the units of one pool for ads, as the pool's strategy says. Main thread only. The object lives until
// the program ends, because the units report to it for that long.
class AdPoolPreloader : public AdPoolLoader, public AdPreloadListener {
public:
    // `timing` tells when `AdPreloader` loads the pool. "Manual": never. "ADMOB_SPECIAL_BIND": only with
    // `AdSettings::_useSpecialBind`. Any other text: in each pass.
    AdPoolPreloader(AdShowType showType, std::string poolName, PreloadStrategy* strategy,
                    const std::string& timing);

    void start(float price, FinishCallback finished, engine::Handler<void()> succeeded) override;
    Type getPreloadType() const override { return _preloadType; }
    bool isPreloading() const override { return _isPreloading; }
    void reloadModel() override { _strategy->reloadModel(); }

    void onLoadSuccess(AdAdapter* unit) override;
    void onLoadFail(AdAdapter* unit) override;
    void onLoadTimeout(AdAdapter* unit) override { onLoadFail(unit); }

private:
    void _calculatePreloadArray(float price);
    void _preloadCurrentAd();
    void takeSuccess();
    void takeFailure();
    void _finish();
    bool isCurrent(const AdAdapter& unit) const;

    const AdShowType _showType;
    const std::string _poolName;
    const engine::RefPtr<PreloadStrategy> _strategy;
    const Type _preloadType;

    bool _isPreloading = false;
    std::string _currentAdKey;    // key of the unit that is loading; empty between passes
    std::string _preloadResults;  // a digit for each unit: "1" if it had an ad, "0" if not
    engine::RefVector<AdAdapter*> _loadedAdapters;
    FinishCallback _finishCallback;
    engine::Handler<void()> _successCallback;
};

}  // namespace ad
