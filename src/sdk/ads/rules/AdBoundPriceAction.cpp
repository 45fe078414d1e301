/*
 * Builds a table from targets to price methods out of the rules' bounds, and looks up the lowest
 * price for an ad in it. The constructor fills the table once, and a later bound replaces an
 * earlier one for the same target. Prices are not stored: each lookup asks the method that it
 * finds.
 */
#include "sdk/ads/rules/AdBoundPriceAction.h"

#include "sdk/ads/rules/RuleNames.h"

using json11::Json;

namespace ad {

namespace {
constexpr char owner[] = "AdBoundPriceAction";
}

float AdBoundPriceAction::getBoundPrice(AdShowType showType, AdType adType, const std::string& adId) const {
    // The narrowest target wins, even with a lower price: if the ad's own bound is 1 and its
    // type's bound is 3, the result is 1.
    const AdBoundPriceTarget targets[] = {adId, adType, showType};
    for (const AdBoundPriceTarget& target : targets) {
        const auto found = methods.find(target);
        if (found != methods.end()) return found->second->getBoundPrice();
    }
    return 0;
}

void AdBoundPriceAction::_calculateBoundPrice(const Json& bounds) {
    checkConfig(bounds.is_array(), owner, "bounds is not array");
    for (const Json& bound : bounds.array_items()) {
        const Method method = generateBoundPriceMethod(bound["type"].string_value(), bound);
        checkConfig(method != nullptr, owner, "invalid type");
        // Only methods that exist enter the table, so `getBoundPrice` can call what it finds
        // without a test.
        if (method) _processTarget(bound["target"], method);
    }
}

void AdBoundPriceAction::_processTarget(const Json& target, const Method& method) {
    const Json::object& names = target.object_items();
    // A target counts for one name only. If it holds both "adId" and "adType", the type is
    // ignored.
    if (names.contains("adId")) {
        methods[target["adId"].string_value()] = method;
    } else if (names.contains("adType")) {
        _processAdType(target["adType"].string_value(), method);
    } else if (names.contains("adShowType")) {
        _processAdShowType(target["adShowType"].string_value(), method);
    }
}

void AdBoundPriceAction::_processAdType(const std::string& name, const Method& method) {
    const auto type = findAdType(name);
    checkConfig(type.has_value(), owner, "invalid adType");
    if (type) methods[*type] = method;
}

void AdBoundPriceAction::_processAdShowType(const std::string& name, const Method& method) {
    const auto type = findAdShowType(name);
    checkConfig(type.has_value(), owner, "invalid adShowType");
    if (type) methods[*type] = method;
}

}  // namespace ad
