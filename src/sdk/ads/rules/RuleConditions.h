#pragma once

#include <memory>

#include "json11/json11.hpp"
#include "sdk/ads/rules/Condition.h"

namespace ad {

// Reads a condition from a rule file: a tree of "and" and "or", whose leaves each check one figure of the
// player's history. An empty object always holds, a leaf of an unknown type never. Does not return null.
std::shared_ptr<KestroSDK::Condition> parseConfig(const json11::Json& config);

}  // namespace ad
