/*
 * Gives the loading tests ready-made pools and settles, before any test runs, which analytics
 * events are sent. makePool() joins a pool, its units, a strategy and a loader by hand, without
 * reading an ad configuration. The event settings are read once from a file, so they have to be
 * written before the first event.
 */
#pragma once
// Loading ads from the little ad network.

#include "sdk/ads/AdsTest.h"
#include "sdk/ads/loading/AdPoolPreloader.h"
#include "sdk/ads/loading/AdPreloader.h"
#include "sdk/ads/units/AdBidderFactory.h"
#include "sdk/ads/worth/WorthTables.h"
#include "sdk/analytics/ZubSdkEventConfig.h"

// The first event of the program reads which events are sent.
class EventSettings : public testing::Environment {
    void SetUp() override {
        engine::FileUtils& files = *engine::FileUtils::getInstance();
        const std::string path = files.baseWritablePath() + "sdk_event.json";
        // The writable folder becomes the only search path, so the file written next is the one
        // that is found.
        files.setSearchPaths({files.baseWritablePath()});
        files.writeText(R"({"base_properties": [], "activated": {
            "Ad_Request_Start": true, "CurrentAdPoolInfo": true, "OnPause": true, "RequestTime": true}})",
                        path);
        ZubSdkEventConfig::_checkInitState();
    }
};
// An inline variable exists once however many test files include this header, so the settings are
// registered once. The test framework owns the object and deletes it.
inline testing::Environment* const eventSettings = testing::AddGlobalTestEnvironment(new EventSettings);

// Pools and loaders live as long as the program.
class LoadingTest : public AdsTest {
protected:
    static ad::AdPool* makePool(const std::string& name, ad::AdShowType type, const Texts& keys,
                                const std::string& timing = "Auto", ad::PreloadStrategy* strategy = nullptr) {
        auto* const pool = new ad::AdPool(name, type);
        pool->_adKeys = keys;
        for (const std::string& key : keys) makeUnit(type, key, name);
        // The strategy walks over positions in keys, so it gets the same list in the same order as
        // the pool.
        if (!strategy) strategy = new ad::PreloadStrategyStatic(keys);
        pool->_poolPreloader = new ad::AdPoolPreloader(type, name, strategy, timing);
        return pool;
    }
};
