#pragma once
// What showing ads has in common for all show types: the configured units, their auction and their loading.

#include <climits>
#include <string>

#include "json11/json11.hpp"
#include "sdk/ads/loading/AdPreloader.h"
#include "sdk/ads/pages/AdPage.h"
#include "sdk/ads/units/AdAuction.h"

class KestroDelegate;

namespace ad {

// On the main thread.
class AdShowUtils : public engine::Ref {
public:
    engine::RefVector<AdPoolItem*> getAllPoolMap() const { return _poolItems; }

    void preloadAllAdWithPageCheckFalse();  // for players who have not reached a level with ads yet
    void reloadModel();                     // there is a new model of prices
    void onPause();

protected:
    explicit AdShowUtils(AdShowType showType) : _showType(showType) {}

    // Reads the section and starts loading.
    void readSection(const json11::Json& section, AdPages& pages);
    void preloadAllAd();

    void reportFailure(const char* reason) const;  // to analytics: no ad is shown
    static void tellGame(void (KestroDelegate::*notice)());

    const AdShowType _showType;
    int _minPageLevel = INT_MAX;  // the lowest of the pages
    engine::RefVector<AdPoolItem*> _poolItems;
    AdPools _pools;
    AdBidders _bidders;
    engine::RefPtr<AdAuction> _auction;
    engine::RefPtr<AdPreloader> _preloader;  // null before the section was read
};

}  // namespace ad
