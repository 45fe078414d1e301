#pragma once

#include <span>
#include <string_view>

#include "sdk/bridge/QXASSERT.h"
#include "sdk/core/AdType.h"

namespace ad {

// The types of one network's units. Both lists have the order banner, interstitial, video.
struct PlatformTypes {
    std::string_view platform;
    AdType types[3];
    std::string_view complaints[3] = {};  // messages for show types that the network does not have
};

inline AdType findAdType(std::span<const PlatformTypes> platforms, AdShowType showType,
                         std::string_view platform, std::string_view complaint) {
    for (const PlatformTypes& known : platforms) {
        if (known.platform != platform) continue;
        const auto index = static_cast<size_t>(showType);
        if (index >= std::size(known.types)) return AdType_Unknown;
        QXASSERT(known.types[index] != AdType_Unknown, known.complaints[index]);
        return known.types[index];
    }
    QXASSERT(false, complaint);
    return AdType_Unknown;
}

}  // namespace ad
