#pragma once
// What tracking asks of services that are built on it.

#include <map>
#include <string>

#include "Classes_Ad/worth/AdIdInfo.h"
#include "engine/base/Handler.h"

// Each service connects its part before `KestroSdk` starts tracking. A function that is not set does nothing
// and answers with 0 or an empty text. See also `ServicesAbove`, which is for the whole SDK.
struct TrackingServices {
    template <class Signature>
    using Handler = engine::Handler<Signature>;
    using Text = const std::string&;

    // What ads have earned since the installation.
    struct AdSum {
        int shows = 0;
        float worth = 0;
    };
    struct {
        Handler<const ad::AdIdInfo*(Text adId)> getAdIdInfo;    // null for an unknown unit
        Handler<AdSum(ad::AdShowType, Text network)> getAdSum;  // UNKNOWN: of all types; "": all networks
        Handler<int(ad::AdShowType, Text network)> adShow_Max;  // shows of the unit with the best priority
        Handler<std::map<int, int>()> statisticMap;             // by unit, for the statistics server
        Handler<void()> setLevelStartTime;                      // counts the time in levels
        Handler<void()> countLevelStartTime;
        Handler<void(int level)> requestPrices;  // the lowest ones to ask for
    } worth;

    // Rules for ads.
    struct {
        Handler<void()> updatetLastStartLevelTimeStampSeconds;
        Handler<float()> getSumOfTheDailyValue;
        Handler<void(float price)> updatePurchaseIncreaseValue;
    } rules;

    // Where the installation came from.
    struct {
        Handler<void()> requestAllSource;
        Handler<std::string()> getCurrentChannel;
        Handler<std::string()> getCurrentSubChannelFrom;
        Handler<std::string()> getCurrentSubChannelCreative;
        Handler<std::string()> getCurrentCountry;
        Handler<float()> getCurrentPrice;
        Handler<void()> scanUnityEventLogSend;  // sends again what was not acknowledged
    } attribution;

    static TrackingServices& connected();
};
