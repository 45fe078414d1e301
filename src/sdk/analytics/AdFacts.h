#pragma once

#include <map>
#include <string>

#include "engine/base/Handler.h"
#include "sdk/core/AdType.h"

// Functions by which analytics asks the ads for facts. Analytics cannot call the ads directly, because the
// ads are built on analytics. `KestroSdk` sets these functions; a function that is not set returns an empty
// value.
struct AdFacts {
    // Returns three numbers, as in "12_3_5": the loading passes since the installation, the loading passes in
    // this run, and the number of the session. If no ads of this type are in use, the first two are empty.
    engine::Handler<std::string(ad::AdShowType)> getOtherIdx;
    engine::Handler<bool()> isNewSession;  // whether a new session has begun since the program started
    engine::Handler<std::string()> knownCountry;
    // The ads shown since the last call, as properties of an event.
    engine::Handler<std::map<std::string, std::string>()> getAdShowInfoInMins;

    static AdFacts& current() {
        static auto& only = *new AdFacts;
        return only;
    }
};
