#pragma once
// Makes the units of the networks and finds them again.

#include <string>

#include "engine/base/RefMap.h"
#include "sdk/ads/units/AdAdapter.h"

namespace ad {

// On the main thread. The units stay until the program ends, and keep the type that they were made with.
class AdAdapterFactory {
public:
    static AdAdapterFactory* getInstance();

    AdAdapter* getAdapter(const std::string& adId) const;  // null for an unknown id
    AdAdapter* getOrCreateAdapter(AdShowType showType, const std::string& adId, const std::string& platform);
    AdAdapter* getOrCreateBidderAdapter(AdType type, const std::string& adId, const std::string& adKey,
                                        const std::string& platform);

    // Returns the type of the network's units that do not bid.
    static AdType adTypeForPlatform(AdShowType showType, const std::string& platform);

private:
    engine::RefMap<std::string, AdAdapter*> _adapters;
};

}  // namespace ad
