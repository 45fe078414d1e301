#pragma once
// The units that one network has for a show type. The first to be asked may be any of them.

#include <string>
#include <vector>

#include "engine/base/RefMap.h"
#include "sdk/ads/units/AdPoolLoader.h"
#include "sdk/core/AdType.h"

namespace ad {

// One of them.
class AdPoolItem : public engine::Ref {
public:
    AdPoolItem(std::string key, std::string pool, int place)
        : adKey(std::move(key)), poolName(std::move(pool)), priority(place) {}

    const std::string adKey;
    const std::string poolName;
    const int priority;  // its place in the pool, from 0
};

class AdPool : public engine::Ref {
public:
    AdPool(std::string name, AdShowType showType) : _poolName(std::move(name)), _showType(showType) {}

    void resestAdapterState() const;  // what its units have loaded no longer counts

    const std::string _poolName;  // the network's
    const AdShowType _showType;
    std::vector<std::string> _adKeys;             // as configured
    engine::RefPtr<AdPoolLoader> _poolPreloader;  // may be null
};

using AdPools = engine::RefMap<std::string, AdPool*>;  // by name

}  // namespace ad
