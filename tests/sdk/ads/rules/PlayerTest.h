#pragma once
// A player on his sixth day, whom rules and worth events look at.

#include "engine/files/FileUtils.h"
#include "sdk/ads/shows/AdWorthStatistic.h"
#include "sdk/ads/shows/KestroAdStatistics.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/core/AdGlobalData.h"
#include "sdk/core/GameTimeDataMonitor.h"
#include "sdk/hot_update/HotUpdateController.h"
#include "sdk/tracking/LevelActionStatistics.h"
#include "sdk/tracking/TrackingTest.h"

using Texts = std::vector<std::string>;

// Play times by day: 70, 20, 0, 30, 15 and 0 minutes, on both calendars. He came twice on day 0 and once on
// days 1, 3, 4 and 5.
class PlayerTest : public TrackingTest {
protected:
    PlayerTest() {
        clock.now = noon + 5 * secondsADay;
        [[maybe_unused]] static const bool prepared = prepareOnce();
        SQLiteManager::getInstance()->deleteData("DELETE FROM ad_show;");
        ad::AdGlobalData::getInstance()->_lastInterstitialShowTime = 0;
        calls();
    }

    static void writeFile(const std::string& name, const std::string& text) {
        files().writeText(text, files().baseWritablePath() + name);
    }

    // An update of the game brings the file to those who have read it.
    static void updateFile(const std::string& name, const std::string& text) {
        writeFile(name, text);
        QXHotUpdate::HotUpdateController::getInstance()->endObservers({true, 0, 0, {name}, 0});
        engine::Director::getInstance()->getScheduler()->update(0);
    }

    // An interstitial of so much worth.
    void show(float worth) {
        ad::AdWorthStatistic::getInstance()->insertValueToMap("", unit);
        KestroAdStatistics::getInstance()->recordAdShow("", false, worth);
        clock.now += 1;
    }

    // The events of this kind that analytics got since the last time, without their usual properties.
    static Texts eventsNamed(const std::string& name) {
        const std::string start = "platform.SendGoogleAnalyticsEventLog," + name + ",";
        Texts found;
        for (const std::string& call : calls()) {
            if (call.starts_with(start)) found.push_back(call.substr(start.size()));
        }
        return found;
    }

    ad::AdIdInfo unit{"", ad::AdShowType::INTERSTITIAL, ad::AdType_Interstitial_Admob, "admob", 0};

private:
    static engine::FileUtils& files() { return *engine::FileUtils::getInstance(); }

    // The monitor of the days lives as long as the program. It counts no more play.
    bool prepareOnce() {
        files().setSearchPaths({files().baseWritablePath()});
        writeFile("sdk_event.json", R"({"base_properties": [], "activated": {"UpdateAdRuleGroup": true}})");
        writeFile("app.txt",
                  "version = 3\n[app]\ntype = iaa\n[gs2s]\ngoogleS2SToken = t\ngoogleS2SLinkId = l\n");
        for (const char* const key : {"GameLoginAndPlayTimeVector", "GameLoginAndPlayTimeVector_UTC"}) {
            store.setText(key, "[4200, 1200, 0, 1800, 900, 0]");
        }
        store.setText("GameLoginAndSessionNum", "[2, 1, 0, 1, 1, 0]");
        for (const char* const key :
             {"GameDataTimeMonitorTodayPlayTime", "GameDataTimeMonitorTodayPlayTime_UTC", "GDTM_LastLoginSec",
              "GDTM_LastGameTime", "adwdu_213_adType", "adwdu_213_adType_adShow"}) {
            store.remove(key);
        }
        engine::Director::getInstance()->getScheduler()->pauseTarget(GameTimeDataMonitor::getInstance());
        KestroAdStatistics::getInstance();
        zubAnalytics::ZubGoogleAnalytics::getInstance();  // tells of a new player now, not later
        return true;
    }
};
