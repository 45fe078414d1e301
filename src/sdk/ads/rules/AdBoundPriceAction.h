#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <variant>

#include "sdk/ads/rules/BoundPriceMethods.h"

namespace ad {

// To what a lowest price applies: a show type, an ad type, or a single ad, named by its id.
using AdBoundPriceTarget = std::variant<AdShowType, AdType, std::string>;
using AdBoundPriceTargetHash = std::hash<AdBoundPriceTarget>;

// The lowest prices that a set of rules accepts: for single ads, ad types or show types.
class AdBoundPriceAction {
public:
    explicit AdBoundPriceAction(const json11::Json& bounds) { _calculateBoundPrice(bounds); }

    // Returns the lowest price for this ad. Looks for a price for the ad itself, then for its type, then for
    // its show type. Returns 0 if the rules name none of these prices.
    float getBoundPrice(AdShowType showType, AdType adType, const std::string& adId) const;

private:
    using Method = std::shared_ptr<AdBoundPriceMethod>;

    void _calculateBoundPrice(const json11::Json& bounds);
    void _processTarget(const json11::Json& target, const Method& method);
    void _processAdType(const std::string& name, const Method& method);
    void _processAdShowType(const std::string& name, const Method& method);

    std::unordered_map<AdBoundPriceTarget, Method, AdBoundPriceTargetHash> methods;
};

}  // namespace ad
