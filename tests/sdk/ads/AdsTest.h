#pragma once
// Ads with a little ad network behind them and with played services around them.

#include <algorithm>
#include <cmath>
#include <map>

#include "engine/files/FileUtils.h"
#include "sdk/ads/AdAdapterFactory.h"
#include "sdk/ads/AdBidderFactory.h"
#include "sdk/ads/AdPlatformUtils.h"
#include "sdk/ads/AdServerBidPreloader.h"
#include "sdk/ads/AdServices.h"
#include "sdk/ads/connectAds.h"
#include "sdk/analytics/SentEvents.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/bridge/ServicesAbove.h"
#include "sdk/core/KestroAppConfig.h"
#include "sdk/core/SetClock.h"

using Texts = std::vector<std::string>;

// Units and bidders live as long as the program, so each case has its own. In a repeated case they begin
// anew.
class AdsTest : public EventTest {
protected:
    AdsTest() {
        files.setSearchPaths({files.baseWritablePath()});
        [[maybe_unused]] static const bool written = writeSettings();
        configure("[ad_init]\nfile_path = ad.json");
        zubAnalytics::ZubGoogleAnalytics::getInstance();  // sends an event of its own when it is made
        ad::connectAds();
        playPrices();
        calls();
    }
    ~AdsTest() override {
        engine::Director::getInstance()->getScheduler()->unscheduleAll(
            ad::AdServerBidPreloader::getInstance());
        pass(10);  // whatever still waits its turn
        lastTime = std::floor(clock.now) + 10000;
        ad::AdServices::connected() = {};
        ServicesAbove::connected() = {};
    }

    static void configure(const std::string& settings) {
        files.writeText("version = 3\n" + settings, files.baseWritablePath() + "app.txt");
        KestroAppConfig::getInstance()->init();
    }

    void playPrices() {
        auto& services = ad::AdServices::connected();
        services.worth = {};
        services.worth.getEcpmForAdKey = [this](const std::string& adKey) { return prices[adKey]; };
        services.rules.getBoundPrice = [this](ad::AdShowType, ad::AdType, const std::string&) {
            return lowestPrice;
        };
    }

    // In tenths of a second.
    void pass(double seconds) {
        for (auto tenths = std::lround(seconds * 10); tenths > 0; --tenths) {
            clock.now += 0.1;
            frame(0.1);
        }
    }

    static ad::AdAdapter* makeUnit(ad::AdShowType type, const std::string& adId,
                                   const std::string& platform = "admob") {
        return renew(ad::AdAdapterFactory::getInstance()->getOrCreateAdapter(type, adId, platform));
    }

    static ad::AdBidder* makeBidder(ad::AdShowType type, const std::string& platform,
                                    const std::string& adId) {
        ad::AdBidder* const bidder =
            ad::AdBidderFactory::getInstance()->getOrCreateAdapter(type, platform, adId);
        renew(bidder->_adapter);
        bidder->_state = ad::AdBidderState::INIT;
        return bidder;
    }

    // Has the network load an ad, whoever owns the unit.
    ad::AdAdapter* load(const std::string& adId) {
        ad::AdAdapter* const unit = ad::AdAdapterFactory::getInstance()->getAdapter(adId);
        ad::AdPlatformUtils::init(adId, adId, unit->_adType);  // each case has a new network
        unit->preload();
        pass(1.7);
        return unit;
    }

    // The calls of the ad networks since the last time, without the rest.
    static Texts adCalls() {
        Texts list;
        for (const std::string& call : calls()) {
            if (call.starts_with("AdUtils.")) list.push_back(call.substr(8));
        }
        return list;
    }

    inline static engine::FileUtils& files = *engine::FileUtils::getInstance();
    std::map<std::string, float> prices;
    float lowestPrice = 0;
    SetClock clock{lastTime};

private:
    static ad::AdAdapter* renew(ad::AdAdapter* unit) {
        unit->releaseRes();
        unit->_loadedTime = 0;
        return unit;
    }

    static bool writeSettings() {
        files.writeText(R"({"base_properties": [], "activated": {
            "RequestTime": true, "ABLoadingSuccess": true, "ABLoadingFailure": true, "ABBiddingSuccess": true,
            "AdShowFail": true, "Remote_Updated": true, "Algorithm_Error_RC": true, "Algorithm_Error_DC": true}})",
                        files.baseWritablePath() + "sdk_event.json");
        return true;
    }

    inline static double lastTime = 1700000000;
};
