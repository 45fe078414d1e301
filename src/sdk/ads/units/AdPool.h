#pragma once

#include <string>
#include <vector>

#include "engine/base/RefMap.h"
#include "sdk/ads/units/AdPoolLoader.h"
#include "sdk/core/AdType.h"

namespace ad {

// One unit of a pool.
class AdPoolItem : public engine::Ref {
public:
    AdPoolItem(std::string key, std::string pool, int place)
        : adKey(std::move(key)), poolName(std::move(pool)), priority(place) {}

    const std::string adKey;
    const std::string poolName;
    const int priority;  // the unit's position in the pool, from 0
};

// The units that one network has for a show type. The pool's strategy chooses which of them are asked for
// ads.
class AdPool : public engine::Ref {
public:
    AdPool(std::string name, AdShowType showType) : _poolName(std::move(name)), _showType(showType) {}

    void resestAdapterState() const;  // marks the pool's units as unavailable: their ads must not be shown

    const std::string _poolName;  // the network's name
    const AdShowType _showType;
    std::vector<std::string> _adKeys;  // the units, in the order of the configuration
    // Loads the pool's ads. Null when the configured strategy is unknown.
    engine::RefPtr<AdPoolLoader> _poolPreloader;
};

using AdPools = engine::RefMap<std::string, AdPool*>;  // the pool of each network, by its name

}  // namespace ad
