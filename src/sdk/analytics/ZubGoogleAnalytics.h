#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "json11/json11.hpp"
#include "sdk/analytics/log/EventTypes.h"
#include "sdk/core/AdType.h"

namespace zubAnalytics {

// Builds the events that the game and the SDK send to analytics. An event goes to the Java side and also to
// the remote event log. A custom event goes to the log only. If the log does not take it, it goes to the Java
// side instead. Most events are only sent when "sdk_event.json" names them. Main thread only.
class ZubGoogleAnalytics {
public:
    using Properties = json11::Json::object;
    using Texts = std::map<std::string, std::string>;
    using Items = std::map<int, int>;  // how many of each item, by the item's number

    enum class ANA_AD_TYPE : int32_t { Banner = 1, Interstitial = 2, Video = 3 };
    enum class ANA_LEVEL_END_TYPE : int32_t { Won = 1, Failed = 2, Replayed = 3, Quit = 4 };

    // Names a device that sends no events. Call this before the first `getInstance`.
    static void addAnalyticsBlacklist(const std::string& deviceId);
    // Stops all events of this run if `addAnalyticsBlacklist` has named the device.
    void isInAnalyticsBlacklist(const std::string& deviceId);

    static ZubGoogleAnalytics* getInstance();

    // ---- The app and its player.

    void onAppResume();
    void onAppPause();
    void onAdWorthCountryGot(const std::string& country);
    void onGotIPAndServerTime(const std::string& address, int serverTime);
    void onGotUserIDFA(const std::string& advertisingId);

    // ---- Levels.

    void onLevelStart(int level);
    void onLevelEnd(int level, ANA_LEVEL_END_TYPE end, int seconds, int moves, const Properties& more);

    // ---- Ads. Prices are for a thousand shows.

    void onAdShouldShow(ANA_AD_TYPE type, const std::string& timing, int level);
    void onInternetOKShouldShowAd(const std::string& adId);
    void onAdShow(const std::string& adId, float price, ad::AdType type, const std::string& platform,
                  const std::string& timing, const std::string& encryptedPrice);
    void onAdShowFailed(ad::AdShowType type, const std::string& reason);
    void onAdClicked(const std::string& adId);
    void onBannerShowOrRefresh(const std::string& adId, float price, int showingTime, int oldTime,
                               int nowTime);
    void onFacebookBannerBid(int oldTime, int lastLevelTime);
    void onAdRequestEnd(const Texts& properties);
    // Reports a request to the bidding server. Changes `properties` to what was sent.
    void onGoogbigRequest(Properties& properties);
    // Reports an answer of the bidding server. Changes `properties` to what was sent.
    void onGoogbigResponse(Properties& properties);
    void onAdSourceGot(const std::string& api, const std::string& channel, const std::string& subChannelFrom,
                       const std::string& subChannelCreative, const std::string& country, float price,
                       const std::string& campaignId, const std::string& deepLink);

    // Remembers the price of the ad that was shown last: money for 1000 shows.
    void setPrice(float value) { price = value; }
    float getPrice() const { return price; }

    // ---- What ads have earned. "ad_worth_event.json" names these events.

    void onZubAnalyticsEventNoParam(const std::string& name);
    void onZubAnalyticsEventPurchase(const std::string& name, float value);
    void sendRFcEvent(const std::string& name, Properties properties);
    void _sendTestLoginDayWeightWorthEvent();

    // ---- House ads. `type` is a number, written as a text.

    void onGetInternalAdConfig(const std::string& type, const std::string& adId);
    void onDownloadInternalAd(const std::string& type, const std::string& adId);
    void onMapInternalAdShow(const std::string& adId);
    void onLevelOverInternalAdTableShow(const std::string& adId);
    void onInternalAdInterstitialShow(const std::string& type, const std::string& adId, int result);

    // ---- Purchases and rewards. These functions only report them.

    void getReward(int timing, int level, const Items& items);
    void initPurchase(int item, int timing, int level);
    void inAppPurchased(int item, int level, int timing, const Items& items);
    void consume(int item, int count, int level, const Items& items);
    void PaymentAction(int shopId, int timing, int action, int error);

    // ---- Events with any name and any properties. The names of the properties get a prefix.

    // Sends the event even when "sdk_event.json" does not name it.
    void onZubANACustomEvent(const std::string& name, const Texts& properties);
    void onZubANACustomEvent(const std::string& name, Properties properties);
    // Sends the event only when "sdk_event.json" names it.
    void _onZubANACustomEvent(const std::string& name, const Texts& properties);
    void _onZubANACustomEvent(const std::string& name, Properties properties);

    // ---- How events are sent.

    // Completes an event and sends it; every event is sent by this function. Changes `properties` to what was
    // sent. With `checkConfig`, nothing is sent unless "sdk_event.json" names the event.
    void addOtherEventInfoAndSend(const std::string& name, ANA_LOG_EVENT_TYPE type, Properties& properties,
                                  bool checkConfig);
    // Sends an event under the name of its type, if "sdk_event.json" names it.
    void addOtherEventInfoAndSend(ANA_LOG_EVENT_TYPE type, Properties& properties);
    static std::string _getEventNameWithEventType(ANA_LOG_EVENT_TYPE type);

    // Reads what analytics has stored in earlier runs, and reports the start of the app.
    void _init();

private:
    void _registUser();
    void onAppStart();

    uint32_t logIndex = 0;    // number of the latest event
    uint32_t adLogIndex = 0;  // number of the latest ad shown
    float price = 0;
    int64_t sessionStartMs = 0;
    std::string savedUserIdfa;
    bool isBlacklisted = false;
};

}  // namespace zubAnalytics
