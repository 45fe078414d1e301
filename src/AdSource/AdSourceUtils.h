#pragma once
// Finds out where the installation came from: asks every source that may know and believes the best answer.

#include <string>

#include "AdSource/AdSource.h"
#include "engine/base/Handler.h"

struct AdMobResponseEvent;

namespace adsource {

// On the main thread. Players whose first version is older than the search itself are not asked about.
class AdSourceUtils {
public:
    static AdSourceUtils* getInstance();

    // An object begins as the next run does.
    AdSourceUtils() { init(); }

    void init();  // goes back to the stored source
    void requestAllSource();
    void callGoogleS2SAPI();

    // The company's own servers: asks for the source, tells that another source was better, and uploads all
    // that was found.
    void callS2SApi();
    void ignoreS2SUser();
    void sendLogs();

    // Answers. The tag names the source in events for analytics.
    void receiveAdSource(const std::string& tag, const AdSource& source);
    void googleS2SAPICallback(const AdMobResponseEvent& answer);
    void platformCallback_onGoogleReferrerApiGot(const std::string& referrer);
    void platformCallback_onGoogleReferrerBroadcastGot(const std::string& referrer);
    void platformCallback_onFacebookApiGot(const std::string& answer);
    void platformCallback_onFacebookContentProvider(const std::string& campaignId,
                                                    const std::string& subChannelFrom);
    void platformCallback_adJustCallBack(const std::string& channel, const std::string& subChannelFrom,
                                         const std::string& subChannelCreative, float price);

    // The best source so far. Texts are empty while there is none.
    std::string getCurrentChannel() const { return currentSource.channel; }
    std::string getCurrentSubChannelFrom() const { return currentSource.subChannelFrom; }
    std::string getCurrentSubChannelCreative() const { return currentSource.subChannelCreative; }
    std::string getCurrentCountry() const { return currentSource.country; }
    std::string getCountryCode() const { return currentSource.country; }
    float getCurrentPrice() const { return currentSource.price; }
    int getChannelPlatform() const { return currentSource.getChannelPlatform(); }

    void debugSetAdSource(const AdSource& source);  // whatever its priority

    // For services that are built on this one: any answer has come, and the best source names this country.
    static inline engine::Handler<void()> onSourceGot;
    static inline engine::Handler<void(const std::string& country)> onCountryGot;

private:
    static bool _isNeedUpdateSource(const AdSource& source, const AdSource& current);
    bool _updateMaxPrioritySource(const AdSource& source);
    void tellOfNewSource() const;
    void receiveReferrer(const std::string& tag, AdSourceFromType type, const std::string& channel,
                         const std::string& referrer);
    void takeS2SReply(const std::string& reply);

    AdSource currentSource;
    int googleS2SAnswerCount = 0;   // in this run
    bool logResendPending = false;  // more was found during the upload
};

}  // namespace adsource
