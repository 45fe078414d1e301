/*
 * Converts an answer about the installation's source to and from JSON, ranks it, turns its channel
 * into a number and shortens its link. `initWithJsonObject` and `toJson` share the same short
 * keys, so that a stored answer can be read back; a key changed in one must change in the other.
 * The remaining methods only read the members.
 */
#include "AdSource/AdSource.h"

#include <map>
#include <string_view>

#include "_Lib/TextCuts.h"
#include "sdk/core/TextFunctions.h"

using json11::Json;

namespace adsource {

namespace {

constexpr char facebook[] = "facebook";
constexpr size_t longestLink = 100;
constexpr int otherChannel = 12, noChannel = 13;

// Names must match exactly, including case, which is why "applovin" and "Applovin" both stand
// here; "Google" would get 12. The keys are views, so they must point to text that lives as long
// as the map, as these constants do.
const std::map<std::string_view, int> channelPlatforms = {
    {facebook, 0},
    {"apps.facebook.com", 0},
    {"apps.instagram.com", 0},
    {"(not%20set)", 0},
    {"GoogleS2S", 1},
    {"google-play", 1},
    {"gclid", 1},
    {"google", 1},
    {"adsplayload", 1},
    {"youtubeads", 1},
    {"Google Ads ACI", 1},
    {"push", 2},
    {"unityads", 3},
    {"ironsource", 4},
    {"chartboost", 5},
    {"vungle", 6},
    {"tapjoy", 7},
    {"applovin", 8},
    {"Applovin", 8},
    {"mintegral", 9},
    {"Apple Search Ads", 10},
    {"Tik Tok For Business", 11},
};

}  // namespace

void AdSource::initWithJsonObject(const Json::object& values) {
    if (!values.contains("ft")) return;
    // A missing key leaves its member as it was, so an object that is filled twice can keep values
    // from the first time.
    const auto readText = [&](const char* key, std::string& text) {
        if (values.contains(key)) text = values.at(key).string_value();
    };
    fromType = static_cast<AdSourceFromType>(values.at("ft").int_value());
    readText("ch", channel);
    readText("scf", subChannelFrom);
    readText("scc", subChannelCreative);
    readText("c", country);
    if (values.contains("p")) price = static_cast<float>(values.at("p").number_value());
    readText("cmpid", campaignId);
    readText("fbdl", fbDeeplink);
}

Json::object AdSource::toJson() const {
    return {
        {"ft", static_cast<int>(fromType)},
        {"ch", channel},
        {"scf", subChannelFrom},
        {"scc", subChannelCreative},
        {"c", country},
        {"p", static_cast<double>(price)},
        {"cmpid", campaignId},
        {"fbdl", fbDeeplink},
    };
}

// A referrer answer that names the channel "facebook" ranks like an answer of Facebook's API. It
// gets 4 instead of 1 and so beats Adjust with 3 and the company's server with 2.
int AdSource::getPriority() const {
    const bool isReferrer = fromType == FROM_REFERRER_BROADCAST || fromType == FROM_GOOGLE_REFERRER;
    return getPriorityByFromType(isReferrer && channel == facebook ? FROM_FACEBOOK_API : fromType);
}

int AdSource::getPriorityByFromType(AdSourceFromType type) {
    switch (type) {
        case FROM_GOOGLE_S2S:
            return 6;
        case FROM_FACEBOOK_CONTENT_PROVIDER:
            return 5;
        case FROM_FACEBOOK_API:
            return 4;
        case FROM_ADJUST:
            return 3;
        case FROM_S2S:
            return 2;
        case FROM_REFERRER_BROADCAST:
        case FROM_GOOGLE_REFERRER:
            return 1;
        case FROM_NONE:
            break;
    }
    // Numbers outside the enum, which `initWithJsonObject` does not filter out, also end here and
    // rank lowest.
    return 0;
}

int AdSource::getChannelPlatform() const {
    if (channel.empty()) return noChannel;
    const auto found = channelPlatforms.find(channel);
    return found == channelPlatforms.end() ? otherChannel : found->second;
}

// Returns the link from Facebook. If it is too long, removes its usual beginning, then the creative, then the
// sub-channel, until it is short enough. If that does not suffice, cuts off the end.
std::string AdSource::getProcessedFbDeeplink() const {
    // The link names the creative in one of two ways. This is decided on the full link, before any
    // part is removed.
    const bool namesCreative = fbDeeplink.find("creative_name") != fbDeeplink.npos;
    std::string link = fbDeeplink;
    for (const std::string& part :
         {std::string(facebookLinkStart),
          (namesCreative ? "&creative_name=" : "&video=") + subChannelCreative, "pid=" + subChannelFrom}) {
        if (link.size() > longestLink) link = deleteSubString(link, part);
    }
    return link.size() > longestLink ? TextCuts::shorten(link, longestLink - 1) : link;
}

}  // namespace adsource
