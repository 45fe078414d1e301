#pragma once
// Makes the units of the networks and finds them again.

#include <string>

#include "engine/base/RefMap.h"
#include "sdk/ads/units/AdAdapter.h"

namespace ad {

// On the main thread. What is made stays to the end of the program, with the type that it had at first.
class AdAdapterFactory {
public:
    static AdAdapterFactory* getInstance();

    AdAdapter* getAdapter(const std::string& adId) const;  // null when there is none
    AdAdapter* getOrCreateAdapter(AdShowType showType, const std::string& adId, const std::string& platform);
    AdAdapter* getOrCreateBidderAdapter(AdType type, const std::string& adId, const std::string& adKey,
                                        const std::string& platform);

    // Of a network that does not bid.
    static AdType adTypeForPlatform(AdShowType showType, const std::string& platform);

private:
    engine::RefMap<std::string, AdAdapter*> _adapters;
};

}  // namespace ad
