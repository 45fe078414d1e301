#pragma once

#include <climits>
#include <string>

#include "json11/json11.hpp"
#include "sdk/ads/loading/AdPreloader.h"
#include "sdk/ads/pages/AdPage.h"
#include "sdk/ads/units/AdAuction.h"

class KestroDelegate;

namespace ad {

// The base of the classes that load and show the ads of one show type. Has the configured units, their
// auction and their loading. Main thread only.
class AdShowUtils : public engine::Ref {
public:
    engine::RefVector<AdPoolItem*> getAllPoolMap() const { return _poolItems; }

    // Loads ads ahead of time, for players who have not reached a level at which pages show ads.
    void preloadAllAdWithPageCheckFalse();
    void reloadModel();  // reads the model of prices again after a new one was installed
    void onPause();

protected:
    explicit AdShowUtils(AdShowType showType) : _showType(showType) {}

    // Reads the show type's section of the ad configuration and starts to load ads.
    void readSection(const json11::Json& section, AdPages& pages);
    void preloadAllAd();

    void reportFailure(const char* reason) const;  // tells analytics why no ad is shown
    static void tellGame(void (KestroDelegate::*notice)());

    const AdShowType _showType;
    int _minPageLevel = INT_MAX;  // the lowest level at which a page shows ads
    engine::RefVector<AdPoolItem*> _poolItems;
    AdPools _pools;
    AdBidders _bidders;
    engine::RefPtr<AdAuction> _auction;
    engine::RefPtr<AdPreloader> _preloader;  // loads the ads; null until `readSection`
};

}  // namespace ad
