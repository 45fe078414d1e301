#pragma once
// Ads with a little ad network behind them.

#include <algorithm>
#include <cmath>

#include "engine/files/FileUtils.h"
#include "sdk/ads/pages/AdReports.h"
#include "sdk/ads/rules/AdRule.h"
#include "sdk/ads/units/AdAdapterFactory.h"
#include "sdk/ads/units/AdBidderFactory.h"
#include "sdk/ads/units/AdPlatformUtils.h"
#include "sdk/ads/units/AdServerBidPreloader.h"
#include "sdk/ads/units/HouseAds.h"
#include "sdk/ads/worth/WorthTables.h"
#include "sdk/analytics/SentEvents.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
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
        worthWithTables();
        zubAnalytics::ZubGoogleAnalytics::getInstance();  // sends an event of its own when it is made
        ad::installAdReports();
        calls();
    }
    ~AdsTest() override {
        engine::Director::getInstance()->getScheduler()->unscheduleAll(
            ad::AdServerBidPreloader::getInstance());
        pass(10);  // whatever still waits its turn
        lastTime = std::floor(clock.now) + 10000;
        if (hasRules) setRules("");
        ad::HouseAds::current() = {};
    }

    static void configure(const std::string& settings) {
        files.writeText("version = 3\n" + settings, files.baseWritablePath() + "app.txt");
        KestroAppConfig::getInstance()->init();
    }

    static void setPrice(const std::string& adId, float price) {
        ad::AdWorthUtils::getInstance()->setEcpmForAdKey(adId, price);
    }

    // For everybody, as in R"("StopPreload": {"adId": ["x"]})".
    void setRules(const std::string& rules) {
        hasRules = true;
        files.writeText(R"({"version": "1", "global_config": {"bidding_pool": []},
            "groups": [{"name": "all", "ruleSets": ["all"], "condition": {}}],
            "ruleSet": {"all": {)" +
                            rules + "}}}",
                        files.baseWritablePath() + "ad_rule.json");
        ad::AdRule::getInstance()->init();
    }
    void setLowestPrice(float price) {
        setRules(engine::format(R"("BoundPrice": [{"type": "ActiveDayFix", "target": {"adShowType": "VIDEO"},
                                                   "value": [{"activeDay": 0, "bound": %g}]}])",
                                price));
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
        bidderIds.push_back(adId);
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

    inline static Texts bidderIds;  // of all cases so far
    inline static engine::FileUtils& files = *engine::FileUtils::getInstance();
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
            "AdShowFail": true, "Remote_Updated": true, "Algorithm_Error_RC": true, "Algorithm_Error_DC": true,
            "ANA_kAppOnPause": true}})",
                        files.baseWritablePath() + "sdk_event.json");
        return true;
    }

    bool hasRules = false;
    inline static double lastTime = 1700000000;
};
