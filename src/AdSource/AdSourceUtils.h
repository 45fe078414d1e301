#pragma once

#include <string>

#include "AdSource/AdSource.h"
#include "engine/base/Handler.h"

struct AdMobResponseEvent;

namespace adsource {

// Finds out where the installation came from: asks every source that may know, and believes the best answer.
// Players who began with an older version of the game, which did not ask yet, are left out. Main thread only.
class AdSourceUtils {
public:
    static AdSourceUtils* getInstance();

    AdSourceUtils() { init(); }

    void init();  // begins with the best answer that earlier runs have stored
    void requestAllSource();
    void callGoogleS2SAPI();

    // ---- Requests to the company's own servers.

    void callS2SApi();     // asks a server where the installation came from
    void ignoreS2SUser();  // tells the server that its answer is not used, if a better source is known
    void sendLogs();       // uploads all that is known about the installation's source

    // ---- Answers of the sources.

    // Stores and reports the answer of one source. The best answer so far counts as the source of the
    // installation. `tag` names the answer in events for analytics.
    void receiveAdSource(const std::string& tag, const AdSource& source);
    void googleS2SAPICallback(const AdMobResponseEvent& answer);
    void platformCallback_onGoogleReferrerApiGot(const std::string& referrer);
    void platformCallback_onGoogleReferrerBroadcastGot(const std::string& referrer);
    void platformCallback_onFacebookApiGot(const std::string& answer);
    void platformCallback_onFacebookContentProvider(const std::string& campaignId,
                                                    const std::string& subChannelFrom);
    void platformCallback_adJustCallBack(const std::string& channel, const std::string& subChannelFrom,
                                         const std::string& subChannelCreative, float price);

    // ---- The best source so far. Texts are empty while there is none.

    std::string getCurrentChannel() const { return currentSource.channel; }
    std::string getCurrentSubChannelFrom() const { return currentSource.subChannelFrom; }
    std::string getCurrentSubChannelCreative() const { return currentSource.subChannelCreative; }
    std::string getCurrentCountry() const { return currentSource.country; }
    std::string getCountryCode() const { return currentSource.country; }
    float getCurrentPrice() const { return currentSource.price; }
    int getChannelPlatform() const { return currentSource.getChannelPlatform(); }

    void debugSetAdSource(const AdSource& source);  // makes `source` the best source, whatever its priority

    // Called after `receiveAdSource` has stored an answer, even if an earlier answer is better.
    static inline engine::Handler<void()> onSourceGot;
    // Called when there is a new best source that names a country.
    static inline engine::Handler<void(const std::string& country)> onCountryGot;

private:
    static bool _isNeedUpdateSource(const AdSource& source, const AdSource& current);
    bool _updateMaxPrioritySource(const AdSource& source);
    void tellOfNewSource() const;
    void receiveReferrer(const std::string& tag, AdSourceFromType type, const std::string& channel,
                         const std::string& referrer);
    void takeS2SReply(const std::string& reply);

    AdSource currentSource;
    int googleS2SAnswerCount = 0;   // how many answers Google has given in this run
    bool logResendPending = false;  // the log has changed during its upload and must be sent again
};

}  // namespace adsource
