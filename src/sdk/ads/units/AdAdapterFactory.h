#pragma once

#include <string>

#include "engine/base/RefMap.h"
#include "sdk/ads/units/AdAdapter.h"

namespace ad {

// Makes the units of the networks and keeps them until the program ends. A unit keeps the type that it was
// made with. Main thread only.
class AdAdapterFactory {
public:
    static AdAdapterFactory* getInstance();

    AdAdapter* getAdapter(const std::string& adId) const;  // the unit with this id, or null
    AdAdapter* getOrCreateAdapter(AdShowType showType, const std::string& adId, const std::string& platform);
    AdAdapter* getOrCreateBidderAdapter(AdType type, const std::string& adId, const std::string& adKey,
                                        const std::string& platform);

    // Returns the ad type of a network's units for this show type. Units that bid have a type of their own:
    // see `AdBidderFactory`.
    static AdType adTypeForPlatform(AdShowType showType, const std::string& platform);

private:
    engine::RefMap<std::string, AdAdapter*> _adapters;
};

}  // namespace ad
