/*
 * Turns the ban lists of a set of rules into methods and asks them about an ad. The constructor
 * makes one method for each list it finds, and each method fills its own set of banned values.
 * `isStopPreload` then needs just one method that says yes.
 */
#include "sdk/ads/rules/AdStopPreloadAction.h"

#include <algorithm>

#include "sdk/ads/rules/RuleNames.h"

using json11::Json;

namespace ad {

void AdBanFixAdIdMethod::initBanAdIds(const Json& ids) {
    checkConfig(ids.is_array(), "AdBanFixAdIdMethod", "banAdIds is not array");
    for (const Json& id : ids.array_items()) banned.insert(id.string_value());
}

void AdBanFixAdTypeMethod::initBanAdTypes(const Json& names) {
    constexpr char owner[] = "AdBanFixAdTypeMethod";
    checkConfig(names.is_array(), owner, "banAdTypes is not array");
    for (const Json& name : names.array_items()) {
        const auto type = findAdType(name.string_value());
        checkConfig(type.has_value(), owner, "invalid ad type");
        // A name that isn't known adds nothing, and the other names in the list still count.
        if (type) banned.insert(*type);
    }
}

void AdBanFixAdShowTypeMethod::initBanAdShowTypes(const Json& names) {
    constexpr char owner[] = "AdBanFixAdShowTypeMethod";
    checkConfig(names.is_array(), owner, "banAdShowTypes is not array");
    banned = readShowTypes(names, owner);
}

// A key that is missing or holds no array adds no method. Without methods, `any_of` gives false
// and nothing is banned.
AdStopPreloadAction::AdStopPreloadAction(const Json& config) {
    if (config["adId"].is_array()) methods.push_back(std::make_shared<AdBanFixAdIdMethod>(config["adId"]));
    if (config["adType"].is_array()) {
        methods.push_back(std::make_shared<AdBanFixAdTypeMethod>(config["adType"]));
    }
    if (config["adShowType"].is_array()) {
        methods.push_back(std::make_shared<AdBanFixAdShowTypeMethod>(config["adShowType"]));
    }
}

bool AdStopPreloadAction::isStopPreload(AdShowType showType, AdType adType, const std::string& adId) const {
    return std::any_of(methods.begin(), methods.end(),
                       [&](const auto& method) { return method->isStopPreload(showType, adType, adId); });
}

}  // namespace ad
