/*
 * Keeps the newest bid identifier for banners, interstitials and videos until the next ad request
 * collects it.
 */
#include "sdk/ads/units/GBidRequestIdentifierGenerator.h"

#include <map>
#include <utility>

#include "engine/base/Clock.h"
#include "sdk/core/Parts.h"

namespace ad {

namespace {

std::map<AdShowType, std::string> identifiers = {
    {AdShowType::BANNER, ""}, {AdShowType::INTERSTITIAL, ""}, {AdShowType::VIDEO, ""}};

}  // namespace

std::string GBidRequestIdentifierGenerator::generateIdentifier(AdShowType type) {
    const std::string identifier = kept().getRandomUUID() + std::to_string(engine::Clock::milliseconds()) +
                                   getAdshowTypeString(type) + tool().randomString(4);
    const auto found = identifiers.find(type);
    // Other show types get an identifier too, but it is not kept. A newer identifier replaces one
    // that was not collected.
    if (found != identifiers.end()) found->second = identifier;
    return identifier;
}

std::string GBidRequestIdentifierGenerator::getPoolIDentifier(AdShowType type) {
    const auto found = identifiers.find(type);
    // Leaves an empty text behind, so a second call before the next bid returns an empty text.
    return found == identifiers.end() ? "" : std::exchange(found->second, "");
}

}  // namespace ad
