#pragma once
// The tables of prices that come with the app, as tests have them, and totals of a new installation.

#include "engine/files/FileUtils.h"
#include "engine/files/UserStore.h"
#include "sdk/ads/shows/AdWorthDataUtils.h"
#include "sdk/ads/worth/AdWorthUtils.h"

// Before anything asks for prices.
inline ad::AdWorthUtils& worthWithTables() {
    engine::FileUtils& files = *engine::FileUtils::getInstance();
    const std::string folder = files.baseWritablePath();
    files.setSearchPaths({folder});
    files.writeText(R"({
        "package": "game.blocks",
        "countries": {"DE": {"a": 2, "b": 4}, "US": {"a": 3}},
        "bidder_default": {"DE": {"worth bid": 0.5}}
    })",
                    folder + "ad_worth.json");
    files.createFolder(folder + "dynamic_ad");
    files.writeText(R"({"package": "game.blocks", "prices": {"a": 7}})", folder + "dynamic_ad/ad_worth.json");
    files.writeText(R"({"slot": 1.5})", folder + "ad_amazon_worth.json");
    return *ad::AdWorthUtils::getInstance();
}

inline ad::AdWorthDataUtils& emptyTotals() {
    for (const char* const key :
         {"adwdu_213_adType", "adwdu_213_total", "adwdu_213_adType_adShow", "adwdu_213_total_adShow"}) {
        engine::UserStore::getInstance()->remove(key);
    }
    return *ad::AdWorthDataUtils::getInstance() = ad::AdWorthDataUtils();
}
