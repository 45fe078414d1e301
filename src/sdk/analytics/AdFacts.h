#pragma once
// What events about ads take from the ads, which are built on analytics.

#include <map>
#include <string>

#include "engine/base/Handler.h"
#include "sdk/core/AdType.h"

// `KestroSdk` sets them. One that is not set answers nothing.
struct AdFacts {
    engine::Handler<std::string(ad::AdShowType)> getOtherIdx;  // which loading pass was the last
    engine::Handler<bool()> isNewSession;                      // one began since the program started
    engine::Handler<std::string()> knownCountry;
    engine::Handler<std::map<std::string, std::string>()> getAdShowInfoInMins;  // shows since the last call

    static AdFacts& current() {
        static auto& only = *new AdFacts;
        return only;
    }
};
