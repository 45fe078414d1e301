#pragma once
// Tells Google of conversions.

#include <string>

#include "AdSource/ConversionEvents.h"

class AdMobNetWork {
public:
    // Made with the texts of the first call; later ones do not count.
    static AdMobNetWork* getInstance(const std::string& developerToken, const std::string& linkId);

    // Asks a service for the time and the player's address first. `rdid` is the advertising id.
    void SendAdMobEvent(const AdMobRequestEvent& event, const std::string& appVersion,
                        const std::string& osVersion, const std::string& rdid,
                        AdMobResponseCallback callback);

private:
    // All that one conversion needs, since several may be on their way.
    struct Conversion {
        AdMobRequestEvent event;
        std::string appVersion;
        std::string osVersion;
        std::string rdid;
        AdMobResponseCallback callback;
    };

    AdMobNetWork(const std::string& token, const std::string& link) : devToken(token), linkId(link) {}

    void GetUnixTimeAndIP(const Conversion& conversion) const;
    void PaseTimeSeverData(const std::string& body, bool isOwnServer, const Conversion& conversion) const;
    void SendS2SRequest(const std::string& query, AdMobResponseCallback callback) const;
    std::string queryOf(const Conversion& conversion, int time) const;

    const std::string devToken;
    const std::string linkId;
};
