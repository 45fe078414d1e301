#pragma once
// The bidders of a show type.

#include <map>
#include <string>

#include "engine/base/RefVector.h"
#include "sdk/ads/units/AdBidder.h"

namespace ad {

// The bidders of each network, by its name.
using AdBidders = std::map<std::string, engine::RefVector<AdBidder*>>;

}  // namespace ad
