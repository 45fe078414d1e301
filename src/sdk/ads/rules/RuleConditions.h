#pragma once
// Reads the conditions in rule files. Each single condition checks one figure of the player's history.

#include <memory>

#include "json11/json11.hpp"
#include "sdk/ads/rules/Condition.h"

namespace ad {

// Reads a condition: a tree of "and" and "or", with conditions on single figures as leaves. An empty object
// always holds, a leaf of an unknown type never. Does not return null.
std::shared_ptr<KestroSDK::Condition> parseConfig(const json11::Json& config);

}  // namespace ad
