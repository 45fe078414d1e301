#pragma once

#include <string>

#include "json11/json11.hpp"

namespace adsource {

enum AdSourceFromType : int {
    FROM_FACEBOOK_API = 0,
    FROM_S2S = 1,  // the company's own server has answered
    FROM_REFERRER_BROADCAST = 2,
    FROM_GOOGLE_REFERRER = 3,
    FROM_GOOGLE_S2S = 4,
    FROM_ADJUST = 5,
    FROM_FACEBOOK_CONTENT_PROVIDER = 6,
    FROM_NONE = 99,
};

// The beginning of the links with which ads on Facebook open the game.
inline constexpr char facebookLinkStart[] = "zubgame://fb.com";

// One answer to the question where the installation came from.
struct AdSource {
    AdSourceFromType fromType = FROM_NONE;
    std::string channel{};
    std::string subChannelFrom{};
    std::string subChannelCreative{};
    std::string country{};
    float price = 0;
    std::string campaignId{};
    std::string fbDeeplink{};

    // Sets the members that the object names. Does nothing if the object has no "ft" (the kind of answer).
    void initWithJsonObject(const json11::Json::object& values);
    json11::Json::object toJson() const;

    // Returns a number from 0 to 6. Of two answers, the one with the higher number is believed.
    int getPriority() const;
    static int getPriorityByFromType(AdSourceFromType type);

    // Returns the channel's number, from 0 to 11; 12 for an unknown channel, 13 when there is none.
    int getChannelPlatform() const;
    std::string getProcessedFbDeeplink() const;  // the link from Facebook, shortened to at most 100 bytes
};

}  // namespace adsource
