#pragma once

#include <string>

#include "json11/json11.hpp"
#include "sdk/ads/pages/AdPage.h"
#include "sdk/ads/units/AdBidders.h"
#include "sdk/ads/units/AdPool.h"

namespace ad {

// Reads one show type's section of the ad configuration, and makes its pools, units, bidders and pages. Call
// `readPoolInfo`, `readBiddersInfo` and `readPageInfo` in this order.
class AdUtilsReader {
public:
    AdUtilsReader(AdShowType showType, json11::Json section)
        : _showType(showType), _section(std::move(section)) {}

    // Tells `AdWorthStatistic` which ad units this show type has, so that it can count their shows.
    void rememberUnits() const;
    void readPoolInfo(engine::RefVector<AdPoolItem*>& items, AdPools& pools) const;
    void readBiddersInfo(AdBidders& bidders) const;
    void readPageInfo(const AdPools& pools, const AdBidders& bidders, AdPages& pages,
                      int& minPageLevel) const;

private:
    void _readPoolsConfig(engine::RefVector<AdPoolItem*>& items, AdPools& pools) const;
    void _addAdUnitsToPool(AdPool& pool, const json11::Json& units,
                           engine::RefVector<AdPoolItem*>& items) const;

    const AdShowType _showType;
    const json11::Json _section;
};

}  // namespace ad
