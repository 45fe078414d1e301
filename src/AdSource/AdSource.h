#pragma once
// One answer to the question where the installation came from.

#include <string>

#include "json11/json11.hpp"

namespace adsource {

enum AdSourceFromType : int {
    FROM_FACEBOOK_API = 0,
    FROM_S2S = 1,  // the company's own server
    FROM_REFERRER_BROADCAST = 2,
    FROM_GOOGLE_REFERRER = 3,
    FROM_GOOGLE_S2S = 4,
    FROM_ADJUST = 5,
    FROM_FACEBOOK_CONTENT_PROVIDER = 6,
    FROM_NONE = 99,
};

// Links that the game is opened with from an ad on Facebook begin with it.
inline constexpr char facebookLinkStart[] = "zubgame://fb.com";

struct AdSource {
    AdSourceFromType fromType = FROM_NONE;
    std::string channel{};
    std::string subChannelFrom{};
    std::string subChannelCreative{};
    std::string country{};
    float price = 0;
    std::string campaignId{};
    std::string fbDeeplink{};

    // Values that are not there stay as they are; an object that does not tell its source changes nothing.
    void initWithJsonObject(const json11::Json::object& values);
    json11::Json::object toJson() const;

    // The higher one is believed. 0 to 6.
    int getPriority() const;
    static int getPriorityByFromType(AdSourceFromType type);

    int getChannelPlatform() const;              // 0 to 11; 12 for an unknown channel, 13 without one
    std::string getProcessedFbDeeplink() const;  // at most 100 characters
};

}  // namespace adsource
