#pragma once

#include <map>
#include <string>

#include "engine/base/RefVector.h"
#include "sdk/ads/units/AdBidder.h"

namespace ad {

// The bidders of a show type, by the name of their network.
using AdBidders = std::map<std::string, engine::RefVector<AdBidder*>>;

}  // namespace ad
