#pragma once
// The bidders of a show type.

#include <map>
#include <string>

#include "engine/base/RefVector.h"
#include "sdk/ads/units/AdBidder.h"

namespace ad {

using AdBidders = std::map<std::string, engine::RefVector<AdBidder*>>;  // by network

}  // namespace ad
